using System.Runtime.InteropServices;
using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>A face from one of our own files. No system font is ever asked.</summary>
public sealed class Font : EngineObject
{
    private static Font[] _fallbacks = [];

    private readonly SKData _file;
    private readonly Lazy<HarfBuzzSharp.Font> _shaper;
    private readonly Dictionary<float, SKFont> _sizes = [];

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
    public static void Fallbacks(params Font[] fonts)
    {
        _fallbacks = fonts;
        ShapedText.Forget();
    }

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
        foreach (var font in _fallbacks)
        {
            if (font.Has(character)) return font;
        }

        return this;
    }

    /// <summary>For drawing: the same widths at every size of the window.</summary>
    internal SKFont At(float size)
    {
        if (_sizes.TryGetValue(size, out var font)) return font;
        if (_sizes.Count > 64) _sizes.Clear();
        return _sizes[size] = new SKFont(Face, size)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
            Edging = SKFontEdging.Antialias,
        };
    }

    private bool Has(ReadOnlySpan<char> character)
    {
        foreach (var rune in character.EnumerateRunes())
        {
            // Joiners and variation marks have no glyph of their own.
            if (rune.Value is 0x200B or 0x200C or 0x200D or (>= 0xFE00 and <= 0xFE0F) or < 0x20) continue;
            if (!At(36).ContainsGlyph(rune.Value)) return false;
        }

        return true;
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

/// <summary>How much of a text fits into a box.</summary>
[StructLayout(LayoutKind.Auto)]
public readonly record struct TextFit(int VisibleCharacters, int Lines, Vector2 Size);
