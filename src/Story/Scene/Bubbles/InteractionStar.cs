namespace QuietPieces.Story;

/// <summary>One golden piece on its way from the counter to a bubble. It flies once.</summary>
public sealed class InteractionStar : Component
{
    private const float Distance = 180;
    private const float PeakScale = 1.2f;
    private const float SmallScale = 0.7f;
    private const float OwnSortingAt = 0.15f;
    private const float ShrinksAt = 0.7f;
    private const int AboveThePage = 12;
    private const float FromEdge = 60;

    [Setting] public Image image = null!;
    [Setting] public AudioClip? m_FlyStartAudio;
    [Setting] public AudioClip? m_FlyEndAudio;
    [Setting] public int m_VecPointNum = 36;
    [Setting] public float m_SlopePeak = 0.8f;
    [Setting] public float m_flyTime = 1;

    /// <summary>A way of this length takes exactly the fly time; longer ones hardly longer.</summary>
    [Setting] public float m_factor = 0.0275f;
    private Action? _arrived;
    private RectTransform _dest = null!;
    private Sequence? _flight;

    public void Init(Action callback, RectTransform dest)
    {
        (_arrived, _dest) = (callback, dest);
        if (StarView.Current() is not { } counter) return;
        Owner.SetParent(counter.icon.Owner);
        (Transform.LocalPosition, Transform.LocalScale, Owner.SiblingIndex) = (Vector2.Zero, Vector2.One, 0);
    }

    public void Fly(int count)
    {
        StarDataControl.UpdateViewStarCount(-count);
        if (m_FlyStartAudio is { } start) MainStoryRepository.CoreProvider.PlaySound(start, false, 1);
        Owner.Active = true;
        var scale = Transform.LocalScale;
        Transform.LocalScale = scale * PeakScale;
        var points = Path(Transform.Position, _dest.Position);
        _flight = new Sequence().Append(Tween.To(static () => 0, t => Transform.Position = FlightPath.At(points, t), 1, m_flyTime)
            .Ease(Ease.InOutSine))
            .Insert(0, Transform.RotateTo(720, m_flyTime).Ease(Ease.Linear))
            .CallAt(OwnSortingAt * m_flyTime, RiseAbovePage)
            .Insert(ShrinksAt * m_flyTime, Transform.ScaleTo(scale * SmallScale, (1 - ShrinksAt) * m_flyTime).Ease(Ease.InOutSine));
        _flight.OnComplete(Arrive).BindTo(Owner);
    }

    /// <summary>In world units. Works out the time of the flight, too.</summary>
    internal Vector2[] Path(Vector2 from, Vector2 to)
    {
        float distance = (to - from).Length() / Distance, ratio = distance / m_factor;
        if (distance < m_factor) (m_SlopePeak, m_flyTime) = (m_SlopePeak * MathF.Sqrt(ratio), m_flyTime * ratio);
        else (m_SlopePeak, m_flyTime) = (m_SlopePeak * ratio, m_flyTime * (2 * MathF.Atan(20 * (ratio - 1)) / MathF.PI / 5 + 1));
        var (middle, way) = ((from + to) / 2, to - from);
        var control = middle;
        // On a level or upright line there is no such slope, and near one the curve would leave the window.
        if (way.X != 0 && way.Y != 0)
        {
            float k = -way.Y / way.X, rise = -(distance + m_SlopePeak) / k;
            var aside = new Vector2(k * rise, rise);
            float most = way.Length() / 2;
            control += aside.Length() > most ? aside * (most / aside.Length()) : aside;
            // No point of the curve lies farther out than those that it is made of.
            var window = Screen.Window.Grow(-FromEdge);
            control = Vector2.Clamp(control, Screen.ToWorld(window.Min), Screen.ToWorld(window.Max));
        }

        return MathUtils.GetBeizerList(from, control, to, m_VecPointNum);
    }

    protected override void OnDestroy() => _flight?.Kill();

    private void Arrive()
    {
        if (m_FlyEndAudio is { } end) MainStoryRepository.CoreProvider.PlaySound(end, false, 1);
        _arrived?.Invoke();
        image.FadeTo(0, 0.2f).OnComplete(Owner.Destroy);
    }

    /// <summary>It leaves the counter's corner and passes over everything else.</summary>
    private void RiseAbovePage()
    {
        var (layer, order) = CanvasController.FindCanvasLayer(Owner);
        Owner.With<Canvas>(c => (c.OverrideSorting, c.Layer, c.Order) = (true, layer, Math.Max(0, order) + AboveThePage));
    }
}

/// <summary>A smooth way through given points, as fast everywhere.</summary>
internal static class FlightPath
{
    public static Vector2 At(Vector2[] points, float share)
    {
        float length = 0;
        for (int i = 1; i < points.Length; i++) length += Vector2.Distance(points[i - 1], points[i]);
        float left = length * Math.Clamp(share, 0, 1);
        for (int i = 1; i < points.Length; i++)
        {
            float part = Vector2.Distance(points[i - 1], points[i]);
            if (left <= part && part > 0) return Between(points, i, left / part);
            left -= part;
        }

        return points[^1];
    }

    private static Vector2 Between(Vector2[] points, int i, float t)
    {
        Vector2 p0 = points[Math.Max(0, i - 2)], p1 = points[i - 1], p2 = points[i], p3 = points[Math.Min(points.Length - 1, i + 1)];
        return 0.5f * (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * t * t + (3 * p1 - p0 - 3 * p2 + p3) * t * t * t);
    }
}
