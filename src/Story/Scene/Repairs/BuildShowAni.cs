namespace QuietPieces.Story;

/// <summary>Hammers in a cloud of dust. While it covers the broken thing, the whole one takes its place.</summary>
public sealed class BuildShowAni : Component
{
    public const string BuildShow = "BuildShow";

    /// <summary>The cloud covers a thing of this size.</summary>
    private const float DesignSide = 460;

    [Setting] public RectTransform rect_BuildAni = null!;
    [Setting] public StateAnimator buildShow = null!;
    [Setting] public Particles[] pars_BuildStart = [];
    [Setting] public Particles par_BuildSmoke = null!;
    [Setting] public Particles par_BuildFinish = null!;
    [Setting] public Vector2 aniOffset = new(-100, 278);
    [Setting] public AudioClip? blows;
    private IReadOnlyList<SceneObject> _before = [], _after = [];
    private Action? _callBack;
    private Sequence? _sequence;

    public void PlayBuildShowAni(Vector2 endRectPos, IReadOnlyList<SceneObject> before, IReadOnlyList<SceneObject> after, Action callBack)
    {
        (_before, _after, _callBack) = (before, after, callBack);
        foreach (var start in pars_BuildStart) start.Play();
        rect_BuildAni.LocalPosition = endRectPos + aniOffset;
        float size = after.Count > 0 ? Math.Clamp(after[0].Transform.Rect.Size.Length() / 1.4f / DesignSide, 0.8f, 2) : 1;
        // The hammer comes from the side where there is room.
        rect_BuildAni.LocalScale = new Vector2(endRectPos.X > 0 ? -size : size, size);
        if (blows is { } sound) MainStoryRepository.CoreProvider.PlaySound(sound, false, 1);
        if (!buildShow.Has(BuildShow))
        {
            Ani_BuildShowAniEnd();
            return;
        }

        buildShow.Fire(BuildShow);
        Later.After(0.15f, par_BuildSmoke.Play, Owner);
    }

    /// <summary>The cloud covers everything: now is the moment.</summary>
    public void Ani_BuildShowAniEnd()
    {
        _sequence?.Kill();
        _sequence = new Sequence();
        foreach (var old in _before)
        {
            _sequence.Insert(0, old.Transform.ScaleTo(0.9f * old.Transform.LocalScale.X, 0.177f))
                .Insert(0.083f, Group(old).FadeTo(0, 0.083f));
        }

        foreach (var made in _after)
        {
            var (group, scale) = (Group(made), made.Transform.LocalScale);
            _sequence.CallAt(0.133f, () =>
                {
                    made.Transform.LocalScale = scale * 0.9f;
                    group.Alpha = 0;
                    made.Active = true;
                })
                .Insert(0.133f, made.Transform.ScaleTo(scale, 0.417f).Ease(Ease.OutBack))
                .Insert(0.133f, group.FadeTo(1, 0.133f).Ease(Ease.Linear));
        }

        _sequence.CallAt(0.133f, () =>
        {
            par_BuildFinish.Owner.Active = true;
            par_BuildFinish.Play();
        });
        var done = _callBack;
        _callBack = null;
        _sequence.OnComplete(() => done?.Invoke()).BindTo(Owner);
    }

    /// <summary>The last dust has gone.</summary>
    public void Ani_BuildShowAniOver() => par_BuildSmoke.Stop();

    protected override void OnAwake()
    {
        buildShow.On(nameof(Ani_BuildShowAniEnd), Ani_BuildShowAniEnd);
        buildShow.On(nameof(Ani_BuildShowAniOver), Ani_BuildShowAniOver);
    }

    protected override void OnDestroy() => _sequence?.Kill();

    private static CanvasGroup Group(SceneObject o) => o.Get<CanvasGroup>() ?? o.Add<CanvasGroup>();
}
