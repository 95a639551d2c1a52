namespace QuietPieces.Game.Boot;

/// <summary>A service that fails at the start is reported, and the others start all the same.</summary>
internal static class LaunchGuard
{
    public static void Run(string label, Action step, string level = FatalLevel.Normal)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Start, label, e, null, level);
        }
    }
}
