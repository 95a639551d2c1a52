namespace QuietPieces.Game.Finish;

/// <summary>The mark on a finished picture. Who watches an advert may take it away.</summary>
public sealed class RemoveWatermarkButton : Component
{
    [Setting] public SceneObject button = null!;
    [Setting] public Image mainSprite = null!;
    [Setting] public SceneObject close = null!;
    private PictureMeta? _pictureMeta;

    private static bool CanRemove => VantorAdUtil.Instance.CanShowRewardAndReady;

    /// <summary>Nothing is seen of it until its entrance.</summary>
    public static SceneObject Build(SceneObject o)
    {
        const float width = 264, height = 72, cross = 44;
        o.Size(width, height).Fill(Tokens.Ink.WithAlpha(0.34f), height / 2).With<CanvasGroup>(static g => g.Alpha = 0);
        var word = o.Child("Mark").Icon("ResArt/Image/PicturePopup/imgWaterMark", height, Color.White.WithAlpha(0)).Size(240, height).At(Anchor.Center);
        var close = o.Child("Close").Size(cross, cross).At(Anchor.TopRight, cross / 3, cross / 3).CardLook(cross / 2).LetsTouchesThrough();
        close.Child("Icon").Icon("ResArt/Image/Icons/x", 24);
        return o.With<RemoveWatermarkButton>(b => (b.button, b.mainSprite, b.close) = (o, word.Get<Image>()!, close));
    }

    public void InitButton(PictureMeta picture)
    {
        _pictureMeta = picture;
        if (!QelXMaster.GameConfigBoolValue("remove_watermark_switch", true) || picture.IsWatermarkRemoved())
        {
            Owner.Active = false;
            return;
        }

        var input = MgrInput.Get(button);
        input.onClick = _ =>
        {
            if (CanRemove) RemoveWatermarkAlert.Push(picture, RemoveWatermarkAlert.AlertSource.waterMark, ShowClose);
        };
        input.onDown = _ => Transform.ScaleTo(0.94f, 0.12f).BindTo(this);
        input.onUp = _ => Transform.ScaleTo(1, 0.12f).BindTo(this);
        ShowClose();
        picture.AddDataChangeList(OnDataChanged);
    }

    public void ShowStartAnimation(float seconds)
    {
        if (!Owner.Active) return;
        Transform.GetOrAddComponent<CanvasGroup>().FadeTo(1, seconds).BindTo(this);
        mainSprite.FadeTo(1, seconds).BindTo(this);
    }

    protected override void OnDestroy() => _pictureMeta?.RemoveDataChangeList(OnDataChanged);

    private void ShowClose()
    {
        if (this.Alive()) close.Active = CanRemove;
    }

    private void OnDataChanged(PictureMeta picture, DataChangeEnum change, object? extra)
    {
        if (change != DataChangeEnum.RemoveWatermark || !picture.IsWatermarkRemoved()) return;
        picture.RemoveDataChangeList(OnDataChanged);
        var input = MgrInput.Get(button);
        (input.onClick, input.onDown, input.onUp) = (null, null, null);
        close.Active = false;
        Transform.GetOrAddComponent<CanvasGroup>().FadeTo(0, 0.5f).BindTo(this).OnComplete(() => Owner.Active = false);
        Transform.ScaleTo(1.3f, 0.5f).BindTo(this);
    }
}
