namespace QuietPieces.Story;

/// <summary>How far a part is from where it was drawn.</summary>
public readonly record struct PuppetStance(float Turn, Vector2 Shift, Vector2 Scale)
{
    public static readonly PuppetStance None = new(0, Vector2.Zero, Vector2.One);

    public static PuppetStance Of(PuppetKey key) => new(key.Turn, new(key.X, key.Y), new(key.ScaleX, key.ScaleY));

    public static PuppetStance Between(PuppetStance a, PuppetStance b, float share) =>
        new(float.Lerp(a.Turn, b.Turn, share), Vector2.Lerp(a.Shift, b.Shift, share), Vector2.Lerp(a.Scale, b.Scale, share));

    public Matrix3x2 Around(Vector2 pivot) =>
        Matrix3x2.CreateScale(Scale, pivot) * Matrix3x2.CreateRotation(Turn * MathF.PI / 180, pivot)
        * Matrix3x2.CreateTranslation(Shift);
}
