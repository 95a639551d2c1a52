namespace QuietPieces.Engine;

/// <summary>A part of a texture, with a pivot and a border that doesn't stretch.</summary>
public sealed class Sprite : EngineObject
{
    public Sprite(Texture texture, Rect? rect = null)
    {
        Texture = texture;
        Rect = rect ?? new Rect(0, 0, texture.Width, texture.Height);
        Name = texture.Name;
    }

    public Texture Texture { get; }

    /// <summary>In pixels, from the lower left corner of the texture.</summary>
    public Rect Rect { get; }

    public Vector2 Pivot { get; init; } = new(0.5f);

    public Edges Border { get; init; }

    /// <summary>As fractions of the texture, from its lower left corner.</summary>
    public Rect PartOfTexture => Uv;

    internal Rect Uv => new(Rect.X / Texture.Width, Rect.Y / Texture.Height, Rect.Width / Texture.Width, Rect.Height / Texture.Height);

    /// <summary>A frame: within its border there is nothing to draw.</summary>
    internal bool IsHollow => Texture.IsClear(new RectInt(
        (int)(Rect.X + Border.Left), (int)(Rect.Y + Border.Bottom), (int)(Rect.Width - Border.Left - Border.Right), (int)(Rect.Height - Border.Bottom - Border.Top)));

    internal Rect PixelsFromTop => new(Rect.X, Texture.Height - Rect.Top, Rect.Width, Rect.Height);
}

public sealed class SpriteAtlas : EngineObject
{
    private readonly Dictionary<string, Sprite> _byName = [];

    internal SpriteAtlas(IReadOnlyList<Sprite> sprites)
    {
        All = sprites;
        foreach (var sprite in sprites) _byName.TryAdd(sprite.Name, sprite);
    }

    public IReadOnlyList<Sprite> All { get; }

    public Sprite? Get(string name) => _byName.GetValueOrDefault(name);
}
