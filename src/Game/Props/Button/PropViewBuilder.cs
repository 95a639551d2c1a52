namespace QuietPieces.Game.Props;

/// <summary>What the look of a hint button consists of.</summary>
public sealed class SingleStatePropObject : EngineObject
{
    public SceneObject? prefab;
    public Color textColor = Color.White;
    public int fontSize;
}

/// <summary>What a button shows when it is made.</summary>
public sealed record PropViewBuilder
{
    public bool Free { get; init; }

    public int PropCount { get; init; }

    public bool CanShowAdIcon { get; init; }

    public Color TextColor { get; init; }

    public int FontSize { get; init; }

    /// <summary>Sparks at every click.</summary>
    public bool CanShowEffect { get; init; }

    public bool UseThemeColor { get; init; }
}
