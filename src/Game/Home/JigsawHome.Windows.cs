namespace QuietPieces.Game.Home;

// Windows of the story on pages of pictures, what flies into them, and the poster.
public sealed partial class JigsawHome
{
    /// <summary>Puts the story's window on a page, for as long as the page is there.</summary>
    public static RescueGameEntranceEntryControl CreatEntrance(SceneObject parent, string iconName) =>
        RescueGameEntranceEntryControl.CreateEntrance(parent, iconName, SetPos(iconName), BindType.AlwaysKeep, static () => RgFloatWindowJigsaw.Window);

    /// <summary>The one that can be seen, or one that comes for a flight.</summary>
    public static RescueHomePopups CreatAniEntrance(SceneObject parent, string iconName) =>
        RescueGameEntranceEntryControl.GetTopDisplayRescueHomePopups(parent, iconName, SetPos(iconName), static () => RgFloatWindowJigsaw.Window);

    /// <summary>The place of the story's window: above the tabs, or lower on pages without tabs.</summary>
    public static Action<EntranceIconBase?> SetPos(string iconName) => icon =>
    {
        if (icon == null) return;
        float above = ListWindows.Contains(iconName) ? _Global.CanvasHeight * 0.05f - _Global.SafeBottom - 13 : 160 - 13 + 40;
        icon.Transform.SetAnchoredPositionX(RGSlideIcon.ShownOf(icon.Transform)).SetAnchoredPositionY(icon.Transform.Rect.Height * 0.5f + above);
        icon.Owner.Name = "FloatWindow";
    };

    /// <summary>Pages with many pictures get a window of their own.</summary>
    public static void OnPageCreated(BaseUI page)
    {
        // It lies over a picture of the page below.
        if (page is JigsawSelectDifficultyControl) JigsawPuzzleFlyAnim.Arrive();
        if (Data.ConfigSwitch && Data.SceneMetas.Count > 0 && IconOf(page) is { } name) CreatEntrance(page.GetPanel(), name);
    }

    /// <summary>Back among the pictures: the pieces of the last puzzles fly into the window.</summary>
    public static void OnStarsEarned(int pieces)
    {
        if (!Data.ConfigSwitch || Data.SceneMetas.Count == 0) return;
        if (!JigsawPuzzleFlyAnim.IsOn)
        {
            JigsawMetaMgr.GetPieceCount = 0;
            RescueGameEntranceEntryControl.GetTopEntrance<RgFloatWindowJigsaw>()?.RefreshStars();
            return;
        }

        // On the page itself: below it they wouldn't be seen.
        var entry = CreatAniEntrance(MgrUI.instance.CurTopSlide?.GetPanel() ?? MgrUI.instance.UIPopup, "TempEntrance");
        if (entry.GetEntranceIcon<EntranceIconBase>() is { } icon) JigsawPuzzleFlyAnim.TryShowAnim(icon.Owner.Parent!, icon.Transform, pieces, icon);
    }

    public static void OnTodayPageOnEnable(SceneObject page)
    {
        var windows = new List<RgFloatWindowJigsaw>();
        page.GetInChildren(windows);
        windows.FirstOrDefault()?.TryShow();
    }

    /// <summary>Also one of an older version, which counted other things.</summary>
    private static bool HasFinishedAPuzzle => QelDataReportSave.GetTotalCompleteCount() > 0 || MyArtManager.instance.GetCompletePictureMetas().Any();

    private static string? IconOf(BaseUI page) => page.GetPageName() is var name && name.Pictures.HasFlag(PictureList.HasStoryWindow) ? name.Name : null;

    /// <summary>Not over a player's first sight of the home: it waits for a finished puzzle.</summary>
    internal static bool TryShowPoster(Func<bool> isQuiet) => MayShowPoster() && FirstSceneGuidePopup.TryShow(() => isQuiet() && MayShowPoster());

    private static bool MayShowPoster() => Data.ConfigSwitch && HasFinishedAPuzzle
        && Data.GetGetRecentlyUnlockedScene() is { } scene && scene.HasStatusFlag(SceneStatus.None) && scene.IsFresh()
        && MgrUI.instance.GetTopSlide() is JigsawHome { _hasStory: true } && !TopIconIs(IconType.Tab)
        && RescueGameEntranceEntryControl.GetTopHomePopup() is { Owner.ActiveInScene: true };
}
