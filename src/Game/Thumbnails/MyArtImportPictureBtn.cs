namespace QuietPieces.Game.Thumbnails;

/// <summary>The cell of My Puzzles that brings in a photo of one's own. While pictures are chosen for deletion it rests.</summary>
public sealed class MyArtImportPictureBtn : Component
{
    private const int LabelId = 102015;
    private const float Resting = 0.4f;
    [Setting] public Label text = null!;
    private MgrInput _button = null!;

    static MyArtImportPictureBtn() => Statics.OnReset(static () => Clicked = null);

    /// <summary>The import of photos listens.</summary>
    public static event Action? Clicked;

    public void Init()
    {
        _button = MgrInput.Get(Owner);
        _button.onClick = static _ => OnBtnClick();
        text.Text = QelLanguage.GetTextWithId(LabelId, "Your own photo");
    }

    public static void OnBtnClick() => Clicked?.Invoke();

    public void SetBtnActive(bool isEditMode)
    {
        _button.Enabled = !isEditMode;
        Owner.Get<CanvasGroup>()!.Alpha = isEditMode ? Resting : 1;
    }

    internal static SceneObject Build(SceneObject cell)
    {
        cell.Fill(Tokens.Card.WithAlpha(0.6f), Tokens.HomeThumbnailCorner).With<CanvasGroup>().With<PressLook>();
        cell.Child("Icon").Icon("ResArt/Image/UserOwnPic/imgPictureToPuzzle", 96, Tokens.Soft).At(Anchor.Center, 0, 44);
        cell.Child("Text").Wide(24, 100).Text("", Tokens.BodyText, Tokens.Soft, 800).Fitted(lines: true).With(out Label label);
        label.Transform.AnchoredPosition = new Vector2(0, -cell.Transform.Rect.Height / 2 - 24);
        return cell.With<MyArtImportPictureBtn>(b => b.text = label);
    }

    protected override void OnFirstFrame()
    {
        Init();
        MyArtManager.instance.MyArtSetEditModel.Subscribe(SetBtnActive);
        SetBtnActive(MyArtManager.instance.IsEditMode);
    }

    protected override void OnDestroy() => MyArtManager.instance.MyArtSetEditModel.UnSubscribe(SetBtnActive);
}
