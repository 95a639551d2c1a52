using System.Globalization;

namespace QuietPieces.Game.Props;

/// <summary>New hints on their way into a bulb: one after the other, and the bulb answers each that lands.</summary>
internal sealed class HintFlight
{
    private const string Arrived = "Get_PropHighLight";

    public required SceneObject Button { get; init; }

    public required RectTransform Bulb { get; init; }

    /// <summary>Where the sparks of an arrival burst.</summary>
    public required RectTransform Sparks { get; init; }

    public required AsyncAbortController Abort { get; init; }

    public bool ShowsSparks { get; init; }

    /// <summary>Each takes a turn of its own first, and sounds when it lands. Else it rises where it starts, and flies straight home.</summary>
    public bool TakesTurns { get; init; }

    /// <summary>What a slot of a motion holds, if anything.</summary>
    public static T? Part<T>(MotionReturnModel model, int slot) where T : class => model.Objects?.ElementAtOrDefault(slot)?.GetResource<T>();

    /// <summary>A place of the page, in the button's own units.</summary>
    public Vector2 FromPage(Vector2 place) => Vector2.Transform(place, Button.Transform.WorldToLocal);

    /// <summary>Without its motions nothing flies, but all lands, and it ends.</summary>
    public void Start(int count, Vector2 start, Vector2 final, Action landed, Action? ended) =>
        MotionManager.Instance.MotionOccur("zun_get_tools_show", Abort, flight => MotionManager.Instance.MotionOccur("zun_get_tools_manual_feedback", Abort, landing =>
        {
            if (Part<Clip>(landing, 0) is { } clip) Bulb.Owner.With<ClipPlayer>(player => player.Add(clip, Arrived));
            for (int i = 0; i < count; i++)
            {
                Fly(flight, new PropGettingNewAnimModel(i, count, start, final), () =>
                {
                    landed();
                    Land(landing);
                });
            }

            float length = Part<Clip>(flight, 1)?.Length ?? 0;
            After(MathF.Max(0, length * 1.1f + PropGettingNewAnimModel.LongestDelay(count)), () => ended?.Invoke());
        }));

    /// <summary>A label that says how many come.</summary>
    public void ShowCount(int count, Vector2 place) => MotionManager.Instance.MotionOccur("zun_get_tools_number_show", Abort, model =>
    {
        if (Part<Clip>(model, 1) is not { } clip || CanvasController.InstantiateGameObject(Part<SceneObject>(model, 0), Button) is not { } label) return;
        label.Transform.LocalPosition = place;
        label.Part<Label>("Text").Text = "+" + count.ToString(CultureInfo.InvariantCulture);
        Play(label, clip, "Get_Count", "GetCountFinished", label.Destroy);
    });

    private void Fly(MotionReturnModel motion, PropGettingNewAnimModel way, Action landed)
    {
        if (CanvasController.InstantiateGameObject(Part<SceneObject>(motion, 0), Button) is not { } hint)
        {
            landed();
            return;
        }

        // Home lies behind the bulb.
        hint.SiblingIndex = Bulb.Owner.SiblingIndex;
        hint.Transform.LocalPosition = way.StartPoint;
        if (TakesTurns) Turn(hint, motion, way, landed);
        else Rise(hint, way, landed);
    }

    private void Turn(SceneObject hint, MotionReturnModel motion, PropGettingNewAnimModel way, Action landed)
    {
        var (rect, clip, sound) = (hint.Transform, Part<Clip>(motion, 1), Part<AudioClip>(motion, 2));
        hint.Active = false;
        After(way.AnimDelay, () =>
        {
            hint.Active = true;
            if (clip is not null) Play(hint, clip, "Get_PropNew", "GetPropNewFinished", null);
            new Sequence()
                .Append(rect.MoveTo(way.TurnPoint, 0.367f).Ease(Ease.OutQuart))
                .Interval(0.333f)
                .Append(rect.PathTo(way.PathHome(way.TurnPoint), 0.783f).Ease(Ease.InOutCubic))
                .CallAt(1.4f, landed)
                .OnComplete(() =>
                {
                    AudioManager.Instance.PlaySound(sound);
                    hint.Destroy();
                })
                .BindTo(hint);
        });
    }

    /// <summary>Also below another page: a button that waits for the end would take no click any more.</summary>
    private void After(float seconds, Action action) => Later.After(seconds, () =>
    {
        if (Button.Alive()) action();
    });

    private static void Rise(SceneObject hint, PropGettingNewAnimModel way, Action landed)
    {
        hint.With(out CanvasGroup group, static g => g.Alpha = 0);
        new Sequence().Append(group.FadeTo(1, way.AnimDelay).Ease(Ease.Linear))
            .Append(hint.Transform.PathTo(way.PathHome(way.StartPoint), 0.783f).Ease(Ease.InOutCubic))
            .CallAt(way.AnimDelay + 0.7f, landed)
            .OnComplete(hint.Destroy)
            .BindTo(hint);
    }

    private void Land(MotionReturnModel motion)
    {
        if (ShowsSparks) CanvasController.InstantiateGameObject(Part<SceneObject>(motion, 1), Sparks.Owner)?.Get<Particles>()?.Play();
        Bulb.Owner.Get<ClipPlayer>()?.Play(Arrived);
    }

    private static void Play(SceneObject o, Clip clip, string name, string end, Action? ended) => o.With<ClipPlayer>(player =>
    {
        player.Add(clip, name);
        player.On(end, ended ?? (static () => { }));
        player.Play(name);
    });
}
