using System.Text;

namespace QuietPieces.Engine;

/// <summary>How well a line may end between two characters; the greater, the better.</summary>
internal enum LineEnd : byte
{
    Never,

    /// <summary>In the middle of a word that is longer than its line.</summary>
    Forced,

    /// <summary>Within a phrase of a script that puts no spaces between its words.</summary>
    Syllable,
    Free,
}

/// <summary>Where a line may end: behind spaces and hyphens, and between Chinese and Japanese characters by their usual rules.</summary>
internal static class LineBreaks
{
    /// <summary>Never at the beginning of a line.</summary>
    private const string NotFirst = "、。，．・：；？！”’）〕］｝〉》」』】〙〗ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ%,.:;!?)]}°…‥»\u0E2F\u0E30\u0E32\u0E45\u0E46";

    /// <summary>Never at its end.</summary>
    private const string NotLast = "“‘（〔［｛〈《「『【〘〖([{$£¥＄￥«";

    /// <summary>French puts a space before some of these, Russian before a dash; the line doesn't end there.</summary>
    private const string HangsOn = "!?:;»–—";

    public static bool IsSpace(char c) => c is ' ' or '\u200B' or '\u3000';

    public static LineEnd Between(ReadOnlySpan<char> before, ReadOnlySpan<char> after)
    {
        char last = before[^1], first = after[0];
        if (IsSpace(last)) return IsSpace(first) || HangsOn.Contains(first) ? LineEnd.Never : LineEnd.Free;
        if (IsSpace(first) || IsGlue(first) || IsGlue(last)) return LineEnd.Never;
        if (NotFirst.Contains(first) || NotLast.Contains(last) || IsThaiLead(last)) return LineEnd.Never;
        if (last is '-' or '‐' or '–' or '—') return char.IsLetter(first) ? LineEnd.Free : LineEnd.Forced;
        if (IsKatakana(last) && IsKatakana(first)) return LineEnd.Forced;
        if (IsWide(before) || IsWide(after)) return EndsPhrase(last, first) ? LineEnd.Free : LineEnd.Syllable;
        // A vowel that stands before its consonant begins a syllable, and most often a word, but not behind a short "a".
        return IsThaiLead(first) && before[0] != '\u0E30' ? LineEnd.Syllable : LineEnd.Forced;
    }

    private static bool IsGlue(char c) => c is '\u00A0' or '\u202F' or '\u2060';

    private static bool IsThaiLead(char c) => c is >= '\u0E40' and <= '\u0E44';

    /// <summary>
    /// Japanese words begin with a sign and end in hiragana, so one reads on easily behind those. "お" and "ご" belong to the word that follows.
    /// </summary>
    private static bool EndsPhrase(char last, char first) =>
        NotFirst.Contains(last) && !IsHiragana(last) || NotLast.Contains(first) || IsHiragana(last) && !IsHiragana(first) && last is not ('お' or 'ご');

    private static bool IsHiragana(char c) => c is >= '\u3041' and <= '\u309F';

    /// <summary>Two in a row belong to one word.</summary>
    private static bool IsKatakana(char c) => c is >= '\u30A1' and <= '\u30FA' or 'ー';

    /// <summary>Written without spaces between words. Korean has them.</summary>
    private static bool IsWide(ReadOnlySpan<char> character)
    {
        Rune.DecodeFromUtf16(character, out var rune, out _);
        return rune.Value is (>= 0x2E80 and <= 0x9FFF) or (>= 0xF900 and <= 0xFAFF) or (>= 0xFF00 and <= 0xFFEF) or (>= 0x20000 and <= 0x3FFFF);
    }
}
