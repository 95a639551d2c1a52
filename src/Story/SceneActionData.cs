namespace QuietPieces.Story;

/// <summary>What a scene of the story asks a player to do. Nothing makes one yet.</summary>
public sealed class SceneActionData;
