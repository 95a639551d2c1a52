namespace QuietPieces.Base.Analytics;

/// <summary>For developers who want to see what is reported when the game goes wrong.</summary>
public static class OnPurpose
{
    /// <summary>No frame comes for so long.</summary>
    public static void Stall(float seconds) => Thread.Sleep(TimeSpan.FromSeconds(seconds));

    public static void Fail() =>
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Lib, "A failure on purpose", new InvalidOperationException("on purpose"), null, FatalLevel.Unnoticeable);
}
