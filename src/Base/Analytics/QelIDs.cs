namespace QuietPieces.Base.Analytics;

/// <summary>Numbers that tell computers apart. The install's own is the only one, and no other is asked for.</summary>
public static class QelIDs
{
    private const string NotGot = "NOT_GOT";

    public static string GetCUID() => QelFAppInfo.GetUUid();

    public static string GetCUIDType() => "UUID";

    public static string GetCUIDCode() => "NOT_ERR";

    public static string GetGAID() => QelFAppInfo.GetGaid();

    public static string GetGAIDCode() => NotGot;

    public static string GetIDFA() => "";

    public static string GetIDFV() => "";
}
