namespace QuietPieces.Game.Finish;

/// <summary>The mark on a finished picture. Who watches an advert may take it away.</summary>
public sealed class RemoveWatermarkButton : Component
{
    [Setting] public SceneObject button = null!;
    [Setting] public Image mainSprite = null!;
    [Setting] public SceneObject close = null!;
    private PictureMeta? _pictureMeta;

    private static bool CanRemove => VantorAdUtil.Instance.CanShowRewardAndReady;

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
