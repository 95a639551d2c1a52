namespace QuietPieces.Base.Analytics;

/// <summary>Kits of the adverts: a record is sent as it is, and a header names the group.</summary>
public abstract class AdvertKit : DPRecordKitBase
{
    public sealed override string Key => QelAppCnfManager.GetInstance().GE_Secret;

    protected sealed override int BatchCount => 1;

    protected sealed override Dictionary<string, string> RequestHeaderDict => new() { ["group"] = QelAppCnfManager.GetInstance().GE_Group_Name };

    /// <summary>What developers play never stands among what players do.</summary>
    protected static string UrlOf(string usual, string path)
    {
        var settings = QelAppCnfManager.GetInstance();
        if (!settings.Runtime_Debug) return usual;
        string host = settings.GE_Debug_Url.TrimEnd('/');
        return host.Length == 0 ? "" : $"{host}/collector/api/v1/event/{path}";
    }
}

/// <summary>On what adverts are shown.</summary>
public sealed class GEDeviceInfoKit : AdvertKit
{
    public const string KitId = "GEDeviceInfoKit";

    public override string Id => KitId;

    public override string Url => UrlOf(QelAppCnfManager.GetInstance().GE_Device_Url, "device_info");
}

/// <summary>What happens to each advert.</summary>
public sealed class GEAdLogKit : AdvertKit
{
    public const string KitId = "GEAdLogKit";

    public override string Id => KitId;

    public override string Url => UrlOf(QelAppCnfManager.GetInstance().GE_Event_Url, "event_info");
}
