namespace QuietPieces.Story.Spare;

/// <summary>Lets clicks through a guidance mask where its target lies, and nowhere else.</summary>
public sealed class GuidanceEventPenetrate : Component
{
    private RectTransform? mTagrget;

    public void SetTarget(RectTransform? target) => mTagrget = target;

    /// <summary>Whether the mask takes a click at this place.</summary>
    public bool IsRaycastLocationValid(Vector2 screen) => mTagrget == null || !Screen.Contains(mTagrget, screen);
}

/// <summary>The darkness around what a player is to look at.</summary>
public sealed class GuidanceMask : Image
{
    public override bool Accepts(Vector2 screen) =>
        Owner.Get<GuidanceEventPenetrate>()?.IsRaycastLocationValid(screen) ?? base.Accepts(screen);
}
