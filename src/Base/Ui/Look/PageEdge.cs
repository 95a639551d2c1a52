using SkiaSharp;

namespace QuietPieces.Base.Ui;

/// <summary>
/// Lets what lies below it fade into the page where the window goes on beyond the canvas, so that no picture ends in mid-air.
/// In a window of the canvas's own proportions it draws nothing.
/// </summary>
internal sealed class PageEdge(bool sides) : Effect
{
    private const float Way = 120;

    /// <summary>Beyond the edge, whose last pixels belong to the picture in part.</summary>
    private const float Over = 4;
    private static readonly SKPaint Paint = new();

    static PageEdge()
    {
        Effects.Register(nameof(AllAround), new PageEdge(sides: true));
        Effects.Register(nameof(Ends), new PageEdge(sides: false));
        Statics.OnReset(static () => (AllAround, Ends) = (new Material(nameof(AllAround)), new Material(nameof(Ends))));
    }

    public static Material AllAround { get; private set; } = new(nameof(AllAround));

    /// <summary>Above and below only.</summary>
    public static Material Ends { get; private set; } = new(nameof(Ends));

    public override void Draw(in DrawCall call)
    {
        bool wide = sides && Screen.Window.X < -1, tall = Screen.Window.Y < -1;
        if (!wide && !tall) return;
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.Begin(i);
            if (wide)
            {
                Fade(call, new SKRect(place.Left - Over, place.Top, place.Left + Way, place.Bottom), new SKPoint(place.Left, 0), new SKPoint(place.Left + Way, 0));
                Fade(call, new SKRect(place.Right - Way, place.Top, place.Right + Over, place.Bottom), new SKPoint(place.Right, 0), new SKPoint(place.Right - Way, 0));
            }

            // A page that scrolls is cut at the edges of the canvas, not where the picture ends.
            if (tall && place.Top <= 0 && place.Bottom > 0) Fade(call, new SKRect(place.Left, -Over, place.Right, MathF.Min(Way, place.Bottom)), SKPoint.Empty, new SKPoint(0, Way));
            float end = Screen.Height;
            if (tall && place.Bottom >= end && place.Top < end) Fade(call, new SKRect(place.Left, end - Way, place.Right, end + Over), new SKPoint(0, end), new SKPoint(0, end - Way));
            call.End();
        }
    }

    private static void Fade(in DrawCall call, SKRect area, SKPoint from, SKPoint to)
    {
        static SKColorF Paper(float alpha) => new(Tokens.Paper.R, Tokens.Paper.G, Tokens.Paper.B, alpha);
        using var shader = SKShader.CreateLinearGradient(from, to, [Paper(call.Alpha), Paper(0)], SKColorSpace.CreateSrgb(), SKShaderTileMode.Clamp);
        Paint.Shader = shader;
        call.Canvas.DrawRect(area, Paint);
        Paint.Shader = null;
    }
}
