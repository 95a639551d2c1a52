using SkiaSharp;

namespace QuietPieces.Game.Finish;

/// <summary>Two waves over paper, bubbles that rise out of them, and a last wave that covers everything.</summary>
public sealed class CompleteWaveEffect : Effect
{
    public const string Name = "CompleteWave";
    private const int Steps = 32;
    private const float Swing = 0.016f, Covered = 1.06f;
    private readonly SKPathBuilder _wave = new();
    private readonly SKPaint _paint = new() { IsAntialias = true };

    static CompleteWaveEffect() => Effects.Register(Name, new CompleteWaveEffect());

    public override IReadOnlyCollection<string> Values { get; } =
    [
        "_StartTime", "_BallTransforms", "_ActiveBallFlag", "_ActiveLastWaveProgress", "_ActiveFirstWaveProgress",
        "_BigWaveBgHeight", "_SamllWaveBgHeight", "_ColorDark", "_ColorLight", "_BgWhite", "_RoundRadius",
    ];

    public static Material Make() => new(Name);

    public override void Draw(in DrawCall call)
    {
        if (call.Material is not { } values) return;
        var place = call.BeginRound(0, values.GetVector("_RoundRadius"));
        float time = values.GetFloat("_StartTime"), last = values.GetFloat("_ActiveLastWaveProgress");
        float risen = time < CompleteShaderScript.FirstWaveTime ? values.GetFloat("_ActiveFirstWaveProgress") : 1;
        Color dark = values.GetColor("_ColorDark"), light = values.GetColor("_ColorLight");
        Use(values.GetColor("_BgWhite"), call.Alpha);
        call.Canvas.DrawRect(place, _paint);
        if (last < 1)
        {
            float small = values.GetFloat("_SamllWaveBgHeight");
            Wave(call, place, light, small * risen, time * 1.7f);
            Wave(call, place, dark, values.GetFloat("_BigWaveBgHeight") * risen, 2 - time * 1.3f);
            if (values.GetFloat("_ActiveBallFlag") > 0) Bubbles(call, place, values.GetVectors("_BallTransforms"), dark, light);
            if (last > 0) Wave(call, place, light, small + (Covered - small) * last, time * 1.7f);
        }
        else
        {
            Use(light, call.Alpha);
            call.Canvas.DrawRect(place, _paint);
        }

        call.End();
    }

    /// <summary>Heights are fractions from the lower edge.</summary>
    private void Wave(in DrawCall call, SKRect place, Color color, float height, float phase)
    {
        if (height <= 0) return;
        _wave.Reset();
        _wave.MoveTo(place.Left, place.Bottom);
        for (int i = 0; i <= Steps; i++)
        {
            float along = i / (float)Steps, y = height + Swing * (MathF.Sin(along * 7 + phase) + 0.5f * MathF.Sin(along * 13 - phase));
            _wave.LineTo(place.Left + along * place.Width, place.Bottom - y * place.Height);
        }

        _wave.LineTo(place.Right, place.Bottom);
        _wave.Close();
        Use(color, call.Alpha);
        using var path = _wave.Detach();
        call.Canvas.DrawPath(path, _paint);
    }

    private void Bubbles(in DrawCall call, SKRect place, Vector4[]? bubbles, Color dark, Color light)
    {
        for (int i = 0; i < bubbles?.Length; i++)
        {
            var bubble = bubbles[i];
            Use(i % 2 == 0 ? dark : light, call.Alpha);
            float x = place.Left + bubble.X * place.Width, y = place.Bottom - bubble.Y * place.Height;
            call.Canvas.DrawCircle(x, y, bubble.Z * MathF.Min(place.Width, place.Height), _paint);
        }
    }

    private void Use(Color color, float alpha) => _paint.ColorF = new SKColorF(color.R, color.G, color.B, color.A * alpha);
}
