namespace QuietPieces.Game.Boot;

/// <summary>A second channel for events. There is none.</summary>
public static class SecondAnalyticsInitializer
{
    public static bool SecondAnalyticsAvailable => false;

    public static string GetAppInstanceID() => "";
}
