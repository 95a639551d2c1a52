namespace QuietPieces.Game.Finish;

public sealed partial class PlayHistoryBackPanel
{
    private PreviewWallpaper? _previewWallpaper;

    public void ShowPreviewButton(bool show)
    {
        if (previewWallpaperButton is null) return;
        previewWallpaperButton.Active = show;
        MgrInput.Get(previewWallpaperButton).onClick = _ => PreviewWallpaper();
    }

    /// <summary>False when none is open.</summary>
    public bool ClosePreview() => _previewWallpaper.Alive() && _previewWallpaper!.ClosePreview();

    /// <summary>The picture leaves its print and shows how it will look on the desktop.</summary>
    private void PreviewWallpaper()
    {
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        OnClickStopReview();
        if (_previewWallpaper.Alive() || playHistoryStaticImage.Sprite?.Texture is not { } picture || picture == null) return;
        _previewWallpaper = Finish.PreviewWallpaper.Open(Owner.GetInParents<Canvas>()!.Owner, playHistoryStaticImage.Transform, picture, _popupType);
    }
}
