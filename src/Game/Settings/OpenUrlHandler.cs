namespace QuietPieces.Game.Settings;

/// <summary>A wish to go somewhere in the game.</summary>
public sealed record JumpInfo(string path, Action? finishCallback);

/// <summary>Turns a link into a wish. Nothing hands over links yet; the event is there for those who listen.</summary>
public static class OpenUrlHandler
{
    public const string EventKeyJump = "EVENT_OpenUrlJump";
}
