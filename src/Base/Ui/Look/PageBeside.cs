using SkiaSharp;

namespace QuietPieces.Base.Ui;

/// <summary>
/// Repeats a picture on the paper to the left and right of the canvas, where a wide window would be empty. Towards the page it fades away.
/// It keeps its place in the window while the page comes and goes.
/// </summary>
internal sealed class PageBeside(bool isWide) : Effect
{
    private const float Near = 0.5f, Clear = 60, Fades = 760;
    private static readonly SKPaint Paint = new() { IsDither = true };

    static PageBeside()
    {
        const string name = nameof(PageBeside);
        Effects.Register(name, new PageBeside(isWide: false));
        Effects.Register(name + nameof(Wide), new PageBeside(isWide: true));
        (Material, Wide) = (new Material(name), new Material(name + nameof(Wide)));
    }

    public static Material Material { get; }

    /// <summary>Beside a page of pictures, which is wider than the canvas.</summary>
    public static Material Wide { get; }

    public override void Draw(in DrawCall call)
    {
        var window = Screen.Window;
        if (window.X > -1 || call.Texture is null) return;
        float beyond = isWide ? (Columns.PageWidth - Screen.Width) / 2 : 0;
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.Begin(i);
            // A page on its way covers a part of the window only.
            if (place.Left <= Near || place.Width >= Screen.Width - Near) Cover(call, i, place with { Left = window.X + MathF.Max(0, place.Left), Right = MathF.Min(0, place.Right) }, -beyond, -1);
            if (place.Right >= Screen.Width - Near) Cover(call, i, place with { Left = MathF.Max(Screen.Width, place.Left), Right = window.Right }, Screen.Width + beyond, 1);
            call.End();
        }
    }

    /// <param name="edge">Of the page at rest. Away from it the cuts grow clearer.</param>
    private static void Cover(in DrawCall call, int quad, SKRect area, float edge, float away)
    {
        // Nearer to the page it is plain paper, as the page itself.
        if (away > 0) area.Left = MathF.Max(area.Left, edge + Clear);
        else area.Right = MathF.Min(area.Right, edge - Clear);
        // Mostly only the page itself has changed.
        if (area.Right <= area.Left || call.Canvas.QuickReject(area)) return;
        float side = call.Texture!.Width;
        call.Canvas.Save();
        call.Canvas.ClipRect(area);
        for (float x = edge + MathF.Floor((area.Left - edge) / side) * side; x < area.Right; x += side)
        {
            for (float y = MathF.Floor(area.Top / side) * side; y < area.Bottom; y += side) call.DrawPicture(quad, SKRect.Create(x, y, side, side));
        }

        var page = Tokens.Paper;
        SKColorF[] colors = [new(page.R, page.G, page.B, call.Alpha), new(page.R, page.G, page.B, 0)];
        using var shader = SKShader.CreateLinearGradient(new(edge + away * Clear, 0), new(edge + away * Fades, 0), colors, SKColorSpace.CreateSrgb(), SKShaderTileMode.Clamp);
        Paint.Shader = shader;
        call.Canvas.DrawPaint(Paint);
        Paint.Shader = null;
        call.Canvas.Restore();
    }
}
