namespace QuietPieces.Engine;

/// <summary>A blurred shadow behind its image, in the image's shape.</summary>
public sealed class SoftShadow : Component
{
    public void Layer(Vector2 offset, float blur, Color color) => throw new NotImplementedException();
}
