using System.Globalization;

namespace QuietPieces.Game.Workbench;

/// <summary>The advert layer at work: where each type stands, what happened last, and what the house provider shall answer next.</summary>
public sealed class AdvertsView : Component
{
    private const float Every = 0.2f;
    private const float Card = 456;

    /// <summary>Free for what the page around it shows.</summary>
    private const float Top = 160;
    private readonly Label[] _states = new Label[3];
    private Label _events = null!;
    private SceneObject _opportunity = null!;
    private int _chosen = (int)InterstitialOpportunity.Complete;
    private double _next;

    private static VantorAdUtil Adverts => VantorAdUtil.Instance;

    private InterstitialOpportunity Chosen => (InterstitialOpportunity)_chosen;

    /// <summary>Fills an empty object of the screen's width.</summary>
    public static void Build(SceneObject page) => page.With<AdvertsView>(static view => view.Fill());

    protected override void OnFrame()
    {
        if (Clock.Real < _next) return;
        _next = Clock.Real + Every;
        foreach (var type in Enum.GetValues<AdType>()) _states[(int)type].Text = Describe(QelAdManager.StateOf(type));
        var notes = QelAdManager.Dispatcher?.Log.Notes ?? [];
        _events.Text = string.Join('\n', notes.Select(static n =>
            string.Create(CultureInfo.InvariantCulture, $"{n.Time:HH:mm:ss.ff}   {n.Type}   {n.What}   {n.Detail}")));
    }

    private static string Describe(AdTypeState? s)
    {
        if (s is null) return "The layer is off";
        string price = s.Price is { } p
            ? string.Create(CultureInfo.InvariantCulture, $"{p.Floor:0.##} · {p.Middle:0.##} · {p.Ceiling:0.##}") : "–";
        string refusal = s.LastRefusal.Length > 0 ? s.LastRefusal.TrimEnd('|').Replace(" Intercept", "").Replace("|", "\n   ") : "–";
        return string.Create(CultureInfo.InvariantCulture, $"""
            finder  {s.Finder} / {s.Strategy}
            unit  {(s.Unit.Length > 0 ? s.Unit : "–")}
            tier  {s.Tier}, base {s.Base}
            price  {price}
            floor  {s.Floor:0.##}
            retries  {s.Retries}
            {(s.Ready ? "ready" : "not ready")}, {s.ShownToday} shown today
            refused  {refusal}
            """);
    }

    private void Fill()
    {
        foreach (var type in Enum.GetValues<AdType>())
        {
            var card = Owner.Box(type.ToString(), Card, 500, Tokens.Card, 40)
                .At(Anchor.TopLeft, Tokens.PageMargin + (int)type * (Card + 24), -Top);
            card.Words(type.ToString(), 40, Tokens.Teal, Anchor.Left).Size(Card - 60, 56).At(Anchor.TopLeft, 30, -20);
            _states[(int)type] = card.Words("", 26, align: Anchor.TopLeft).Size(Card - 50, 410).At(Anchor.TopLeft, 30, -84).Get<Label>()!;
        }

        Row(Top + 520, Tokens.Teal,
            ("Card", static () => Adverts.ShowReward(RewardAdType.Default, static _ => { })), ("Banner", Adverts.ShowBanner),
            ("No banner", Adverts.DestroyBanner),
            ("Interstitial", () => Adverts.ShowInterstitial(Chosen)), ("", Choose));
        _opportunity = Owner.Children[^1];
        Choose();
        Row(Top + 636, Tokens.Soft,
            ("Price 10", static () => HouseScript.OnLoad(new HouseAnswer(HouseAnswerKind.Price, 10))),
            ("No fill", static () => HouseScript.OnLoad(new HouseAnswer(HouseAnswerKind.NoFill))),
            ("Error", static () => HouseScript.OnLoad(new HouseAnswer(HouseAnswerKind.Error, Code: -5001))),
            ("Display fails", static () => HouseScript.OnShow(new HouseAnswer(HouseAnswerKind.DisplayFails, Code: -4205))),
            ("Silence", static () => HouseScript.OnShow(new HouseAnswer(HouseAnswerKind.Silence))));
        var events = Owner.Box("Events", 1416, 980, Tokens.Card, 40).Top(Top + 766);
        _events = events.Words("", 26, align: Anchor.TopLeft).Stretch(Edges.All(32)).Get<Label>()!;
    }

    private void Row(float top, Color color, params (string Name, Action Clicked)[] buttons)
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            Owner.Button(buttons[i].Name, 264, 96, buttons[i].Clicked, color).At(Anchor.TopLeft, Tokens.PageMargin + i * 288, -top);
        }
    }

    /// <summary>The next moment at which an interstitial may come.</summary>
    private void Choose()
    {
        _chosen = (_chosen + 1) % Enum.GetValues<InterstitialOpportunity>().Length;
        _opportunity.Find("Text")!.Get<Label>()!.Text = VantorAdUtil.FormatChanceName(Chosen).Replace('_', ' ');
    }
}
