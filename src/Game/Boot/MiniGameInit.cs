namespace QuietPieces.Game.Boot;

/// <summary>Connects the story with the game. There is no story yet.</summary>
public static class MiniGameInit
{
    public static void Init() { }
}
