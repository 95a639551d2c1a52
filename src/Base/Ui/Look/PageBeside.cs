using SkiaSharp;

namespace QuietPieces.Base.Ui;

/// <summary>
/// Repeats a picture on the paper to the left and right of the canvas, where a wide window would be empty. Towards the page it fades away.
/// It keeps its place in the window while the page comes and goes.
/// </summary>
internal sealed class PageBeside : Effect
{
    private const float Near = 0.5f, Clear = 60, Fades = 760;
    private static readonly SKPaint Fade = new() { IsDither = true };
    private readonly Kept[] _kept = [new(), new()];
    private readonly bool _isWide;

    static PageBeside()
    {
        const string name = nameof(PageBeside);
        Effects.Register(name, new PageBeside(isWide: false));
        Effects.Register(name + nameof(Wide), new PageBeside(isWide: true));
        (Material, Wide) = (new Material(name), new Material(name + nameof(Wide)));
    }

    private PageBeside(bool isWide)
    {
        _isWide = isWide;
        Statics.OnReset(() => Array.ForEach(_kept, static side => side.Forget()));
    }

    public static Material Material { get; }

    /// <summary>Beside a page of pictures, which is wider than the canvas.</summary>
    public static Material Wide { get; }

    public override void Draw(in DrawCall call)
    {
        var window = Screen.Window;
        if (window.X > -1 || call.Texture is null) return;
        float beyond = _isWide ? (Columns.PageWidth - Screen.Width) / 2 : 0;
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
    private void Cover(in DrawCall call, int quad, SKRect area, float edge, float away)
    {
        // Nearer to the page it is plain paper, as the page itself.
        float from = edge + away * Clear;
        if (away > 0) area.Left = MathF.Max(area.Left, from);
        else area.Right = MathF.Min(area.Right, from);
        // Mostly only the page itself has changed.
        if (area.Right <= area.Left || call.Canvas.QuickReject(area)) return;
        call.Canvas.Save();
        call.Canvas.ClipRect(area);
        var window = Screen.Window;
        var whole = new SKRect(away > 0 ? from : window.X, window.Y, away > 0 ? window.Right : from, Screen.Height - window.Y);
        var kept = _kept[away > 0 ? 1 : 0];
        if (call.Alpha < 1 || !kept.Fits(call, whole)) Paint(call, quad, area, edge, away);
        else (call with { Texture = kept.Picture ??= Draw(call, quad, kept, edge, away) }).DrawPicture(quad, kept.Place);
        call.Canvas.Restore();
    }

    private static Texture Draw(DrawCall call, int quad, Kept kept, float edge, float away) => Offscreen.Draw(kept.Pixels.Width, kept.Pixels.Height, canvas =>
    {
        canvas.Clear(new SKColorF(Tokens.Paper.R, Tokens.Paper.G, Tokens.Paper.B));
        canvas.Scale(kept.Scale);
        canvas.Translate(-kept.Place.Left, -kept.Place.Top);
        Paint(call with { Canvas = canvas }, quad, kept.Place, edge, away);
    });

    private static void Paint(in DrawCall call, int quad, SKRect area, float edge, float away)
    {
        float side = call.Texture!.Width;
        for (float x = edge + MathF.Floor((area.Left - edge) / side) * side; x < area.Right; x += side)
        {
            for (float y = MathF.Floor(area.Top / side) * side; y < area.Bottom; y += side) call.DrawPicture(quad, SKRect.Create(x, y, side, side));
        }

        var page = Tokens.Paper;
        SKColorF[] colors = [new(page.R, page.G, page.B, call.Alpha), new(page.R, page.G, page.B, 0)];
        using var shader = SKShader.CreateLinearGradient(new(edge + away * Clear, 0), new(edge + away * Fades, 0), colors, SKColorSpace.CreateSrgb(), SKShaderTileMode.Clamp);
        Fade.Shader = shader;
        call.Canvas.DrawPaint(Fade);
        Fade.Shader = null;
    }

    /// <summary>One side of the window, painted once for its size: a processor takes longer for the fading than for all pictures of a page.</summary>
    private sealed class Kept
    {
        private SKRect _asked, _shows;

        public Texture? Picture { get; set; }

        /// <summary>In canvas units, on whole pixels.</summary>
        public SKRect Place { get; private set; }

        public SKSizeI Pixels { get; private set; }

        public float Scale { get; private set; }

        /// <summary>From the second drawing in the same size on: a window that is pulled at would need a new picture each time.</summary>
        public bool Fits(in DrawCall call, SKRect whole)
        {
            var matrix = call.Canvas.TotalMatrix;
            var asked = matrix.MapRect(whole);
            bool isAgain = asked == _asked;
            _asked = asked;
            if (asked == _shows) return true;
            if (!isAgain || matrix is not { SkewX: 0, SkewY: 0, ScaleX: > 0 }) return false;
            Forget();
            (_shows, Scale) = (asked, matrix.ScaleX);
            var pixels = SKRectI.Ceiling(asked, outwards: true);
            Pixels = pixels.Size;
            Place = new SKRect((pixels.Left - matrix.TransX) / Scale, (pixels.Top - matrix.TransY) / Scale, (pixels.Right - matrix.TransX) / Scale, (pixels.Bottom - matrix.TransY) / Scale);
            return true;
        }

        public void Forget()
        {
            Picture?.Dispose();
            (Picture, _shows) = (null, default);
        }
    }
}
