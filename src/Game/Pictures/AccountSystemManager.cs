using System.Text.Json;

namespace QuietPieces.Game.Pictures;

/// <summary>Keeps the counts of hints. They come over once from the accounts of earlier versions.</summary>
public sealed class AccountSystemManager : Singleton<AccountSystemManager>
{
    private const string Prefix = "AccountSystem: ", LocalPropCount = "PropManager_LocalPropCountKey";
    private const string UsedPropCount = Prefix + "_Migtate_UsedPropCountKey";
    private const string PropCount = Prefix + "_Migtate_PropCountKey", BombCount = Prefix + "_Migtate_BombCountKey", PreviewCount = Prefix + "_Migtate_PreviewCountKey";

    private static string AccountSystemDir => Path.Combine(QelFileUtil.RootPersistentDataPath(), "AccountSystem");

    public void Init()
    {
        if (QelPreferences.HasKey(PropCount))
        {
            // Who closed the game during its very first splash once got nothing, for life.
            if (QelPreferences.GetInt(PropCount) == 0 && QelPreferences.GetInt(UsedPropCount) == 0) GiveFirstStock();
            return;
        }

        QelPreferences.SetInt(PreviewCount, JigsawRepository.GetPreviewPropInitNumber);
        int former = ReadFormerCount();
        if (former >= 0) QelPreferences.SetInt(PropCount, former);
        else if (QelPreferences.HasKey(LocalPropCount)) QelPreferences.SetInt(PropCount, QelPreferences.GetInt(LocalPropCount));
        else GiveFirstStock();

        QelFileUtil.DeleteFolder(AccountSystemDir);
        foreach (string key in new[] { "_LoginStatus", "_UserId", "_Avatar", "_Name", "_LastSyncTime" }) QelPreferences.DeleteKey(Prefix + key);
    }

    public void SaveUserProfileIntValue(string key, int value)
    {
        if (KeyOf(key) is { } stored) QelPreferences.SetInt(stored, value);
    }

    public int GetUserProfileIntValue(string key) => KeyOf(key) is { } stored ? QelPreferences.GetInt(stored) : 0;

    private static void GiveFirstStock()
    {
        QelPreferences.SetInt(BombCount, XMasterGroupConfig.IntValue("zun_bomb_initial_number", 1));
        QelPreferences.SetInt(PropCount, XMasterGroupConfig.IntValue("zun_initial_number", 1));
    }

    /// <summary>Misspelt once, and stored so ever since.</summary>
    private static string? KeyOf(string key) => key switch
    {
        "props_count" => PropCount,
        "bombs_count" => BombCount,
        "previews_count" => PreviewCount,
        "used_props_count" => UsedPropCount,
        "showed_props_count" => Prefix + "_Migtate_ShowedPropCountKey",
        _ => null,
    };

    /// <summary>-1 where there is none.</summary>
    private static int ReadFormerCount()
    {
        // The id was written by the game, but it becomes a path here.
        string user = Path.GetFileName(QelPreferences.GetString(Prefix + "_UserId", QelFAppInfo.GetUUid()));
        string path = Path.Combine(AccountSystemDir, user, "UserProfile.json");
        if (!File.Exists(path)) return -1;
        try
        {
            return JsonSerializer.Deserialize<UserProfileRootModel>(File.ReadAllText(path))?.UserProfileModel?.PropsCount ?? -1;
        }
        catch (Exception e) when (e is JsonException or IOException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_Json, "Deserialize UserProfile failed：", e, null, FatalLevel.Normal);
            return -1;
        }
    }
}
