namespace QuietPieces.Game.Settings;

/// <summary>A topic that can be ticked.</summary>
public sealed class FeedbackItem : Component
{
    public const float Height = 108;
    private const float Inset = 48, TickSize = 40, TickRoom = 58;
    [Setting] private Image _textBg = null!;
    [Setting] private Label _text = null!;
    [Setting] private SceneObject _tick = null!;
    private bool _selected;

    /// <summary>With its tick, when it has one.</summary>
    public float Width => _text.PreferredWidth + 2 * Inset + 4 + (_selected ? TickRoom : 0);

    public void Init(ConfigFeedbackRawMeta meta, Action<bool, ConfigFeedbackRawMeta> selectedChangedAction)
    {
        _text.Text = meta.GetTitle();
        Show();
        MgrInput.Get(Owner).onClick = _ =>
        {
            _selected = !_selected;
            Show();
            selectedChangedAction(_selected, meta);
        };
    }

    internal static void Build(SceneObject o)
    {
        o.Size(400, Height).CardLook(Height / 2).With<PressLook>();
        o.Child("Text").Stretch(new Edges(Inset, 0, Inset, 0)).Text("", Tokens.RowText - 4, weight: 800, align: Anchor.Right);
        o.Child("Tick").Icon("ResArt/Image/Icons/check", TickSize, Color.White).At(Anchor.Left, Inset - 4);
        o.With<FeedbackItem>(i => (i._textBg, i._text, i._tick) = (o.Part<Image>(), o.Part<Label>("Text"), o.Part<SceneObject>("Tick")));
    }

    private void Show()
    {
        (_textBg.Color, _text.Color, _tick.Active) = (_selected ? ThemeUtil.GetControlColor() : Tokens.Card, _selected ? Color.White
            : Tokens.Ink, _selected);
    }
}
