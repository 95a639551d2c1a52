namespace QuietPieces.Base.Core;

/// <summary>A new version brings new pictures for the tags; the stored ones go.</summary>
public sealed class AppUpgradeCleaner : Singleton<AppUpgradeCleaner>
{
    private const string AppVersion = "app_version";

    public void Init()
    {
        string version = QelFAppInfo.GetAppVer();
        if (!QelFAppInfo.IsFirstLaunch)
        {
            if (QelPreferences.GetString(AppVersion) == version) return;
            QelFileUtil.DeleteFolder(Path.Combine(QelUtils.cacheFolderPath, "TodayTag"));
        }

        QelPreferences.SetString(AppVersion, version);
    }
}
