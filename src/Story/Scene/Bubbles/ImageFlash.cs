namespace QuietPieces.Story;

/// <summary>The glow behind a thing that can be repaired now. It breathes.</summary>
public sealed class ImageFlash : IAnimator
{
    private const float BrightenSeconds = 0.667f;
    private const float DimSeconds = 0.666f;
    private RawImage _lightImg = null!;
    private Sequence? _sequence;

    public ImageFlash(RawImage lightImg) => Set(lightImg);

    public void Set(RawImage lightImg)
    {
        _lightImg = lightImg;
        _lightImg.SetAlpha(0);
    }

    public void PlayAnim()
    {
        _lightImg.Owner.Active = true;
        _sequence?.Kill();
        _sequence = new Sequence().Append(Fade(1, BrightenSeconds)).Append(Fade(0, DimSeconds));
        _sequence.Loops(-1).BindTo(_lightImg);
    }

    public void Rest(bool still)
    {
        if (still) _sequence?.Pause();
        else _sequence?.Play();
    }

    public void StopAnim()
    {
        _sequence?.Kill();
        if (_lightImg != null) _lightImg.Owner.Active = false;
    }

    private Tween Fade(float alpha, float seconds) => Tween.To(() => _lightImg.Color.A, a =>
    {
        if (SceneRest.IsBeat) _lightImg.SetAlpha(a);
    }, alpha, seconds).Ease(Ease.Linear);
}
