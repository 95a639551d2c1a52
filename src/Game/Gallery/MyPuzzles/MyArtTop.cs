namespace QuietPieces.Game.Gallery;

/// <summary>Title, buttons and tags above the own puzzles. While pictures are chosen it says so, and offers the way back.</summary>
public sealed class MyArtTop : Component, MyArtManager.IEditorMode
{
    private const float Out = 0.167f, In = 0.25f;
    [Setting] public Label _txtTitle = null!;
    [Setting] public Label _selectedText = null!;
    [Setting] public SceneObject _btnManage = null!;
    [Setting] public SceneObject _btnSettingGo = null!;
    [Setting] public SceneObject _cancelGO = null!;
    [Setting] public MyArtTags _artTags = null!;
    [Setting] public Image _bg = null!;
    private Tween? _sequence;

    public void Init()
    {
        Transform.AnchoredPosition -= new Vector2(0, _Global.SafeTop);
        _bg.Transform.OffsetMax += new Vector2(0, _Global.SafeTop);
        _cancelGO.Get<Label>()!.Color = ThemeUtil.GetControlColor();
        _cancelGO.Get<Label>()!.Text = QelLanguage.GetTextWithId(102005, "Cancel");
        MgrInput.Get(_btnSettingGo).onClick = _ =>
        {
            AudioManager.Instance.PlayWithKey("zun_button_click_audio");
            MgrUI.instance.Push<SlideSettings>(null, new ItemSource(PageSourceType.MyArt));
        };
        MgrInput.Get(_cancelGO).onClick = _ => MyArtManager.instance.SetEditMode(false);
        MgrInput.Get(_btnManage).onClick = _ =>
        {
            if (IsManageable) MyArtManager.instance.SetEditMode(true);
        };
        _artTags.Init(MyArtManager.instance.GetTags());
        Show(false);
        MyArtManager.instance.AddEditorModeListener(this);
    }

    /// <summary>Nothing to delete, nothing to manage.</summary>
    public void ShowPictures(int count)
    {
        _artTags.ShowCount(count);
        _btnManage.Find("Icon")!.Get<Image>()!.Color = IsManageable ? Tokens.Ink : Tokens.Soft.WithAlpha(0.5f);
    }

    /// <summary>Fades out, becomes the other one, fades in.</summary>
    public void OnEditorModeChanged(bool isEditMode)
    {
        _sequence?.Kill();
        // "Cancel" comes where the pencil was, and the gear where "Cancel" was.
        MgrInput.DropDoubleClick();
        var group = Transform.GetOrAddComponent<CanvasGroup>();
        _sequence = new Sequence().Append(group.FadeTo(0, Out).Ease(Ease.OutQuart)).Call(() => Show(isEditMode)).Append(group.FadeTo(1, In).Ease(Ease.OutQuart));
    }

    protected override void OnDestroy() => MyArtManager.instance.RemoveEditorModeListener(this);

    private static bool IsManageable => QelXMaster.GameConfigBoolValue("myart_picture_delete_switch", true) && MyArtManager.instance.IsNeedShowEditorBtn;

    private void Show(bool editing)
    {
        _txtTitle.Text = editing ? QelLanguage.GetTextWithId(102011, "Select...") : QelLanguage.GetTextWithId(101001, "My Puzzles");
        _selectedText.Text = MyArtManager.instance.SelectedTag.TagDisplayName;
        _selectedText.Owner.Active = _cancelGO.Active = editing;
        _artTags.Owner.Active = _btnManage.Active = _btnSettingGo.Active = !editing;
    }
}
