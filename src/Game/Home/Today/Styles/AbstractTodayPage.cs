namespace QuietPieces.Game.Home;

/// <summary>What all looks of the Today page do when the player comes to them.</summary>
public abstract class AbstractTodayPage : TabPageBase
{
    private bool _init;

    public override PageSourceType GetPageSourceType() => PageSourceType.Today;

    protected override void OnEnable()
    {
        QelAppLogUtil.LogAppAction("today_show", QelAppLogUtil.PLATFORM_ES);
        if (!_init)
        {
            _init = true;
            Init();
        }

        RequestRecommendations();
        TodayPageOnEnabled(GetRescueGameFloatingWindowTransform());
        if (!QelXMaster.GameConfigBoolValue("unload_unused_asset_switch")) return;
        MgrUnloadAssets.UnloadUnusedAssetsImmediate();
        QelGCUtil.TriggerForceGC();
    }

    protected override void OnAppFocus(bool focused)
    {
        if (focused) RequestRecommendations();
    }

    /// <summary>At the first visit.</summary>
    protected virtual void Init()
    {
        if (LocalPushHandler.ShouldShowLocalPushAlertInToday()) LocalPushTodayEntrance.AddTo(Owner);
    }

    /// <summary>What others hang on the page, such as the story's window, stands on this object.</summary>
    protected virtual SceneObject? GetRescueGameFloatingWindowTransform() => Owner;

    private static void RequestRecommendations()
    {
        RecommendDailyRecMgr.Instance.TryRequest();
        RecommendTagMgr.Instance.TryRequest();
    }
}
