namespace QuietPieces.Game.Tests;

internal static class TimeZones
{
    /// <summary>The computer travels.</summary>
    public static void Set(string? name)
    {
        Environment.SetEnvironmentVariable("TZ", name);
        TimeZoneInfo.ClearCachedData();
    }
}
