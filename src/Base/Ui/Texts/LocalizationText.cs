namespace QuietPieces.Base.Ui;

/// <summary>A text that knows its number, and can take the size that its words need.</summary>
public sealed class LocalizationText : Label
{
    [Setting] public bool isBestWidth;
    [Setting] public bool isBestHeight;
    [Setting] public bool isBestSize;
    [Setting] public bool isChangeHeightFirst;
    [Setting] public float maxWidth;
    [Setting] public float maxHeight;
    [Setting] private string localizationID = "";

    public string LocalizationID
    {
        get => localizationID;
        set
        {
            localizationID = value;
            Refresh();
        }
    }

    public override string Text
    {
        get => base.Text;
        set
        {
            if (base.Text == value) return;
            base.Text = value;
            FitNow();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Refresh();
    }

    private void Refresh()
    {
        if (!QelValueUtils.IntTryParse(localizationID, out int id)) return;
        base.Text = QelLanguage.GetTextWithId(id, Text);
        FitNow();
    }

    private void FitNow()
    {
        if (Text.Length == 0 || Owner is null) return;
        if (isBestWidth) TextUtility.BestFitWidth(this);
        if (isBestHeight) TextUtility.BestFitHeight(this);
        if (isBestSize) TextUtility.BestFitSize(this, maxHeight, maxWidth, isChangeHeightFirst);
    }
}

/// <summary>Gives the text beside it its words.</summary>
public sealed class TextLanguage : Component
{
    [Setting] public int TextId;
    private Label? _text;
    private string _defaultString = "";

    public void SetTextId(int id)
    {
        TextId = id;
        if (_text is not null) _text.Text = QelLanguage.GetTextWithId(TextId, _defaultString);
    }

    protected override void OnAwake()
    {
        _text = Owner.Get<Label>();
        _defaultString = _text?.Text ?? "";
    }

    protected override void OnFirstFrame() => SetTextId(TextId);
}
