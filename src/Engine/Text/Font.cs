using System.Buffers;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>A face from one of our own files. No system font is ever asked.</summary>
public sealed class Font : EngineObject
{
    private static Lazy<Font?>[] _fallbacks = [];

    private readonly SKData _file;
    private readonly Lazy<HarfBuzzSharp.Font> _shaper;
    private readonly Dictionary<(float, bool), SKFont> _sizes = [];

    private Font(SKTypeface face, SKData file, string name)
    {
        Name = name;
        Face = face;
        _file = file;
        _shaper = new Lazy<HarfBuzzSharp.Font>(MakeShaper);
        using var font = new SKFont(face, 1000);
        font.GetFontMetrics(out var metrics);
        (Ascent, Descent) = (-metrics.Ascent / 1000, (metrics.Descent + metrics.Leading) / 1000);
        UnderlinePlace = (metrics.UnderlinePosition ?? 100) / 1000;
        UnderlineWidth = MathF.Max(0.04f, (metrics.UnderlineThickness ?? 50) / 1000);
    }

    static Font() => Statics.OnReset(() => _fallbacks = []);

    public Font? Bold { get; set; }

    public Font? Italic { get; set; }

    internal SKTypeface Face { get; }

    /// <summary>Above and below the baseline, for a size of 1.</summary>
    internal float Ascent { get; }

    internal float Descent { get; }

    internal float UnderlinePlace { get; }

    internal float UnderlineWidth { get; }

    internal HarfBuzzSharp.Font Shaper => _shaper.Value;

    /// <summary>Asked in this order for characters that a font lacks.</summary>
    public static void Fallbacks(params Font[] fonts) => Use([.. fonts.Select(static font => new Lazy<Font?>(font))]);

    /// <summary>The same by their paths. Each is loaded when a text first needs it: some are large, and most players read one script.</summary>
    public static void Fallbacks(params string[] paths) => Use([.. paths.Select(static path => new Lazy<Font?>(() => Assets.Load<Font>(path)))]);

    internal static Font? Read(byte[] file, string name)
    {
        var data = SKData.CreateCopy(file);
        if (SKTypeface.FromData(data) is { } face) return new Font(face, data, name);
        data.Dispose();
        return null;
    }

    /// <summary>Itself, or the first fallback that has the whole character.</summary>
    internal Font For(ReadOnlySpan<char> character)
    {
        if (Has(character)) return this;
        foreach (var fallback in _fallbacks)
        {
            if (fallback.Value is { } font && font.Has(character)) return font;
        }

        return this;
    }

    /// <summary>The fallback that has most of what this font lacks in a text: a sentence in two faces looks broken.</summary>
    internal Font? Helper(string text, List<int> starts)
    {
        Font? best = null;
        int most = 0;
        var lacking = new List<Range>();
        for (int c = 0; c < starts.Count; c++)
        {
            var character = starts[c]..(c + 1 < starts.Count ? starts[c + 1] : text.Length);
            if (!Has(text.AsSpan()[character])) lacking.Add(character);
        }

        foreach (var fallback in _fallbacks)
        {
            if (fallback.Value is not { } font) continue;
            int found = 0;
            foreach (var character in lacking)
            {
                if (font.Has(text.AsSpan()[character])) found++;
            }

            if (found > most) (best, most) = (font, found);
            if (found == lacking.Count) break;
        }

        return best;
    }

    /// <summary>For drawing: the same widths at every size of the window.</summary>
    internal SKFont At(float size, bool slanted = false)
    {
        if (_sizes.TryGetValue((size, slanted), out var font)) return font;
        if (_sizes.Count > 64) _sizes.Clear();
        return _sizes[(size, slanted)] = new SKFont(Face, size)
        {
            SkewX = slanted ? -0.2f : 0,
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
            Edging = SKFontEdging.Antialias,
        };
    }

    internal bool Has(ReadOnlySpan<char> character)
    {
        if (Rune.DecodeFromUtf16(character, out var rune, out int used) != OperationStatus.Done) return true;
        // A letter and its marks may be one glyph, and joiners need none: only shaping tells.
        if (used < character.Length) return ShapedText.IsWhole(character, this);
        return Rune.IsControl(rune) || Rune.GetUnicodeCategory(rune) == UnicodeCategory.Format || At(36).ContainsGlyph(rune.Value);
    }

    private static void Use(Lazy<Font?>[] fallbacks)
    {
        _fallbacks = fallbacks;
        ShapedText.Forget();
    }

    private HarfBuzzSharp.Font MakeShaper()
    {
        // The blob reads our copy of the file, which lives as long as this font.
        using var blob = new HarfBuzzSharp.Blob(_file.Data, (int)_file.Size, HarfBuzzSharp.MemoryMode.ReadOnly);
        using var face = new HarfBuzzSharp.Face(blob, 0);
        var font = new HarfBuzzSharp.Font(face);
        font.SetScale(ShapedText.Units, ShapedText.Units);
        return font;
    }
}

/// <summary>How much of a text fits into a box. Tags are no characters.</summary>
[StructLayout(LayoutKind.Auto)]
public readonly record struct TextFit(int VisibleCharacters, int Lines, Vector2 Size, bool IsWhole);
