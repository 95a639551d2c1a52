namespace QuietPieces.Engine;

/// <summary>X and Y are the anchored position.</summary>
public enum ClipProperty
{
    X,
    Y,
    Width,
    Height,
    AnchorMinX,
    AnchorMinY,
    AnchorMaxX,
    AnchorMaxY,
    PivotX,
    PivotY,
    LocalX,
    LocalY,
    ScaleX,
    ScaleY,
    Rotation,
    Red,
    Green,
    Blue,
    Alpha,
    GroupAlpha,
    Active,
    Enabled,
}

/// <summary>Curves for properties of objects below a root, and named handlers that are called on the way.</summary>
public sealed class Clip : EngineObject
{
    private readonly List<ClipTrack> _tracks = [];
    private readonly List<(float Time, string Handler)> _calls = [];
    private float _length;

    /// <summary>Up to its last key or call, if nothing longer was given.</summary>
    public float Length
    {
        get => _length;
        init => _length = value;
    }

    internal IReadOnlyList<ClipTrack> Tracks => _tracks;

    internal IReadOnlyList<(float Time, string Handler)> Calls => _calls;

    /// <summary>An empty path is the root itself.</summary>
    public Clip Add(string path, ClipProperty property, Curve curve)
    {
        _tracks.Add(new ClipTrack(path, property, curve));
        _length = MathF.Max(_length, curve.Length);
        return this;
    }

    public Clip At(float time, string handler)
    {
        int place = _calls.Count;
        while (place > 0 && _calls[place - 1].Time > time) place--;
        _calls.Insert(place, (time, handler));
        _length = MathF.Max(_length, time);
        return this;
    }
}

internal readonly record struct ClipTrack(string Path, ClipProperty Property, Curve Curve)
{
    public static void Apply(SceneObject o, ClipProperty property, float v)
    {
        var r = o.Transform;
        switch (property)
        {
            case ClipProperty.X: r.AnchoredPosition = r.AnchoredPosition with { X = v }; break;
            case ClipProperty.Y: r.AnchoredPosition = r.AnchoredPosition with { Y = v }; break;
            case ClipProperty.Width: r.SizeDelta = r.SizeDelta with { X = v }; break;
            case ClipProperty.Height: r.SizeDelta = r.SizeDelta with { Y = v }; break;
            case ClipProperty.AnchorMinX: r.AnchorMin = r.AnchorMin with { X = v }; break;
            case ClipProperty.AnchorMinY: r.AnchorMin = r.AnchorMin with { Y = v }; break;
            case ClipProperty.AnchorMaxX: r.AnchorMax = r.AnchorMax with { X = v }; break;
            case ClipProperty.AnchorMaxY: r.AnchorMax = r.AnchorMax with { Y = v }; break;
            case ClipProperty.PivotX: r.Pivot = r.Pivot with { X = v }; break;
            case ClipProperty.PivotY: r.Pivot = r.Pivot with { Y = v }; break;
            case ClipProperty.LocalX: r.LocalPosition = r.LocalPosition with { X = v }; break;
            case ClipProperty.LocalY: r.LocalPosition = r.LocalPosition with { Y = v }; break;
            case ClipProperty.ScaleX: r.LocalScale = r.LocalScale with { X = v }; break;
            case ClipProperty.ScaleY: r.LocalScale = r.LocalScale with { Y = v }; break;
            case ClipProperty.Rotation: r.LocalRotation = v; break;
            case ClipProperty.GroupAlpha when o.Parts.Group is { } group: group.Alpha = v; break;
            case ClipProperty.Active: o.Active = v > 0.5f; break;
            case ClipProperty.Enabled when o.Parts.Graphic is { } shown: shown.Enabled = v > 0.5f; break;
            case ClipProperty.Red when o.Parts.Graphic is { } g: g.Color = g.Color with { R = v }; break;
            case ClipProperty.Green when o.Parts.Graphic is { } g: g.Color = g.Color with { G = v }; break;
            case ClipProperty.Blue when o.Parts.Graphic is { } g: g.Color = g.Color with { B = v }; break;
            case ClipProperty.Alpha when o.Parts.Graphic is { } g: g.Color = g.Color with { A = v }; break;
        }
    }
}
