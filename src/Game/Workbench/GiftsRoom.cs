namespace QuietPieces.Game.Workbench;

/// <summary>Everything that brings hints, each behind a button.</summary>
public sealed class GiftsRoom : Room
{
    private const string Template = "Workbench/Gifts/Start";

    public override void Build(SceneObject page)
    {
        StoryRoom.StartGame();
        if (QuestSystem.Instance.Tasks.Count == 0) StartHints();
        if (MgrUI.instance.GetTopSlide() is { } here) here.GetPanel().Show();
        else MgrUI.instance.InitUI<GiftsRoomPage>();
        page.With<StoryRoom.Leaving>();
    }

    /// <summary>The debug menu has the same doors.</summary>
    public static IEnumerable<(string Name, Action Open)> Doors()
    {
        foreach (var type in Enum.GetValues<ClaimGift.ClaimGiftType>().Except([ClaimGift.ClaimGiftType.DailyTaskGift]))
        {
            var coins = new PopupAdRewardActionRewardModel(PopupAdRewardShowType.CoinProgress, 0, 0, null, null);
            yield return ($"Gift: {type}", () => ClaimGift.TryPushClaimGiftPage(
                new ClaimGiftOffer(type == ClaimGift.ClaimGiftType.AppReturnRewardGift ? 0 : 3, type) { Coins = coins }, PageSourceType.ClaimGift,
                PopupOccasion.Other, true, null, true));
        }

        foreach (var quest in QuestSystem.Instance.Tasks)
        {
            yield return ($"Quest of {quest.RequiredPictureCount}", () =>
            {
                quest.Status = RequestStatus.Complete;
                DailyPictureTaskPopupControl.ShowQuestRewardPop(quest);
            });
            yield return ($"Toast {quest.RequiredPictureCount}/{quest.RequiredPictureCount}",
                () => MgrToast.ShowToast<DailyPictureProgressToastControl>(new DailyPictureProgressToastModel(quest, quest.RequiredPictureCount)));
        }

        yield return ("Box", static () => GiftAlterControl.TryShow<JigsawProgressGiftControl>(
            new JigsawProgressGiftModel(Screen.Window.Center, new JigsawPictureMeta(Picture())), true));
        JigsawFloatProp? floating = null;
        yield return ("Floating hint", () =>
        {
            floating?.DestroyProp();
            floating = Float();
        });
        yield return ("Picture", static () => ClaimPicture.PushClaimPicture(
            Picture(), ClaimPicture.ClaimPictureShowSource.LocalPush, null, PopupOccasion.Other, true));
        foreach (var type in Enum.GetValues<PopupAdRewardShowType>().Except([PopupAdRewardShowType.DailyPictureCountReward]))
            yield return ($"Coins: {type}", () => PopupAdRewardControlBase.ShowActionRewardPop(type, 0, 0, null));
    }

    private static JigsawFloatProp Float()
    {
        MgrUI.instance.GetTopSlide()!.GetPanel().Child("PropPanel").Stretch().With(out PropPanel panel);
        var builder = new PropBuilder { PropName = "JigsawFloatProp", PropType = PropType.Float, RewardAdType = RewardAdType.JigsawFloat };
        var prop = new JigsawFloatProp(builder, panel, [JigsawPropManager.FloatOffer() with { Free = false, DayLimit = -1 }], static (type, earned) =>
        {
            if (earned) PropCountUpdaterManager.Instance.IncreasePropCount(PropAnimType.NoAnim, type, PropSourceType.Float, 3);
        });
        prop.Init();
        prop.PropTimerTriggered(FloatPropLogicType.JigsawConstant);
        return prop;
    }

    private static void StartHints()
    {
        QelAdInitManager.Init();
        QelDBUtil.GetSqLiteConnection().CreateTable<ConditionUserMeta>();
        AccountSystemManager.Instance.Init();
        PropCountUpdaterManager.Instance.InitUpdaters();
        QuestSystem.Instance.WakeUp();
    }

    private static PictureMeta Picture() => QelPictureMetaMgr.instance.GetPictureMeta("1004")!;

    [Asset(Template)]
    private static SceneObject Start() => new SceneObject("Start").Stretch();

    private sealed class GiftsRoomPage : BaseUI
    {
        public override PageSourceType GetPageName() => PageSourceType.Unknown;

        public override void OnCreated()
        {
            base.OnCreated();
            int i = 0;
            foreach (var (name, open) in Doors())
            {
                panel.Button(name, 660, 104, open).At(Anchor.Top, i % 2 * 700 - 350, -220 - i / 2 * 128);
                i++;
            }
        }

        protected override string GetPrefabPath() => Template;
    }
}
