using System.Globalization;

namespace QuietPieces.Engine;

/// <summary>What a reader calls one character, with its glyphs. Measures are for a size of 1.</summary>
internal struct TextCharacter
{
    public float Advance;
    public int Glyph;
    public int GlyphCount;
    public int Run;
    public bool IsSpace;
    public bool IsBreak;

    /// <summary>Whether a line may end behind it.</summary>
    public LineEnd End;
}

/// <summary>Neighbours with one font and one style.</summary>
internal readonly record struct TextRun(Font Font, TextStyle Style, bool Slanted);

/// <summary>
/// A text in one font, shaped once: glyphs, kerning and marks in place, for any size and width. Kept, because the same texts come again and again.
/// </summary>
internal sealed class ShapedText
{
    /// <summary>Fine enough that sums of rounded advances stay right.</summary>
    public const int Units = 1 << 14;

    private const int MostKept = 2000;
    private static readonly Dictionary<(string, int), ShapedText> Known = [];
    private static readonly HarfBuzzSharp.Buffer Buffer = new() { ClusterLevel = HarfBuzzSharp.ClusterLevel.MonotoneCharacters };

    public readonly List<TextRun> Runs = [];
    public readonly TextCharacter[] Characters;
    public readonly List<ushort> Glyphs = [];

    /// <summary>From the start of their character, y down.</summary>
    public readonly List<Vector2> Offsets = [];

    static ShapedText() => Statics.OnReset(Forget);

    private ShapedText(string text, Font font)
    {
        var (plain, styles, styleOf) = Markup.Parse(text);
        var starts = new List<int>();
        for (int i = 0; i < plain.Length; i += StringInfo.GetNextTextElementLength(plain, i)) starts.Add(i);
        Characters = new TextCharacter[starts.Count];
        int End(int character) => character + 1 < starts.Count ? starts[character + 1] : plain.Length;

        int runStart = 0;
        Font? runFont = null, helper = null;
        int runStyle = -1;
        for (int c = 0; c < starts.Count; c++)
        {
            var here = plain.AsSpan(starts[c], End(c) - starts[c]);
            int style = styleOf.Length == 0 ? 0 : styleOf[starts[c]];
            ref var character = ref Characters[c];
            character.IsBreak = here[0] == '\n';
            character.IsSpace = LineBreaks.IsSpace(here[0]);
            character.End = c + 1 < starts.Count ? LineBreaks.Between(here, plain.AsSpan(starts[c + 1], End(c + 1) - starts[c + 1])) : LineEnd.Never;
            // Spaces and breaks go along with whatever stands before them.
            var needed = runFont is not null && runStyle == style && (character.IsSpace || character.IsBreak) ? runFont : Choose(here, Face(font, styles[style]));
            if (runFont is not null && (!ReferenceEquals(needed, runFont) || style != runStyle)) Shape(plain, starts, runStart, c, runFont, styles[runStyle], font);
            if (!ReferenceEquals(needed, runFont) || style != runStyle) runStart = c;
            (runFont, runStyle) = (needed, style);
        }

        if (runFont is not null) Shape(plain, starts, runStart, starts.Count, runFont, styles[runStyle], font);

        Font Choose(ReadOnlySpan<char> here, Font face)
        {
            if (face.Has(here)) return face;
            helper ??= font.Helper(plain, starts) ?? font;
            return helper.Has(here) ? helper : face.For(here);
        }
    }

    public static ShapedText Of(string text, Font font)
    {
        if (Known.TryGetValue((text, font.Id), out var found)) return found;
        if (Known.Count >= MostKept) Known.Clear();
        return Known[(text, font.Id)] = new ShapedText(text, font);
    }

    public static void Forget()
    {
        Known.Clear();
        TextLayout.Forget();
    }

    /// <summary>Whether a font has all that one character is made of.</summary>
    public static bool IsWhole(ReadOnlySpan<char> character, Font font)
    {
        Buffer.ClearContents();
        Buffer.AddUtf16(character);
        Buffer.GuessSegmentProperties();
        font.Shaper.Shape(Buffer);
        foreach (ref readonly var glyph in Buffer.GetGlyphInfoSpan())
        {
            if (glyph.Codepoint == 0) return false;
        }

        return true;
    }

    private static Font Face(Font font, TextStyle style)
    {
        if (style.Bold) font = font.Bold ?? font;
        return style.Italic ? font.Italic ?? font : font;
    }

    private void Shape(string plain, List<int> starts, int from, int to, Font font, TextStyle style, Font asked)
    {
        Runs.Add(new TextRun(font, style, Slanted: style.Italic && !ReferenceEquals(font, Face(asked, style with { Italic = false }).Italic)));
        int run = Runs.Count - 1, first = starts[from], length = (to < starts.Count ? starts[to] : plain.Length) - first;
        Buffer.ClearContents();
        // The whole text is the context, the run the item.
        Buffer.AddUtf16(plain, first, length);
        Buffer.GuessSegmentProperties();
        font.Shaper.Shape(Buffer);
        var infos = Buffer.GetGlyphInfoSpan();
        var places = Buffer.GetGlyphPositionSpan();
        int glyph = 0;
        for (int c = from; c < to; c++)
        {
            ref var character = ref Characters[c];
            int end = c + 1 < starts.Count ? starts[c + 1] : plain.Length;
            character.Run = run;
            character.Glyph = Glyphs.Count;
            float pen = 0;
            for (; glyph < infos.Length && infos[glyph].Cluster < end; glyph++)
            {
                ref readonly var place = ref places[glyph];
                if (!character.IsBreak)
                {
                    Glyphs.Add((ushort)infos[glyph].Codepoint);
                    Offsets.Add(new Vector2(pen + (float)place.XOffset / Units, -(float)place.YOffset / Units));
                    pen += (float)place.XAdvance / Units;
                }
            }

            character.Advance = pen;
            character.GlyphCount = Glyphs.Count - character.Glyph;
        }
    }
}
