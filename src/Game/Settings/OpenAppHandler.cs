namespace QuietPieces.Game.Settings;

/// <summary>Knows how the player came here: by the icon, until links and notifications exist.</summary>
public static class OpenAppHandler
{
    public static void Initialize() { }

    public static string GetEnterAppSource() => "normal_enter_app";
}
