namespace QuietPieces.Base.Spare;

/// <summary>Sizes and places an icon by the background "Bg" beside it.</summary>
public sealed class IconAutoFit : Component
{
    protected override void OnFirstFrame()
    {
        if (Owner.Parent?.Find("Bg") is not { } background) return;
        Rect parent = Owner.Parent.Transform.Rect, ground = background.Transform.Rect;
        Transform.SizeDelta = new Vector2(ground.Width * 0.51574075f, ground.Height * 0.1859375f);
        Transform.AnchoredPosition = new Vector2(Transform.LocalPosition.X, -(ground.Height * 0.42473957f - MathF.Abs(ground.Height - parent.Height) / 2));
    }
}
