using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Shaped text with tags. Its measures are right as soon as the text is set.</summary>
public class Label : Graphic
{
    [Setting] private string _text = "";
    [Setting] private Font? _font;
    [Setting] private float _fontSize = 36;
    [Setting] private Anchor _align = Anchor.Center;
    [Setting] private bool _wrap = true;
    [Setting] private bool _cutLines;
    [Setting] private int _shownGlyphs = int.MaxValue;
    [Setting] private bool _underline;
    [Setting] private Color? _top;
    [Setting] private Color? _bottom;

    public virtual string Text
    {
        get => _text;
        set => Change(ref _text, value ?? "");
    }

    public Font Font
    {
        get => _font!;
        set => Change(ref _font, value);
    }

    public float FontSize
    {
        get => _fontSize;
        set => Change(ref _fontSize, value);
    }

    public Anchor Align
    {
        get => _align;
        set => Visible.Set(this, ref _align, value);
    }

    /// <summary>Off: one line per line break, however long.</summary>
    public bool Wrap
    {
        get => _wrap;
        set => Change(ref _wrap, value);
    }

    /// <summary>Lines that don't fit into its height are not shown.</summary>
    public bool CutLines
    {
        get => _cutLines;
        set => Visible.Set(this, ref _cutLines, value);
    }

    /// <summary>The first n characters of a layout that stays as it is: typing never wraps anew.</summary>
    public int ShownGlyphs
    {
        get => _shownGlyphs;
        set => Visible.Set(this, ref _shownGlyphs, value);
    }

    public bool Underline
    {
        get => _underline;
        set => Visible.Set(this, ref _underline, value);
    }

    /// <summary>With Bottom: a gradient down each line.</summary>
    public Color? Top
    {
        get => _top;
        set => Visible.Set(this, ref _top, value);
    }

    public Color? Bottom
    {
        get => _bottom;
        set => Visible.Set(this, ref _bottom, value);
    }

    /// <summary>On one line.</summary>
    public float PreferredWidth => _font is null ? 0 : TextLayout.Of(_text, _font, _fontSize, 0).Width;

    /// <summary>At its present width.</summary>
    public float PreferredHeight => Lines is { } lines ? lines.Height : 0;

    internal override bool CanPaint => true;

    internal override Rect PaintBounds => Lines is { } lines ? Block(lines).Grow(_fontSize) : default;

    private TextLayout? Lines => _font is null || _text.Length == 0 ? null : TextLayout.Of(_text, _font, _fontSize, _wrap ? Transform.Rect.Width : 0);

    /// <summary>How much of a text would show in a box, in this font and size.</summary>
    public TextFit Fit(string text, Vector2 box)
    {
        if (_font is null) return default;
        var lines = TextLayout.Of(text, _font, _fontSize, _wrap ? box.X : 0);
        int shown = 0, characters = 0;
        float width = 0, height = 0;
        foreach (var line in lines.Lines)
        {
            if (height + line.Height > box.Y + 0.01f) break;
            height += line.Height;
            width = MathF.Max(width, line.Width);
            characters = line.Last;
            shown++;
        }

        return new TextFit(characters, shown, new Vector2(width, height));
    }

    internal override void Paint(in PaintCall call)
    {
        if (Lines is not { } lines) return;
        var block = Block(lines);
        float room = Transform.Rect.Height + 0.01f;
        var canvas = call.Canvas;
        canvas.Save();
        canvas.Concat(Space.Upright(call.Matrix));
        var blobs = _shownGlyphs < int.MaxValue ? [.. lines.Build(_shownGlyphs)] : lines.Blobs;
        int l = -1;
        float top = -block.Top, used = 0;
        SKShader? gradient = null;
        foreach (var (blob, line, run, x) in blobs)
        {
            while (l < line)
            {
                if (l >= 0) top += lines.Lines[l].Height;
                used += lines.Lines[++l].Height;
            }

            // The first line always shows: a box a hair too low must not be empty.
            if (_cutLines && l > 0 && used > room) break;
            var place = lines.Lines[l];
            var style = lines.Run(run).Style;
            var paint = Brush.Fill(style.Color is { } own ? own.WithAlpha(own.A * Color.A) : Color, call.Alpha);
            if (style.Color is null && _top is { } from && _bottom is { } to)
            {
                gradient?.Dispose();
                gradient = SKShader.CreateLinearGradient(new SKPoint(0, top), new SKPoint(0, top + place.Height), [Shade(from), Shade(to)], SKShaderTileMode.Clamp);
                paint.Shader = gradient;
            }

            canvas.DrawText(blob, Left(block, place) + x, top + place.Ascent, paint);
            paint.Shader = null;
        }

        gradient?.Dispose();
        if (_underline) DrawUnderlines(canvas, lines, block, call.Alpha);
        canvas.Restore();
    }

    private static SKColor Shade(Color color)
    {
        Color32 c = color;
        return new SKColor(c.R, c.G, c.B, c.A);
    }

    private void DrawUnderlines(SKCanvas canvas, TextLayout lines, Rect block, float alpha)
    {
        float top = -block.Top;
        foreach (var line in lines.Lines)
        {
            float y = top + line.Ascent + _font!.UnderlinePlace * _fontSize, x = Left(block, line);
            canvas.DrawRect(new SKRect(x, y, x + line.Width, y + _font.UnderlineWidth * _fontSize), Brush.Fill(Color, alpha));
            top += line.Height;
        }
    }

    /// <summary>Where the lines lie, aligned in its rectangle.</summary>
    private Rect Block(TextLayout lines)
    {
        var rect = Transform.Rect;
        var free = rect.Size - new Vector2(lines.Width, lines.Height);
        var corner = rect.Min + free * _align.Fraction();
        // Too much text runs out below rather than above, where it would hide its beginning.
        if (free.Y < 0 && _cutLines) corner.Y = rect.Top - lines.Height;
        return new Rect(corner.X, corner.Y, lines.Width, lines.Height);
    }

    private float Left(Rect block, TextLine line) => block.X + (block.Width - line.Width) * _align.Fraction().X;

    private void Change<T>(ref T field, T value)
    {
        if (!Visible.Set(this, ref field, value)) return;
        if (Owner is { } owner) LayoutPass.ContentChanged(owner);
    }
}
