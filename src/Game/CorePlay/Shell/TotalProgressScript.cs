using System.Globalization;

namespace QuietPieces.Game.CorePlay;

public enum ProgressStyle
{
    ProgressPanelSurround,
    ProgressPanelFill,
    ProgressPanelBar,
    ProgressPanelGiftBar,
}

/// <summary>How far a picture has come, with presents along the way.</summary>
public sealed class TotalProgressScript : Component
{
    private const float White = 65;
    [Setting] public Image progressBar = null!;
    [Setting] public Label progressText = null!;
    [Setting] public Image? giftImage;
    private readonly List<(float At, GiftIconView View)> _giftImages = [];
    private ProgressStyle _progressStyle;

    public enum GiftIconType
    {
        Common,
        Gift,
        Coin,
    }

    public ProgressStyle Style => _progressStyle;

    public static TotalProgressScript? ChooseProgressBarStyle(SceneObject page, SceneObject penScroll)
    {
        var style = QelXMaster.GameConfigIntValue("zun_color_process_ui", 1) switch
        {
            3 => ProgressStyle.ProgressPanelBar,
            4 => ProgressStyle.ProgressPanelGiftBar,
            2 => ProgressStyle.ProgressPanelFill,
            _ => ProgressStyle.ProgressPanelSurround,
        };
        bool inTray = style == ProgressStyle.ProgressPanelBar;
        if (StaticResourceLoader.Load<SceneObject>("Prefab/CorePlay/" + style)?.Clone(inTray ? penScroll : page).Get<TotalProgressScript>() is not { } display) return null;
        display.Owner.SiblingIndex = inTray ? penScroll.Find("Viewport")?.SiblingIndex ?? 0 : penScroll.SiblingIndex;
        display._progressStyle = style;
        return display;
    }

    public void Init()
    {
        progressText.Color = UIColorHelper.BlackVnt1;
        UpdateLocation();
        _giftImages.Clear();
    }

    public void UpdateLocation()
    {
        if (_progressStyle == ProgressStyle.ProgressPanelGiftBar)
        {
            if (CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay) is { } layout) Transform.SetAnchoredPositionY(layout.GetTopCenterY() + Transform.Rect.Height / 2);
        }
        else
        {
            Transform.AnchoredPosition = new(0, _progressStyle == ProgressStyle.ProgressPanelBar ? 0 : _Global.IsPad ? -80 : -70);
        }
    }

    public void SetProgress(int progressCount, int total)
    {
        if (!Owner.ActiveInScene) return;
        progressBar.FillAmount = (float)progressCount / total;
        float percentage = QelUtils.Calculate2DecimalProgress(progressCount, total);
        progressText.Text = percentage.ToString(CultureInfo.InvariantCulture) + (_progressStyle == ProgressStyle.ProgressPanelGiftBar ? "%" : "<size=24>%</size>");
        if (_progressStyle == ProgressStyle.ProgressPanelFill && percentage >= White) progressText.Color = Color.White;
    }

    /// <summary>One at each of these parts of the way.</summary>
    public void InitGiftImage(float[] progresses, GiftIconType type)
    {
        if (giftImage is null || _progressStyle is not (ProgressStyle.ProgressPanelGiftBar or ProgressStyle.ProgressPanelBar)) return;
        bool bar = _progressStyle == ProgressStyle.ProgressPanelBar;
        string sprite = !bar ? "Common/iconGiftBoxSmall" : type == GiftIconType.Common ? "Other/iconProgressMark" : "Other/imgGift";
        float y = !bar ? giftImage.Transform.AnchoredPosition.Y : type == GiftIconType.Common ? 84.5f : 97.5f;
        foreach (var (_, view) in _giftImages) view.Icon.Owner.Destroy();
        _giftImages.Clear();
        foreach (float at in progresses)
        {
            var icon = giftImage.Owner.Clone(bar ? Owner : progressBar.Owner).Get<Image>()!;
            icon.Sprite = StaticResourceLoader.Load<Sprite>("ResArt/Image/" + sprite);
            icon.Transform.AnchoredPosition = new(bar ? _Global.CanvasWidth * (at - 0.5f) : progressBar.Transform.Rect.Width * at, y);
            icon.Owner.Active = true;
            _giftImages.Add((at, new GiftIconView(icon)));
        }
    }

    /// <summary>What was passed is gone.</summary>
    public void SetGiftImageVisible(float progress)
    {
        foreach (var (at, view) in _giftImages) view.SetVisible(progress < at, isFade: false);
    }

    public void ShowIconAnim(int index, Action? callback)
    {
        if (_progressStyle != ProgressStyle.ProgressPanelGiftBar)
        {
            callback?.Invoke();
            return;
        }

        var icon = _giftImages[index].View.Icon.Transform;
        new Sequence().Append(icon.ScaleTo(1.3f, 0.2f).Ease(Ease.OutQuad)).Append(icon.ScaleTo(1, 0.25f).Ease(Ease.OutBack)).BindTo(this).OnComplete(() => callback?.Invoke());
    }

    public void Hide(int index, bool isFade) => _giftImages[index].View.SetVisible(false, isFade);

    protected override void OnDestroy() => this.StopRoutines();

    public sealed class GiftIconView(Image icon)
    {
        private const float Seconds = 0.3f;

        public Image Icon { get; } = icon;

        public void SetVisible(bool isVisible, bool isFade)
        {
            if (!isFade)
            {
                Icon.Owner.Active = isVisible;
                return;
            }

            if (isVisible)
            {
                Icon.Owner.Active = true;
                Icon.SetAlpha(0);
                Icon.FadeTo(1, Seconds).Ease(Ease.InCubic);
            }
            else
            {
                Icon.FadeTo(0, Seconds).Ease(Ease.OutCubic).OnComplete(() => Icon.Owner.Active = false);
            }
        }
    }
}
