namespace QuietPieces.Engine;

/// <summary>Draws into a texture, with or without a window.</summary>
public static class Offscreen
{
    public static Texture Draw(Texture source, Material? material, int width, int height) => throw new NotImplementedException();

    public static Texture Draw(SceneObject root, int width, int height) => throw new NotImplementedException();

    /// <summary>What the canvas shows now.</summary>
    public static Texture Window() => throw new NotImplementedException();
}
