namespace QuietPieces.Base.Tables;

/// <summary>Leads everything that the game may ask a server to one on this computer. What the build has an address for stays there.</summary>
public static class OwnServer
{
    /// <summary>Signs and enciphers what is sent there.</summary>
    private const string Key = "quiet-pieces-try";

    /// <summary>Without a usual variant the service is never asked for a trial.</summary>
    private const string FeatureSet = """{"AbtestCode":1,"AbconfigId":"try","Features":[{"FeatureId":"f1","CombId":"default"}]}""";

    /// <summary>Before the game starts.</summary>
    public static void Use(string address)
    {
        string root = address.TrimEnd('/');
        QelAppCnfManager.GetInstance().FillEmpty(new()
        {
            ["Remote_Config_Url_Template"] = root + "/config",
            ["Remote_Cms_Url"] = root + "/cms",
            ["AB_Config_Url"] = root + "/trial",
            ["AB_Report_Url"] = root + "/actions",
            ["AB_Secret"] = Key,
            ["ES_Report_Url"] = root + "/events",
            ["ES_Secret"] = Key,
            ["GE_Device_Url"] = root + "/events",
            ["GE_Event_Url"] = root + "/events",
            ["GE_Debug_Url"] = root,
            ["GE_Secret"] = Key,
        });
        AbRequestHelper.OtherFeatureSet = FeatureSet;
    }
}
