using SkiaSharp;

namespace QuietPieces.Game.Spare;

/// <summary>Two waves over paper, bubbles that rise out of them, and a last wave that covers everything.</summary>
public sealed class CompleteWaveEffect : Effect
{
    public const string Name = "CompleteWave";
    private const float Swing = 0.016f, Covered = 1.06f;

    /// <summary>Waves to a page's width. After each one the line comes again.</summary>
    private const float Often = 7 / MathF.Tau;
    private static readonly SKPath Line = MakeLine();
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

    /// <summary>Heights are fractions from the lower edge. The line runs through the page, so that no frame makes a new one.</summary>
    private void Wave(in DrawCall call, SKRect place, Color color, float height, float phase)
    {
        if (height <= 0) return;
        float gone = phase / MathF.Tau;
        Use(color, call.Alpha);
        call.Canvas.Save();
        call.Canvas.Translate(place.Left - (gone - MathF.Floor(gone)) / Often * place.Width, place.Bottom - height * place.Height);
        call.Canvas.Scale(place.Width, place.Height);
        call.Canvas.DrawPath(Line, _paint);
        call.Canvas.Restore();
    }

    /// <summary>One wave longer than the page is wide, and water below it.</summary>
    private static SKPath MakeLine()
    {
        const int steps = 64;
        const float length = 1 + 1 / Often, deep = 2;
        using var wave = new SKPathBuilder();
        wave.MoveTo(0, deep);
        for (int i = 0; i <= steps; i++)
        {
            float along = i * length / steps, angle = along * Often * MathF.Tau;
            wave.LineTo(along, -Swing * (MathF.Sin(angle) + 0.5f * MathF.Sin(2 * angle)));
        }

        wave.LineTo(length, deep);
        wave.Close();
        return wave.Detach();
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
