namespace QuietPieces.Story;

/// <summary>Shows a repaired thing large, in rays of light, and sends it to its place.</summary>
public sealed class RepairAnim : Component
{
    private const float FadeSeconds = 0.3f;

    /// <summary>The largest scale that any of the shows gives it, and how much of the canvas it may fill then.</summary>
    private const float Largest = 1.5f;
    private const float MostOfCanvas = 0.92f;

    /// <summary>The one that it has while it stands there.</summary>
    private const float Large = 1.4f;

    [Setting] public RectTransform repairObjectRect = null!;
    [Setting] public RawImage repairObjectImg = null!;
    [Setting] public RectTransform backLightRect = null!;
    [Setting] public Image backLightImage = null!;
    [Setting] public RectTransform centerLightRect = null!;
    [Setting] public Image centerLightImage = null!;
    [Setting] public RectTransform ring = null!;
    [Setting] public Image ringImage = null!;
    [Setting] public Particles appearParticleSystem = null!;
    [Setting] public Particles endParticleSystem = null!;
    [Setting] public CanvasGroup canvasGroup = null!;
    [Setting] public BuildShowAni buildShowAni = null!;
    private Sequence? _sequence;
    private RectTransform _target = null!;
    private Vector2 _endScreenPos, _endPos, _lastSize;

    public void SetUI(int itemId, Vector2 endScreenPos, Vector2 endSize, RectTransform targetRect)
    {
        (_endScreenPos, _lastSize, _target) = (endScreenPos, endSize, targetRect);
        Screen.ToLocal(Transform, endScreenPos, out _endPos);
        SetUIStartUI(itemId);
    }

    public void SetUIStartUI(int itemId)
    {
        var item = DataManager.Instance.Resource!.ItemAfter(itemId);
        endParticleSystem.Transform.LocalPosition = _endPos;
        var size = item.Meta?.GetSize() ?? Vector2.Zero;
        // Wide things would be cut at the window's sides.
        float fits = MathF.Min(1, MathF.Min(_Global.CanvasWidth / MathF.Max(1, size.X),
            _Global.CanvasHeight / MathF.Max(1, size.Y)) * MostOfCanvas / Largest);
        repairObjectRect.SizeDelta = size * fits;
        (repairObjectImg.Texture, repairObjectImg.Color) = (item.Texture2D, Color.White);
        foreach (var light in (ReadOnlySpan<Image>)[backLightImage, centerLightImage, ringImage]) light.SetAlpha(1);
        foreach (var rect in (ReadOnlySpan<RectTransform>)[backLightRect, centerLightRect, ring,
            repairObjectRect]) rect.LocalScale = Vector2.Zero;
        repairObjectRect.LocalPosition = Centred(repairObjectImg, Large);
    }

    /// <summary>The place of a picture of this scale whose thing itself stands in the middle.</summary>
    public static Vector2 Centred(RawImage picture, float scale) =>
        (new Vector2(0.5f) - MiddleOf(picture.Texture)) * picture.Transform.SizeDelta * scale;

    public RawImage GetItemGoods() => repairObjectImg;

    /// <summary>Large, then smaller onto its place.</summary>
    public void ShowFinishAnim(Action? onFadeComplete, Action? onComplete, Action? onMoveComplete)
    {
        FadeIn(() =>
        {
            Begin();
            onFadeComplete?.Invoke();
            AddLights(0);
            AddArrival(onMoveComplete);
            _sequence!.OnComplete(() => onComplete?.Invoke());
        });
    }

    /// <summary>Large, then into a cloud of dust, out of which it comes as part of the scene.</summary>
    public void PlayBuildShowAni(IReadOnlyList<SceneObject> before, IReadOnlyList<SceneObject> after, Action? onFadeComplete,
        Action callBack)
    {
        repairObjectImg.Color = Color.White.WithAlpha(0);
        FadeIn(() =>
        {
            Begin();
            onFadeComplete?.Invoke();
            AddLights(0.15f);
            repairObjectRect.LocalScale = Vector2.One;
            _sequence!.Insert(0.217f, repairObjectRect.ScaleTo(1.3f, 0.217f).Ease(Ease.OutQuart))
                .Insert(0.217f, repairObjectImg.FadeTo(1, 0.133f).Ease(Ease.Linear))
                .Insert(0.617f, repairObjectRect.ScaleTo(0.24f, 0.6f).Ease(Ease.InBack))
                .Insert(0.817f, repairObjectRect.LocalMoveTo(_endPos, 0.4f).Ease(Ease.Linear))
                .CallAt(1.05f, () => buildShowAni.PlayBuildShowAni(_endPos, before, after, callBack))
                .CallAt(1.217f, PutAway);
        });
    }

    /// <summary>The thing is large already; from there into the cloud.</summary>
    public void PlayBuildShowFullScreenAni(IReadOnlyList<SceneObject> before, IReadOnlyList<SceneObject> after, Action callBack)
    {
        Owner.Active = true;
        Tween.Kill(canvasGroup);
        canvasGroup.Alpha = 1;
        Begin();
        _sequence!.Insert(0, repairObjectRect.ScaleTo(0.14f, 0.383f).Ease(Ease.InBack))
            .Insert(0, repairObjectRect.LocalMoveTo(_endPos, 0.383f).Ease(Ease.InQuad))
            .CallAt(0.267f, () => buildShowAni.PlayBuildShowAni(_endPos, before, after, callBack))
            .CallAt(0.4f, PutAway);
    }

    protected override void OnDestroy() => _sequence?.Kill();

    private void FadeIn(Action then)
    {
        Owner.Active = true;
        Tween.Kill(canvasGroup);
        canvasGroup.FadeTo(1, FadeSeconds).OnComplete(then);
    }

    private void Begin()
    {
        _sequence?.Kill();
        _sequence = new Sequence();
        _sequence.BindTo(Owner);
    }

    private void AddLights(float at)
    {
        static Tween Turn(RectTransform r, float degrees) => r.RotateTo(r.LocalRotation + degrees, 0.933f);

        _sequence!.Insert(at, centerLightImage.FadeTo(1, 0.1f).Ease(Ease.Linear))
            .Insert(at, centerLightRect.ScaleTo(1.5f, 0.317f).Ease(Ease.OutCubic))
            .Insert(at, Turn(centerLightRect, -120).Ease(Ease.Linear)).Insert(at + 0.167f, centerLightImage.FadeTo(0, 0.267f)
            .Ease(Ease.Linear));
        _sequence.Insert(at, backLightImage.FadeTo(0, 0.183f).Ease(Ease.Linear))
            .Insert(at, backLightRect.ScaleTo(1.5f, 0.317f).Ease(Ease.OutCubic)).Insert(at, Turn(backLightRect, -35));
        _sequence.Insert(at, ring.ScaleTo(2.05f, 0.933f).Ease(Ease.OutCubic)).Insert(at, Turn(ring, -120).Ease(Ease.Linear))
            .Insert(at + 0.667f, ringImage.FadeTo(0, 0.267f).Ease(Ease.Linear));
    }

    private void AddArrival(Action? onMoveComplete)
    {
        const float leaves = 0.933f, arrives = 1.35f;
        Play(appearParticleSystem);
        var (pivot, place) = (_target.Pivot, _target.LocalPosition);
        _sequence!.Insert(0, repairObjectRect.ScaleTo(Largest, 0.317f).Ease(Ease.OutCubic))
            .Insert(0.317f, repairObjectRect.ScaleTo(Large, 0.133f).Ease(Ease.InQuad))
            .Insert(leaves, repairObjectRect.ScaleTo(1, 0.417f).Ease(Ease.OutSine))
            .Insert(leaves, repairObjectRect.LocalMoveTo(_endPos, 0.417f).Ease(Ease.InQuad))
            .Insert(leaves, repairObjectRect.SizeTo(_lastSize, 0.417f).Ease(Ease.InQuad))
            .CallAt(arrives, () =>
            {
                (pivot, place) = (_target.Pivot, _target.LocalPosition);
                _target.Pivot = new Vector2(0.5f);
                _target.Position = Screen.ToWorld(_endScreenPos);
                onMoveComplete?.Invoke();
                Play(endParticleSystem);
                repairObjectImg.SetAlpha(0);
                repairObjectRect.LocalPosition = Vector2.Zero;
            })
            .Insert(arrives, _target.ScaleTo(1.1f, 0.183f).Ease(Ease.OutSine))
            .Insert(arrives + 0.183f, _target.ScaleTo(1, 0.083f).Ease(Ease.OutSine))
            .CallAt(arrives + 0.966f, () =>
            {
                (_target.Pivot, _target.LocalPosition) = (pivot, place);
                canvasGroup.Alpha = 0;
                Owner.Active = false;
            });
    }

    private void PutAway()
    {
        repairObjectImg.SetAlpha(0);
        (repairObjectRect.LocalScale, repairObjectRect.LocalPosition) = (Vector2.One, Vector2.Zero);
    }

    /// <summary>Where the thing itself is in its picture, as fractions: shadows and a bit of ground reach far to one side.</summary>
    private static Vector2 MiddleOf(Texture? picture)
    {
        const int side = 24;
        if (picture is null) return new Vector2(0.5f);
        using var small = picture.Resized(side, side);
        var (sum, weight) = (Vector2.Zero, 1e-3f);
        foreach (var (i, pixel) in small.GetPixels().Index())
        {
            // What can be seen through hardly counts.
            float solid = MathF.Pow(pixel.A / 255f, 3);
            sum += new Vector2(i % side + 0.5f, i / side + 0.5f) / side * solid;
            weight += solid;
        }

        return sum / weight;
    }

    private static void Play(Particles particles)
    {
        particles.Owner.Active = true;
        particles.Play();
    }
}
