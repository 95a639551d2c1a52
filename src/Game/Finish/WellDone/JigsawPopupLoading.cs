namespace QuietPieces.Game.Finish;

/// <summary>Fetches a finished puzzle that was chosen on a list, and shows it again.</summary>
public sealed class JigsawPopupLoading : PopupLoading
{
    protected override void ShowAdThenStart()
    {
        base.ShowAdThenStart();
        PictureFinishedRouter.LaunchFinishFromCorePlay(
            new JigsawFinishedBuilder(PicturePopupType.Finished, PaintInfo, _colorRender, _finishedAction) { ViewTexture = _imageRender.GetTexture2DWithIResource(IPlayData) });
    }
}
