namespace QuietPieces.Game.Spare;

/// <summary>The page's number when a replay has ended: it jumps, light falls on picture and page, and then the page goes on.</summary>
public sealed class PicturePopupAnimation : Component
{
    private const float Jump = 0.3f;

    public Action? OnPlayNumberEffect { get; set; }

    public Action? OnPlayPictureLightAnimation { get; set; }

    public Action? OnPlayAtmosphereLight { get; set; }

    public Action? OnPlayPictureNumberAnimation { get; set; }

    public Action? OnPlayAnimationEnd { get; set; }

    /// <summary>It goes with the page.</summary>
    public void Play(RectTransform number) => new Sequence()
        .Append(number.ScaleTo(1.5f, Jump).Ease(Ease.OutCubic))
        .Call(() => OnPlayNumberEffect?.Invoke())
        .Call(() => OnPlayPictureLightAnimation?.Invoke())
        .Append(number.ScaleTo(1, Jump).Ease(Ease.OutCubic))
        .Call(() => OnPlayAtmosphereLight?.Invoke())
        .Interval(Jump)
        .Call(() => OnPlayPictureNumberAnimation?.Invoke())
        .Interval(Jump)
        .Call(() => OnPlayAnimationEnd?.Invoke())
        .BindTo(this);
}
