namespace QuietPieces.Game.Play;

/// <summary>The grounds of the table, to be tried at once. A click beside them closes it.</summary>
public sealed partial class PopupThemeSelect : BaseAlertUI
{
    public const string SelectThemeChange = "PopupThemeSelect_SelectThemeChange";
    private const int Columns = 4;
    private const float Spacing = 20;
    private const float BelowButton = 37;
    private const float EdgeGap = 24;
    private readonly List<SceneObject> _cells = [];
    private RectTransform _border = null!;
    private SceneObject _themePanel = null!;
    private RectTransform _bg = null!;
    private CanvasGroup _bgCanvasGroup = null!;
    private int[] _themeOrders = [];
    private int _curThemeMode;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) => [AnimationParams.DefaultWaitAni(0.367f, 0.167f), AnimationParams.DefaultWaitAni(0.367f, 0.167f)];

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        _bg.LocalScale = new Vector2(0.5f);
        _bgCanvasGroup.Alpha = 0;
        _bgCanvasGroup.FadeTo(1, 0.2f).Ease(Ease.OutQuart);
        new Sequence().Append(_bg.ScaleTo(1.02f, 0.2f).Ease(Ease.OutQuart)).Append(_bg.ScaleTo(1, 0.167f).Ease(Ease.Linear)).BindTo(panel);
    }

    public override void OnWillDisappear()
    {
        _bg.ScaleTo(0.5f, 0.167f).Ease(Ease.InQuad);
        _bgCanvasGroup.FadeTo(0, 0.167f).Ease(Ease.InQuad);
        if (_param is [_, Action closed, ..]) closed();
        base.OnWillDisappear();
    }

    protected override string GetPrefabPath() => Path;

    protected override bool initUI()
    {
        popupPanel = panel.Find("PopupPanel")!.Transform;
        _bg = panel.Find("PopupPanel/Bg")!.Transform;
        _bgCanvasGroup = _bg.Owner.Get<CanvasGroup>()!;
        _themePanel = _bg.Owner.Find("Panel")!;
        _border = _themePanel.Find("Border")!.Transform;
        (_themeOrders, _curThemeMode) = (JigsawConfig.GetInstance().GetThemeOrders(), JigsawConfig.GetInstance().GetThemeMode());
        BuildCells();
        StandAtButton();
        Screen.WindowChanged += StandAtButton;
        return true;
    }

    public override void OnFinished()
    {
        Screen.WindowChanged -= StandAtButton;
        base.OnFinished();
    }

    protected override void AddButtonAction()
    {
        OnClick(panel, () => PopThen(null));
        OnClick(_themePanel, static () => { });
        for (int i = 0; i < _cells.Count; i++)
        {
            int index = i;
            OnClick(_cells[i], () => OnSelectChange(index));
        }
    }

    protected override void RemoveButtonAction()
    {
        foreach (var target in _cells.Append(panel).Append(_themePanel)) OnClick(target, null);
    }

    private void BuildCells()
    {
        var first = _themePanel.Children[0];
        for (int i = 0; i < _themeOrders.Length; i++)
        {
            var cell = i == 0 ? first : first.Clone(_themePanel);
            cell.Transform.AnchoredPosition = PlaceOf(i);
            _cells.Add(cell);
        }

        // Dressed only now: a clone would wear what the first one wears.
        for (int i = 0; i < _cells.Count; i++) Dress(_cells[i], _themeOrders[i]);
        int current = Array.IndexOf(_themeOrders, _curThemeMode);
        _border.Owner.Active = current >= 0;
        _border.AnchoredPosition = PlaceOf(Math.Max(current, 0));
        _border.Owner.SiblingIndex = 0;
        _bg.SizeDelta = new(LengthOf(Math.Min(_themeOrders.Length, Columns)), LengthOf((_themeOrders.Length + Columns - 1) / Columns));
    }

    private static void Dress(SceneObject cell, int mode)
    {
        if (mode < 1 || JigsawConfig.GetInstance().GetSelectThemeSprite(mode) is not { } sprite) return;
        var image = cell.Get<Image>()!;
        (image.Sprite, image.Color) = (sprite, Color.White);
        cell.Find("None")!.Active = false;
    }

    private static float LengthOf(int cells) => 2 * Margin + cells * Cell + (cells - 1) * Spacing;

    private static Vector2 PlaceOf(int index) => new(Margin + Cell / 2 + index % Columns * (Cell + Spacing), -(Margin + Cell / 2 + index / Columns * (Cell + Spacing)));

    private void StandAtButton()
    {
        if (_param is [RectTransform button, ..] && button != null) StandAt(button);
    }

    /// <summary>Below the button, or above the row at the lower edge; in a wide window beside it. It never leaves the screen.</summary>
    private void StandAt(RectTransform button)
    {
        Screen.ToLocal(popupPanel, LayoutInfoHelper.GetRectCenterScreenPos(button), out var at);
        if (WideTable.IsOn)
        {
            StandBeside(button.Rect.Width / 2, at);
            return;
        }

        float half = button.Rect.Height / 2, room = popupPanel.Rect.Width / 2 - _bg.Rect.Width / 2 - EdgeGap;
        var triangle = _bg.Owner.Find("Triangle")!.Transform;
        bool above = !JigsawToolBar.NeedLayout;
        _bg.Pivot = new Vector2(0.5f, above ? 0 : 1);
        float x = Math.Clamp(at.X, -room, room);
        _bg.AnchoredPosition = new Vector2(x, above ? at.Y + half + BelowButton : at.Y - half - BelowButton);
        triangle.AnchorMin = triangle.AnchorMax = new Vector2(0.5f, above ? 0 : 1);
        triangle.AnchoredPosition = new Vector2(at.X - x, 0);
    }

    private void StandBeside(float half, Vector2 button)
    {
        float side = button.X > 0 ? -1 : 1, room = popupPanel.Rect.Height / 2 - _bg.Rect.Height / 2 - EdgeGap, y = Math.Clamp(button.Y, -room, room);
        var triangle = _bg.Owner.Find("Triangle")!.Transform;
        _bg.Pivot = new Vector2((1 - side) / 2, 0.5f);
        _bg.AnchoredPosition = new Vector2(button.X + side * (half + BelowButton), y);
        triangle.AnchorMin = triangle.AnchorMax = new Vector2((1 - side) / 2, 0.5f);
        triangle.AnchoredPosition = new Vector2(0, button.Y - y);
    }

    private void OnSelectChange(int index)
    {
        _border.AnchoredPosition = PlaceOf(index);
        _border.Owner.Active = true;
        _curThemeMode = _themeOrders[index];
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        QelEvent.Raise(SelectThemeChange, _curThemeMode);
        QelAppLogUtil.LogAppAction("jigsaw_theme_change", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?> { ["theme_id"] = _curThemeMode });
    }
}
