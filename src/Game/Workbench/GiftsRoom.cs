namespace QuietPieces.Game.Workbench;

/// <summary>Everything that brings hints, each behind a button.</summary>
public sealed class GiftsRoom : Room
{
    public override RoomGroup Group => RoomGroup.Hints;

    public override IEnumerable<(string Name, Action Open)> Entries => Doors();

    public override void Build(SceneObject page)
    {
        RoomWorld.StartGame();
        StartHints();
        base.Build(page);
    }

    public static IEnumerable<(string Name, Action Open)> Doors()
    {
        foreach (var type in Enum.GetValues<ClaimGift.ClaimGiftType>().Except([ClaimGift.ClaimGiftType.DailyTaskGift]))
        {
            var coins = new PopupAdRewardActionRewardModel(PopupAdRewardShowType.CoinProgress, 0, 0, null, null);
            yield return ($"Gift: {type}", () => ClaimGift.TryPushClaimGiftPage(
                new ClaimGiftOffer(type == ClaimGift.ClaimGiftType.AppReturnRewardGift ? 0 : 3, type) { Coins = coins }, PageSourceType.ClaimGift,
                isForcePush: true));
        }

        foreach (var quest in QuestSystem.Instance.Tasks)
        {
            yield return ($"Quest of {quest.RequiredPictureCount}", () =>
            {
                DailyPictureTaskPopupControl.ShowQuestRewardPop(Done(quest));
                OpenPages.ThenUndo(() => quest.Status = quest.Status);
            });
            yield return ($"Quest of {quest.RequiredPictureCount}, plain card", () =>
            {
                PopupAdRewardControlBase.Show(new DailyPictureTaskPopupModel(Done(quest)));
                OpenPages.ThenUndo(() => quest.Status = quest.Status);
            });
            yield return ($"Toast {quest.RequiredPictureCount}/{quest.RequiredPictureCount}",
                () => MgrToast.ShowToast<DailyPictureProgressToastControl>(new DailyPictureProgressToastModel(quest, quest.RequiredPictureCount)));
        }

        yield return ("Box", static () => GiftAlterControl.TryShow<JigsawProgressGiftControl>(
            new JigsawProgressGiftModel(Screen.Window.Center, new JigsawPictureMeta(Picture())), true));
        yield return ("Floating hint", static () => DebugRoomPage.Open("Floating hint", Float, RoomFit.Page));
        yield return ("Picture", static () => ClaimPicture.PushClaimPicture(
            Picture(), ClaimPicture.ClaimPictureShowSource.LocalPush, null));
        foreach (var type in Enum.GetValues<PopupAdRewardShowType>().Except([PopupAdRewardShowType.DailyPictureCountReward]))
            yield return ($"Coins: {type}", () => PopupAdRewardControlBase.ShowActionRewardPop(type, 0, 0, null));
    }

    /// <summary>The player's own one isn't done, and what was kept of it counts again afterwards.</summary>
    private static DailyQuestPicture Done(DailyQuestPicture quest)
    {
        var done = new DailyQuestPicture(quest.Meta);
        done.DropItems.AddRange(quest.DropItems);
        done.Status = RequestStatus.Complete;
        return done;
    }

    private static void Float(SceneObject page)
    {
        page.Child("PropPanel").Stretch().With(out PropPanel panel);
        var builder = new PropBuilder { PropName = "JigsawFloatProp", PropType = PropType.Float, RewardAdType = RewardAdType.JigsawFloat };
        var prop = new JigsawFloatProp(builder, panel, [JigsawPropManager.FloatOffer() with { Free = false, DayLimit = -1 }], static (type, earned) =>
        {
            if (earned) PropCountUpdaterManager.Instance.IncreasePropCount(PropAnimType.NoAnim, type, PropSourceType.Float, 3);
        });
        prop.Init();
        prop.PropTimerTriggered(FloatPropLogicType.JigsawConstant);
        page.WhenGone(prop.DestroyProp);
    }

    /// <summary>The day's quests, too. Where the game runs, it has them.</summary>
    internal static void StartHints()
    {
        if (QuestSystem.Instance.Tasks.Count > 0) return;
        QelAdInitManager.Init();
        QelDBUtil.GetSqLiteConnection().CreateTable<ConditionUserMeta>();
        AccountSystemManager.Instance.Init();
        PropCountUpdaterManager.Instance.InitUpdaters();
        QuestSystem.Instance.WakeUp();
    }

    private static PictureMeta Picture() => QelPictureMetaMgr.instance.GetPictureMeta("1004")!;
}
