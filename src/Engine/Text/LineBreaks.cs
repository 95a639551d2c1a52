using System.Text;

namespace QuietPieces.Engine;

/// <summary>Where a line may end: behind spaces and hyphens, and between Chinese and Japanese characters by their usual rules.</summary>
internal static class LineBreaks
{
    /// <summary>Never at the beginning of a line.</summary>
    private const string NotFirst = "、。，．・：；？！”’）〕］｝〉》」』】〙〗ー々ゝゞヽヾぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ%,.:;!?)]}°…‥";

    /// <summary>Never at its end.</summary>
    private const string NotLast = "“‘（〔［｛〈《「『【〘〖([{$£¥＄￥";

    public static bool Between(ReadOnlySpan<char> before, ReadOnlySpan<char> after)
    {
        char last = before[^1], first = after[0];
        if (last == ' ' || last == '\t' || last == '\u200B') return first != ' ';
        if (first is ' ' or '\u00A0' || last == '\u00A0') return false;
        if (last is '-' or '‐' or '–' or '—') return char.IsLetter(first);
        if (!IsWide(before) && !IsWide(after)) return false;
        return !NotFirst.Contains(first) && !NotLast.Contains(last);
    }

    /// <summary>Written without spaces between words. Korean has them.</summary>
    private static bool IsWide(ReadOnlySpan<char> character)
    {
        Rune.DecodeFromUtf16(character, out var rune, out _);
        return rune.Value is (>= 0x2E80 and <= 0x9FFF) or (>= 0xF900 and <= 0xFAFF) or (>= 0xFF00 and <= 0xFFEF) or (>= 0x20000 and <= 0x3FFFF);
    }
}
