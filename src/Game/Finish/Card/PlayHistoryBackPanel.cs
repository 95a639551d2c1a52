using System.Globalization;

namespace QuietPieces.Game.Finish;

/// <summary>The picture as a print: with a white edge, and the day on which it was finished.</summary>
public sealed class PlayHistoryBackPanel : Component
{
    private const float Entrance = 0.68f, Fade = 0.3f;
    [Setting] public Image playHistoryStaticImage = null!;
    [Setting] public Label finishTimeText = null!;
    [Setting] public Label? totalTimeText;
    [Setting] public RemoveWatermarkButton? removeWatermarkButton;
    private PictureFinishedBuilder? _pictureFinishedBuilder;
    private PicturePopupType _popupType;
    private Vector2 _playHistoryPanelLocalPosition;

    public Image GetHistoryRawImag() => playHistoryStaticImage;

    public void Init(PictureFinishedBuilder builder, IPictureFinishViewBuilder viewBuilder, PicturePopupType popupType)
    {
        (_pictureFinishedBuilder, _popupType) = (builder, popupType);
        if (builder.Type == 2 && totalTimeText is not null) viewBuilder.RegisterExtraTextComponent(totalTimeText);
        _playHistoryPanelLocalPosition = Transform.LocalPosition;
        removeWatermarkButton?.InitButton(builder.GetPaintInfo().PictureMeta);
        MgrInput.Get(playHistoryStaticImage.Owner).onClick = _ => PicturePopupLog.FinishingViewClickLog(_popupType, PicturePopupButtonType.Picture);
        if (builder.GetPaintInfo().PictureMeta.IsPuzzle) viewBuilder.RaiseComponentOnShow(builder.GetPaintInfo().PictureMeta);
        UpdateModifiedTimeText(builder.GetPaintInfo().PictureMeta);
        // Without a picture the print stays empty, and everything else works.
        playHistoryStaticImage.Sprite = builder.GetTexture() is { } texture ? new Sprite(texture) : null;
        playHistoryStaticImage.Color = playHistoryStaticImage.Sprite is null ? Tokens.Line : Color.White;
    }

    public void ShowRemoveWaterFadeAnim(float duration) => removeWatermarkButton?.ShowStartAnimation(duration);

    public void StartViewTransition()
    {
        Transform.GetOrAddComponent<CanvasGroup>().FadeTo(1, Fade).OnComplete(() => ShowRemoveWaterFadeAnim(Fade));
        Transform.LocalMoveTo(_playHistoryPanelLocalPosition, Entrance);
    }

    protected override void OnDestroy() => _pictureFinishedBuilder?.ClearTexture();

    /// <summary>The stored time is that of the player's own clock, so no time zone plays a part.</summary>
    private void UpdateModifiedTimeText(PictureMeta picture) =>
        finishTimeText.Text = DateTime.UnixEpoch.AddMilliseconds(picture.GetModifyTime()).ToString("yyyy.MM.dd", CultureInfo.InvariantCulture);
}
