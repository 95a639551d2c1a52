using System.Globalization;

namespace QuietPieces.Story;

/// <summary>Types a line, letter by letter. A click shows the rest of it.</summary>
public sealed class TextTween : Component
{
    private DialogText m_text = null!;
    private Action<bool>? m_Callback;
    private float m_SingleSpeed;
    private float m_charTime;
    private int m_charLen;
    private int textIndex;
    private bool _types;

    /// <summary>The whole line can be read.</summary>
    public bool IsFinished { get; private set; } = true;

    /// <summary>The speed is seconds for a letter; without one the line is there at once.</summary>
    public void Init(float fontSize, float fontSpeed)
    {
        m_text = Owner.Get<DialogText>()!;
        (m_text.FontSize, m_SingleSpeed) = (fontSize, fontSpeed);
    }

    /// <summary>The callback hears whether a click cut the typing short.</summary>
    public void ShowText(string text, Action<bool> callback)
    {
        m_text.SmallestSize = 0;
        m_text.Text = text;
        m_text.FlashIsBestFit();
        m_charLen = new StringInfo(text).LengthInTextElements;
        (IsFinished, m_Callback, textIndex, m_charTime, _types) = (false, callback, 0, 0, true);
        m_text.ShownGlyphs = 0;
        if (m_SingleSpeed <= 0) End(isCut: false);
    }

    public void UserClick()
    {
        if (_types) End(isCut: true);
    }

    public void ClearText()
    {
        (m_Callback, IsFinished, _types) = (null, true, false);
        m_text.Text = "";
    }

    protected override void OnFrame()
    {
        if (!_types) return;
        m_charTime += Clock.Delta;
        for (; m_charTime > m_SingleSpeed && textIndex < m_charLen; m_charTime -= m_SingleSpeed) textIndex++;
        m_text.ShownGlyphs = textIndex;
        if (textIndex >= m_charLen) End(isCut: false);
    }

    private void End(bool isCut)
    {
        (IsFinished, _types) = (true, false);
        m_text.ShownGlyphs = int.MaxValue;
        m_Callback?.Invoke(isCut);
    }
}
