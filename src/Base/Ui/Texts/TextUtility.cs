using System.Globalization;

namespace QuietPieces.Base.Ui;

/// <summary>Gives texts the room that they need, or as much of it as there is.</summary>
public static class TextUtility
{
    private const float Endless = 100_000;
    private const int NeverCut = 6;
    private const int RoomForDots = 4;

    /// <summary>Spaces, and those Thai vowels that are written before their consonant.</summary>
    private static readonly char[] NeverLast = [' ', '\n', '\u0E40', '\u0E41', '\u0E42', '\u0E43', '\u0E44'];

    public static void BestFitWidth(Label self, float minSize = 0, float maxSize = Endless) => SetWidth(self, Math.Clamp(self.PreferredWidth, minSize, maxSize));

    public static void BestFitHeight(Label self, float minSize = 0, float maxSize = Endless) => SetHeight(self, Math.Clamp(self.PreferredHeight, minSize, maxSize));

    /// <summary>Grows a text that doesn't fit: one way first, and the other only when that isn't enough.</summary>
    public static void BestFitSize(Label text, float maxHeight, float maxWidth, bool isChangeHeightFirst = true)
    {
        if (text.Fit(text.Text, text.Transform.Rect.Size).IsWhole) return;
        if (isChangeHeightFirst)
        {
            BestFitHeight(text, text.FontSize);
            if (text.Transform.Rect.Height <= maxHeight) return;
            SetHeight(text, maxHeight);
            int lines = Math.Max(1, text.Fit(text.Text, text.Transform.Rect.Size).Lines);
            SetWidth(text, MathF.Min(maxWidth, text.PreferredWidth / lines));
            return;
        }

        BestFitWidth(text, text.FontSize);
        if (text.Transform.Rect.Width <= maxWidth) return;
        SetWidth(text, maxWidth);
        BestFitHeight(text, text.FontSize);
        if (text.Transform.Rect.Height > maxHeight) SetHeight(text, maxHeight);
    }

    /// <summary>A title that must stay on one line beside something else.</summary>
    public static void ShrinkToWidth(Label text, float fontSize, float room)
    {
        text.FontSize = fontSize;
        if (text.PreferredWidth > room) text.FontSize = fontSize * room / text.PreferredWidth;
    }

    /// <summary>Shows as much as fits into its rectangle. A few characters are always shown.</summary>
    public static string AdapterTextWithEllipsis(Label textComponent, string content)
    {
        bool isShort = new StringInfo(content).LengthInTextElements <= NeverCut;
        return textComponent.Text = isShort ? content : Cut(textComponent, content, textComponent.Transform.Rect.Size, RoomForDots);
    }

    /// <summary>As much of a text as a label shows in this room, and "…" for the rest. What a reader calls one character stays whole.</summary>
    /// <param name="roomForDots">So many characters give way to them.</param>
    public static string Cut(Label label, string text, Vector2 room, int roomForDots = 1)
    {
        var fit = label.Fit(text, room);
        if (fit.IsWhole) return text;
        var characters = new StringInfo(text);
        for (int count = fit.VisibleCharacters - roomForDots; count > 0; count--)
        {
            string cut = characters.SubstringByTextElements(0, count).TrimEnd(NeverLast) + "…";
            // With them the last word may be too long for its line.
            if (label.Fit(cut, room).IsWhole) return cut;
        }

        return "…";
    }

    private static void SetWidth(Label text, float width)
    {
        var r = text.Transform;
        r.SizeDelta += new Vector2(width - r.Rect.Width, 0);
    }

    private static void SetHeight(Label text, float height)
    {
        var r = text.Transform;
        r.SizeDelta += new Vector2(0, height - r.Rect.Height);
    }
}
