namespace QuietPieces.Engine;

/// <summary>Fades and blocks everything below it.</summary>
public sealed class CanvasGroup : Component
{
    [Setting] private float _alpha = 1;
    [Setting] private bool _takesTouches = true;
    [Setting] private bool _ignoreParents;
    [Setting] private bool _asOne;

    public float Alpha
    {
        get => _alpha;
        set
        {
            bool wasPicture = IsPicture;
            if (Visible.Set(this, ref _alpha, Math.Clamp(value, 0, 1)) && IsPicture != wasPicture && Owner is { } owner) Changes.MarkOrder(owner);
        }
    }

    public bool TakesTouches
    {
        get => _takesTouches;
        set => Visible.SetOrder(this, ref _takesTouches, value);
    }

    public bool IgnoreParents
    {
        get => _ignoreParents;
        set => Visible.SetOrder(this, ref _ignoreParents, value);
    }

    /// <summary>It is being faded as one.</summary>
    internal bool IsPicture => _asOne && _alpha < 1;

    /// <summary>Fades the subtree as one picture instead of each graphic by itself.</summary>
    public bool AsOne
    {
        get => _asOne;
        set => Visible.SetOrder(this, ref _asOne, value);
    }
}
