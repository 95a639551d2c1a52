namespace QuietPieces.Game.Gallery;

/// <summary>Leads to the gallery. There is none yet, so it doesn't show.</summary>
public sealed class GoToGallery : Component
{
    [Setting] public string Source = "";

    protected override void OnAwake() => Owner.Active = false;
}
