namespace QuietPieces.Game.Workbench;

/// <summary>Frames a second, for developers. It shows nothing; --measure tells more.</summary>
public sealed class FpsText : Component;
