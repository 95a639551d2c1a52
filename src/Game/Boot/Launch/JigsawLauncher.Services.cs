namespace QuietPieces.Game.Boot;

/// <summary>The last part of the start, when the home is there already.</summary>
public sealed partial class JigsawLauncher
{
    /// <summary>The clock runs last: those that want to hear of a new day register before.</summary>
    private static void StartServices()
    {
        LaunchGuard.Run("AudioManager", AudioManager.Instance.LoadResidentResources);
        if (QelAppCnfManager.GetInstance().IsWatched) LaunchGuard.Run("BlockWatcher", BlockWatcher.Instance.Start);
        LaunchGuard.Run("FinishPageStyleData", FinishPageStyleData.Instance.Init);
        LaunchGuard.Run("AppUpgradeCleaner", AppUpgradeCleaner.Instance.Init);
        LaunchGuard.Run("AppReturnRewardHelper", AppReturnRewardHelper.Instance.Init);
        LaunchGuard.Run("BonusImageManager", BonusImageManager.Instance.Init);
        LaunchGuard.Run("QuestSystem", QuestSystem.Instance.WakeUp);
        LaunchGuard.Run("GuideHintConditionControl", JigsawShowPicMgr.GuideHintConditionControl.Instance.Init);
        LaunchGuard.Run("TimeManager", TimeManager.Instance.Run);
    }

    private static void FinishLaunch()
    {
        LaunchGuard.Run("Reports", ListenForReports);
        LaunchGuard.Run("DPLoopThread", static () =>
        {
            DPLoopThread.Instance.TakeSettings();
            PmRecordKit.UploadImmediately();
        });
        LaunchGuard.Run("FileSystemHandler", static () =>
        {
            FileSystemHandler.CheckDiskFullOnMainThread();
            QelFileUtil.StorageFailed.Subscribe(FileSystemHandler.OnDataStorageFailed);
            Stores.Failed += QelFileUtil.TellFailed;
            if (QelDBUtil.NotKept is { } fault) QelFileUtil.TellFailed(fault);
            Log.Received += FileSystemHandler.OnEngineHandleExceptionThreaded;
        });
        LaunchGuard.Run("FileDelete", FileDelete.Instance.WakeUp);
        LaunchGuard.Run("PimAdTrackingRequester", static () =>
        {
            PimAdTrackingRequester.RefreshCurrentLogStatus();
            PimAdTrackingRequester.RequestWhenNeededWithOpportunity(PimAdTrackingRequesterRequestOpportunity.ColdStart, null);
        });
        LaunchGuard.Run("LocalPushHandler", LocalPushHandler.RegisterAndAddLocalPush);
        // Before a link that started the game is handed out.
        LaunchGuard.Run("OpenUrlRouter", OpenUrlRouter.Listen);
        LaunchGuard.Run("OpenAppHandler", OpenAppHandler.Initialize);
        LaunchGuard.Run("DeepLinkManager", static () => DeepLinkManager.ShowDeepLinkIfNeeded(PopupOccasion.Cold));
        // The home stood before the quests woke up.
        LaunchGuard.Run("WhoSpeaks", Turns.Ask);
        LaunchGuard.Run("JigSawSurveyMgr", JigSawSurveyMgr.Instance.InitData);
        LaunchGuard.Run("JigsawReferralMgr", JigsawReferralMgr.Instance.Init);
        LaunchGuard.Run("ExitAlertMgr", ExitAlertMgr.Instance.Init);
        LaunchGuard.Run("PreDownloadManager", PreDownloadManager.Instance.RestorePreDownloadQueue);
        LaunchGuard.Run("Login", static () =>
        {
            if (QelFAppInfo.IsAppFirstFocusToday()) ConditionMgr.Instance.ConditionEvent(ConditionIdEnum.Login, 1);
        });
        LaunchGuard.Run("QelGCUtil", QelGCUtil.TriggerForceGC);
        LaunchGuard.Run("MgrLowMemory", MgrLowMemory.Init);
    }
}
