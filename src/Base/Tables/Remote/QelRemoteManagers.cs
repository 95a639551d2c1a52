namespace QuietPieces.Base.Tables;

/// <summary>The settings. Another version of the game always begins with its own.</summary>
public class QelRemoteConfigMgr : QelRemoteBaseMgr<QelRemoteConfigMgr>
{
    protected override string MainFolder => QelConfigPathUtil.RemoteCsvFolderName + "/Config";

    protected override string IndexJson => "config_index";

    protected override string UpdateCodeKey => "QelRemoteConfigMgrUpdateCodeKey";

    protected override string EsType => "config";

    protected override string GetBaseUrl() => QelAppCnfManager.GetInstance().Remote_Config_Url;
}

/// <summary>Pictures, themes and texts.</summary>
public class QelRemoteCmsMgr : QelRemoteBaseMgr<QelRemoteCmsMgr>
{
    protected override string MainFolder => QelConfigPathUtil.RemoteCsvFolderName + "/CMS";

    protected override string IndexJson => "cms_index";

    protected override string UpdateCodeKey => "QelRemoteCmsMgrUpdateCodeKey";

    protected override string EsType => "cms";

    protected override string GetBaseUrl() => QelAppCnfManager.GetInstance().Remote_Cms_Url;

    protected override void DoInitForUpgradeUser() => KeepNewerDownloads();
}
