namespace QuietPieces.Engine;

/// <summary>Shaped text with tags. Its measures are right as soon as the text is set.</summary>
public class Label : Graphic
{
    [Setting] private string _text = "";

    public virtual string Text
    {
        get => _text;
        set => _text = value;
    }

    [field: Setting] public Font Font { get; set; } = null!;

    [field: Setting] public float FontSize { get; set; } = 36;

    [field: Setting] public Anchor Align { get; set; } = Anchor.Center;

    [field: Setting] public bool Wrap { get; set; } = true;

    [field: Setting] public bool CutLines { get; set; }

    /// <summary>The first n of a layout that stays as it is: typing never wraps anew.</summary>
    [field: Setting] public int ShownGlyphs { get; set; } = int.MaxValue;

    [field: Setting] public bool Underline { get; set; }

    /// <summary>With Bottom: a vertical gradient.</summary>
    [field: Setting] public Color? Top { get; set; }

    [field: Setting] public Color? Bottom { get; set; }

    /// <summary>On one line.</summary>
    public float PreferredWidth => throw new NotImplementedException();

    /// <summary>At its present width.</summary>
    public float PreferredHeight => throw new NotImplementedException();

    public TextFit Fit(string text, Vector2 box) => throw new NotImplementedException();
}
