using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Where a caret stands in the text, for fields in which people type.</summary>
public partial class Label
{
    private (int From, int To) _marked;

    /// <summary>Characters that lie on a ground of the colour <see cref="MarkColor"/>, because the player chose them.</summary>
    public (int From, int To) Marked
    {
        get => _marked;
        set => Visible.Set(this, ref _marked, value);
    }

    [field: Setting] public Color MarkColor { get; set; } = Color.Black.WithAlpha(0.2f);

    /// <summary>A text whose tags are shown as they stand, because a player wrote it.</summary>
    public static string Literal(string text) => text.Replace("<", "<\u0001", StringComparison.Ordinal);

    /// <summary>The left edge of a character, as high as its line, in the label's own units. Behind the last one stands the end of the text.</summary>
    public Rect CaretAt(int character)
    {
        if (TypedLines is not { } lines) return default;
        var block = Block(lines);
        int line = lines.LineOf(character);
        float top = block.Top;
        for (int l = 0; l < line; l++) top -= lines.Lines[l].Height;
        return new Rect(Left(block, lines.Lines[line]) + lines.PlaceOf(character), top - lines.Lines[line].Height, 0, lines.Lines[line].Height);
    }

    /// <summary>In front of which character a caret stands nearest to a place in the label's own units.</summary>
    public int CharacterAt(Vector2 place)
    {
        if (TypedLines is not { } lines) return 0;
        var block = Block(lines);
        int line = 0;
        for (float bottom = block.Top - lines.Lines[0].Height; place.Y < bottom && line + 1 < lines.Lines.Count; bottom -= lines.Lines[line].Height) line++;
        return lines.CharacterAt(line, place.X - Left(block, lines.Lines[line]));
    }

    /// <summary>A marked end of a line reaches a little further, or it couldn't be seen on an empty one.</summary>
    private void DrawMarked(SKCanvas canvas, TextLayout lines, Rect block, float alpha)
    {
        float top = -block.Top;
        for (int l = 0; l < lines.Lines.Count; top += lines.Lines[l++].Height)
        {
            var line = lines.Lines[l];
            int next = l + 1 < lines.Lines.Count ? lines.Lines[l + 1].First : int.MaxValue;
            if (_marked.From >= next || _marked.To <= line.First) continue;
            float left = Left(block, line), from = left + lines.PlaceOf(Math.Max(_marked.From, line.First));
            float to = left + (_marked.To < next ? lines.PlaceOf(_marked.To) : line.Width + line.Height / 4);
            canvas.DrawRect(new SKRect(from, top, MathF.Max(from, to), top + line.Height), Brush.Fill(MarkColor, alpha));
        }
    }

    /// <summary>An empty text has a line, too, once the player types.</summary>
    private TextLayout? TypedLines => Lines ?? (_font is null ? null : TextLayout.Of("", _font, _fontSize, 0));
}
