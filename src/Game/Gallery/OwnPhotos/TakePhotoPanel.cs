namespace QuietPieces.Game.Gallery;

/// <summary>The camera's picture, as a mirror shows it, and one button. The camera is open only while this stands.</summary>
public sealed partial class TakePhotoPanel : BaseAlertUI
{
    private const int Quality = 95;
    private const float LongestWait = 8;
    private const string NoPermission = "We cannot access photos. Please allow permission for us to access photos to create Jigsaw Puzzle.";
    private ICamera? _camera;
    private RawImage _view = null!;
    private SceneObject _shutter = null!;
    private Texture? _seen;
    private double _since;

    public override PageSourceType GetDefaultPageName() => PageSourceType.TakenPicture;

    public override void OnWillDisappear()
    {
        Close();
        base.OnWillDisappear();
    }

    protected override string GetPrefabPath() => PanelPath;

    protected override bool initUI()
    {
        popupPanel = panel.Find("PopupPanel")!.Transform;
        (_view, _shutter) = (Part<RawImage>("PopupPanel/View"), panel.Find("PopupPanel/Shutter")!);
        (_camera, _since) = (Given<ICamera>(), Clock.Real);
        return base.initUI();
    }

    protected override void AddButtonAction()
    {
        OnClick(_shutter, Take);
        OnClick(panel.Find("PopupPanel/CloseBtn"), () => PopThen(null));
    }

    protected override void RemoveButtonAction()
    {
        OnClick(_shutter, null);
        OnClick(panel.Find("PopupPanel/CloseBtn"), null);
    }

    protected override void OnFrame()
    {
        if (_camera is not { } camera) return;
        if (camera.State == CameraState.Refused) Refuse(102017, NoPermission);
        else if (camera.State == CameraState.Waiting) _since = Clock.Real;
        else if (camera.TakePicture() is { } picture) Show(picture);
        else if (_seen is null && Clock.Real - _since > LongestWait) Refuse(5002217, "Another program uses the camera.");
    }

    protected override void OnDestroy()
    {
        Close();
        _seen?.Dispose();
    }

    /// <summary>Fills the view: what is too wide is cut at both sides.</summary>
    private void Show(Texture picture)
    {
        _seen?.Dispose();
        (_seen, _view.Texture, _view.Color) = (picture, picture, Color.White);
        var room = _view.Transform.Rect.Size;
        float width = MathF.Min(1, picture.Height * room.X / room.Y / picture.Width),
            height = MathF.Min(1, picture.Width * room.Y / room.X / picture.Height);
        _view.Uv = new Rect((1 - width) / 2, (1 - height) / 2, width, height);
    }

    private void Refuse(int text, string english)
    {
        Close();
        PhotoImport.Tell(text, english);
        PopThen(null);
    }

    private void Take()
    {
        if (_seen is not { } picture) return;
        Close();
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        PhotoImport.OpenTaken(PixelBuffer.Of(picture), Quality).Forget();
    }

    private void Close()
    {
        _camera?.Dispose();
        _camera = null;
    }
}
