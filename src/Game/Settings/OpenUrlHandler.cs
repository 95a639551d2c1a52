namespace QuietPieces.Game.Settings;

/// <summary>A wish to go somewhere in the game.</summary>
public sealed record JumpInfo(string path, Action? finishCallback);

/// <summary>Turns a link of the system into a wish. The game is registered for none yet; the event is there for those who listen.</summary>
public static class OpenUrlHandler
{
    public const string EventKeyJump = "EVENT_OpenUrlJump";
}
