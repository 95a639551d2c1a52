/*
 * Writes a circle's center, radius and direction into the material of the target graphics. The
 * first frame remembers the starting values, collects the graphics and gives them one shared
 * material. After that each frame applies the fields again, so changing a field is enough to move
 * the hole.
 */
namespace QuietPieces.Story.Spare;

/// <summary>A round hole in any set of graphics, wherever its fields say.</summary>
public sealed class CircleMask : Component
{
    private const float LargestRadius = 1500;

    [Setting] public Vector4 center;
    [Setting] public float radius;

    /// <summary>Shows what lies in the circle, and hides the rest.</summary>
    [Setting] public bool inverse;
    [Setting] public SceneObject[] target = [];
    [Setting] private Material? material;
    private readonly List<Graphic> _graphics = [];
    private (Vector4 Center, float Radius, bool Inverse) _atStart;

    public Material Material
    {
        get => material ??= new Material("Hole");
        set => material = value;
    }

    public void SetGraphics()
    {
        // An empty target keeps the graphics collected before.
        if (target.Length == 0) return;
        _graphics.Clear();
        foreach (var one in target)
        {
            if (one.Get<Graphic>() is { } graphic) _graphics.Add(graphic);
        }
    }

    public void SetCenter(Vector4 value)
    {
        foreach (var graphic in _graphics)
        {
            // Compares squared lengths, so a move shorter than 0.00001 isn't written.
            if ((graphic.Material!.GetVector("_Center") - value).LengthSquared() >= 1e-10f) graphic.Material.Set("_Center", value);
        }
    }

    public void SetSlider(float value)
    {
        // Whole units only: 12.7 becomes 12, -3 becomes 0 and 2000 becomes 1500.
        int whole = (int)Math.Clamp(MathF.Floor(value), 0, LargestRadius);
        foreach (var graphic in _graphics) graphic.Material!.Set("_Slider", whole);
    }

    public void SetInverse(bool value)
    {
        foreach (var graphic in _graphics) graphic.Material!.Set("_Inverse", value ? 1 : -1);
    }

    /// <summary>Back to what it began with.</summary>
    public void ResetMaterial()
    {
        // Has to come before the list is cleared, as the setters go through it. With the list
        // empty, later frames change nothing until SetGraphics fills it again.
        Apply(_atStart.Center, _atStart.Radius, _atStart.Inverse);
        _graphics.Clear();
    }

    protected override void OnFirstFrame()
    {
        _atStart = (center, radius, inverse);
        SetGraphics();
        // The setters write through each graphic's own Material, so it must be in place before
        // Apply.
        foreach (var graphic in _graphics) graphic.Material = Material;
        Apply(center, radius, inverse);
    }

    protected override void OnFrame() => Apply(center, radius, inverse);

    protected override void OnDestroy() => ResetMaterial();

    private void Apply(Vector4 at, float size, bool isInverse)
    {
        SetCenter(at);
        SetSlider(size);
        SetInverse(isInverse);
    }
}
