using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Base.Core;

/// <summary>What differs between builds and never changes at run time. Without its file the game is offline, and goes on.</summary>
public sealed class QelAppCnfManager
{
    private const string EnvFile = "app_cnf/app_env.data";
    private const string Comma = "!@#$";
    private static QelAppCnfManager? _instance;
    private readonly List<QelAppEnv> _metas = [];
    private QelAppInfo? _info;

    static QelAppCnfManager() => Statics.OnReset(static () => (_instance, IsDebug) = (null, false));

    /// <summary>Makes any build a debug runtime. Set before the game starts.</summary>
    public static bool IsDebug { get; set; }

    public QelAppInfo Info => _info ??= StaticResourceLoader.Load<QelAppInfo>("LocalConfig/app_info") ?? new QelAppInfo();

    public int Game_Version => Info.GameVersion;

    public bool Runtime_Debug => IsDebug || Info.RuntimeDebug;

    /// <summary>Whether what goes wrong here is read: by a collector of reports, or by a developer.</summary>
    public bool IsWatched => Runtime_Debug || ES_Report_Url.Length > 0;

    public QelLogType Log_Level => Info.LogLevel;

    public QelLogImpl[] Log_Impls => Info.LogImpls;

    public int ES_Batch_Count => Info.ESBatchCount;

    public string Flurry_Key => _GetValueForKey("Flurry_Key");

    public string AppsFlyer_Key => _GetValueForKey("AppsFlyer_Key");

    public string Remote_Config_Url => _GetValueForKey("Remote_Config_Url_Template").Replace("{version_name}", _XYZ_Version_Name);

    public string Remote_Cms_Url => _GetValueForKey("Remote_Cms_Url");

    public string ES_Report_Url => _GetValueForKey("ES_Report_Url");

    public string ES_Secret => _GetValueForKey("ES_Secret");

    public string AB_Config_Url => _GetValueForKey("AB_Config_Url");

    public string AB_Report_Url => _GetValueForKey("AB_Report_Url");

    public string AB_Secret => _GetValueForKey("AB_Secret");

    public string GE_Device_Url => _GetValueForKey("GE_Device_Url");

    public string GE_Event_Url => _GetValueForKey("GE_Event_Url");

    /// <summary>Where the adverts of a debug runtime are reported instead.</summary>
    public string GE_Debug_Url => _GetValueForKey("GE_Debug_Url");

    public string GE_Group_Name => _GetValueForKey("GE_Group_Name");

    public string GE_Secret => _GetValueForKey("GE_Secret");

    public string GDPR_Policy_Url => _GetValueForKey("GDPR_Policy_Url");

    public string GDPR_Service_Url => _GetValueForKey("GDPR_Service_Url");

    public string Engine_App_Id => _GetValueForKey("Engine_Id");

    public string Ad_Sdk_Key => _GetValueForKey("Ad_Sdk_Key");

    /// <summary>Where verdicts on players come from. Empty: no service is asked.</summary>
    public string Ad_Risk_Url => _GetValueForKey("Ad_Risk_Url");

    public string UrlScheme => _GetValueForKey("UrlScheme");

    public string Apple_Id => _GetValueForKey("Apple_Id");

    /// <summary>The first three parts of the version.</summary>
    public string _XYZ_Version_Name => string.Join('.', QelFAppInfo.GetAppVer().Split('.').Take(3));

    /// <summary>The first call reads the addresses.</summary>
    public static QelAppCnfManager GetInstance()
    {
        if (_instance is not null) return _instance;
        _instance = new QelAppCnfManager();
        _instance.loadData();
        return _instance;
    }

    public ProjectID GetProjectID() => Info.Product;

    /// <summary>Whether anybody has asked for the build's own record yet.</summary>
    public bool IsInfo() => _info is not null;

    /// <summary>The first line with this key, in any case; an absent key is empty.</summary>
    public string _GetValueForKey(string key) =>
        _metas.Find(row => row.key.Equals(key, StringComparison.OrdinalIgnoreCase))?.value.Replace(Comma, ",") ?? "";

    public void LoadAppEnv(string text)
    {
        _metas.Clear();
        _metas.AddRange(QelCSVUtil.ModelListWithContent(text, 1, typeof(QelAppEnv)).Cast<QelAppEnv>());
    }

    /// <summary>Values for keys that have none.</summary>
    public void FillEmpty(Dictionary<string, string> values)
    {
        // The first line with a key counts.
        foreach (var (key, value) in values.Where(v => _GetValueForKey(v.Key).Length == 0)) _metas.Insert(0, new QelAppEnv { key = key, value = value });
    }

    private void loadData()
    {
        try
        {
            using var file = Assets.Open(EnvFile) ?? throw new FileNotFoundException(EnvFile);
            using var memory = new MemoryStream();
            file.CopyTo(memory);
            LoadAppEnv(QelCryptoManager.DecryptString(memory.ToArray()));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or CryptographicException or DecoderFallbackException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Start, "The file with the addresses can't be read", e, null, FatalLevel.Smash);
        }
    }
}

public static class QelAppInfoUtil
{
    /// <summary>Makes sure that the addresses are read now.</summary>
    public static void SetupAppCnf() => QelAppCnfManager.GetInstance();
}
