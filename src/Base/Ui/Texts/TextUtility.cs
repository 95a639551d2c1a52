using System.Globalization;

namespace QuietPieces.Base.Ui;

/// <summary>Gives texts the room that they need, or as much of it as there is.</summary>
public static class TextUtility
{
    private const float Endless = 100_000;
    private const int NeverCut = 6;
    private const int RoomForDots = 4;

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

    /// <summary>Shows as much as fits and "…". What a reader calls one character stays whole.</summary>
    public static string AdapterTextWithEllipsis(Label textComponent, string content)
    {
        var fit = textComponent.Fit(content, textComponent.Transform.Rect.Size);
        string shown = content;
        if (!fit.IsWhole && new StringInfo(content).LengthInTextElements > NeverCut) shown = new StringInfo(content).SubstringByTextElements(0, Math.Max(fit.VisibleCharacters - RoomForDots, 0)) + "…";
        textComponent.Text = shown;
        return shown;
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
