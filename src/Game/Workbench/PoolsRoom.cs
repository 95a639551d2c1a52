using System.Globalization;

namespace QuietPieces.Game.Workbench;

/// <summary>Cards come out of a pool faster than it has them, run around, and go back. Each says how often it was taken.</summary>
public sealed class PoolsRoom : Room
{
    public override void Build(SceneObject page)
    {
        var course = page.Child("Course").Size(1000, 1400).At(Anchor.Center).With<TesterRecyclableManager>(static m => m.Obj = Card());
        course.Part<TesterRecyclableManager>().Told = Line(page, "").Part<Label>();
    }

    private static SceneObject Line(SceneObject page, string text) =>
        page.Child("Line").Wide(Tokens.PageMargin, 60).Text(text, Tokens.BodyText, Tokens.Soft).Fitted();

    private static SceneObject Card()
    {
        var card = new SceneObject("Card").Size(84, 84).Shape(Tokens.Teal, 22);
        card.Child("Text").Stretch().Text("", Tokens.RowText, Color.White, 900);
        return card;
    }
}

/// <summary>Keeps the pool busy by the number of frames.</summary>
public sealed class TesterRecyclableManager : Component
{
    private const string Pool = "test";
    private const int Limit = 10, Warmed = 15, From = 200, To = 500, Every = 3, End = 680;
    [Setting] public SceneObject Obj = null!;
    private int i, j, _spawned;

    /// <summary>Says what is going on.</summary>
    public Label? Told { get; set; }

    protected override void OnFirstFrame() => RecyclableManager.Instance.InitObjectPool(Pool, Obj, typeof(TesterRecyclableMono), Limit);

    protected override void OnFrame()
    {
        if (i > End) return;
        if (i++ == 0) RecyclableManager.Instance.WarmObjectPool(Pool, Warmed);
        if (i is >= From and <= To && ++j == Every)
        {
            j = 0;
            Spawn();
        }

        if (i == End) RecyclableManager.Instance.DestroyPoolByName(Pool);
        if (Told is not null) Told.Text = Describe();
    }

    /// <summary>A pool that was left early goes, too.</summary>
    protected override void OnDestroy() => RecyclableManager.Instance.DestroyPoolByName(Pool);

    private string Describe() => i switch
    {
        < From => "The pool is warm",
        < End => string.Create(CultureInfo.InvariantCulture, $"Taken {_spawned} times, from a pool of {Limit}"),
        _ => string.Create(CultureInfo.InvariantCulture, $"Taken {_spawned} times. The pool is gone"),
    };

    private void Spawn()
    {
        if (RecyclableManager.Instance.GetObject(Pool, Owner) is not { } card) return;
        _spawned++;
        card.Active = true;
        new Sequence().Append(card.Transform.LocalMoveYTo(-500, 0.5f)).Append(card.Transform.LocalMoveXTo(250, 0.25f)).Append(card.Transform.LocalMoveYTo(500, 0.5f))
            .BindTo(card).OnComplete(() => RecyclableManager.Instance.RecycleObject(Pool, card));
    }
}

/// <summary>Counts how often it was taken.</summary>
public sealed class TesterRecyclableMono : RecyclableMono
{
    private static readonly Vector2 Start = new(-250, 500);
    private Label _text = null!;
    private int _fetchCount;

    public override void OnRecyclableCreate()
    {
        (Transform.LocalPosition, _text) = (Start, this.Part<Label>("Text"));
        _text.Text = "0";
    }

    public override void OnRecyclableFetched()
    {
        _text.Text = (++_fetchCount).ToString(CultureInfo.InvariantCulture);
        Transform.LocalPosition = Start;
    }
}
