using SkiaSharp;

namespace QuietPieces.Base.Ui;

/// <summary>
/// Repeats a picture on the paper to the left and right of the canvas, where a wide window would be empty. Towards the page it fades away.
/// It keeps its place in the window while the page comes and goes.
/// </summary>
internal sealed class PageBeside : Effect
{
    private const float Near = 0.5f, Clear = 60, Fades = 760;
    private static readonly SKPaint Paint = new() { IsDither = true };

    static PageBeside()
    {
        Effects.Register(nameof(PageBeside), new PageBeside());
        Material = new Material(nameof(PageBeside));
    }

    public static Material Material { get; }

    public override void Draw(in DrawCall call)
    {
        var window = Screen.Window;
        if (window.X > -1 || call.Texture is null) return;
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.Begin(i);
            if (place.Left <= Near) Cover(call, i, window.X, MathF.Min(0, place.Right), 0);
            if (place.Right >= Screen.Width - Near) Cover(call, i, MathF.Max(Screen.Width, place.Left), window.Right, Screen.Width);
            call.End();
        }
    }

    private static void Cover(in DrawCall call, int quad, float left, float right, float edge)
    {
        if (right <= left) return;
        float side = call.Texture!.Width, top = Screen.Height - Screen.Window.Top, bottom = Screen.Height - Screen.Window.Y;
        float away = edge > 0 ? 1 : -1;
        call.Canvas.Save();
        call.Canvas.ClipRect(new SKRect(left, top, right, bottom));
        call.Canvas.Save();
        // The last pixel is shared with the page.
        call.Canvas.ClipRect(edge > 0 ? new SKRect(edge + Clear / 2, top, right, bottom) : new SKRect(left, top, edge - Clear / 2, bottom));
        for (float x = edge + MathF.Floor((left - edge) / side) * side; x < right; x += side)
        {
            for (float y = MathF.Floor(top / side) * side; y < bottom; y += side) call.DrawPicture(quad, SKRect.Create(x, y, side, side));
        }

        call.Canvas.Restore();
        var page = Tokens.Paper;
        SKColorF[] colors = [new(page.R, page.G, page.B, call.Alpha), new(page.R, page.G, page.B, 0)];
        using var shader = SKShader.CreateLinearGradient(new(edge + away * Clear, 0), new(edge + away * Fades, 0), colors, SKColorSpace.CreateSrgb(), SKShaderTileMode.Clamp);
        Paint.Shader = shader;
        call.Canvas.DrawPaint(Paint);
        Paint.Shader = null;
        call.Canvas.Restore();
    }
}
