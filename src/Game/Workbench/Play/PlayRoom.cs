namespace QuietPieces.Game.Workbench;

/// <summary>What a page of play can also have, and no page of this product has.</summary>
public sealed partial class PlayRoom : Room
{
    private const int SpinnerStays = 5;

    private static readonly (string Name, Action<SceneObject> Build)[] Shows =
    [
        ("Continue buttons", ContinueButtons), ("Corner buttons, board-clear button", Corners), ("Progress display", Progress),
        ("Strip of tags", Tags), ("Press zoom", Zoom), ("Covers of pop-ups", Covers), ("Screen profiles", Profiles),
        ("Gradients", Gradients), ("Effects in the picture's colours", Effects), ("Stars of the entrance", Stars),
    ];

    private static readonly (string Name, Action Open)[] Pages =
    [
        ("Loading view, coherent", static () => LoadingShow.Open(PopupLoadingBuilder.ViewCoherentLoad)),
        ("Loading view, colour panel", static () => LoadingShow.Open(PopupLoadingBuilder.ViewColorPanel)),
        ("Loading before an advert", static () => LoadingBeforeAd.Show(SpinnerStays * 1000, null)),
        ("Loading at the end of a puzzle", LeavePuzzle),
        ("Leave a puzzle, with an offer of hints", static () =>
            ExitAlertMgr.Instance.ShowExitAlert(ExitAlertMgr.ExitType.WithAds, Record().PictureMeta, [], null, null, null, null, 90, null)),
        ("Difficulty, Box", static () => MgrUI.instance.Push<DifficultyShow.Box>(null, Record())),
        ("Difficulty, Count", static () => MgrUI.instance.Push<DifficultyShow.Count>(null, Record())),
        ("Difficulty, Rotate", static () => MgrUI.instance.Push<DifficultyShow.Rotate>(null, Record())),
        ("Difficulty, RotateBible", static () => MgrUI.instance.Push<DifficultyShow.RotateBible>(null, Record())),
    ];

    public override RoomGroup Group => RoomGroup.Play;

    public override IEnumerable<(string Name, Action Open)> Entries =>
        Shows.Select(static show => (show.Name, (Action)(() => DebugRoomPage.Open(show.Name, show.Build, RoomFit.Page)))).Concat(Pages);

    /// <summary>Any shipped picture.</summary>
    private static JigsawPictureMeta Record() => new(QelPictureMetaMgr.instance.GetPictureMeta("1004")!, new ItemSource(PageSourceType.Unknown));

    /// <summary>As if an advert were to come, which is why it stays.</summary>
    private static void LeavePuzzle()
    {
        var undo = RoomParts.Settings(("exit_painting_loading_max", $"{SpinnerStays}"));
        bool owesAdvert = JigsawRepository.NeedShowADInMainPage;
        MgrUI.instance.Push<LoadingExit>(null, new BaseAlertModel(PageSourceType.LoadingExit, PopupOccasion.PictureExit), true);
        OpenPages.ThenUndo(() =>
        {
            undo();
            JigsawRepository.NeedShowADInMainPage = owesAdvert;
        });
    }

    private static SceneObject Line(SceneObject stage, string text, float top) =>
        Below(stage.Child("Line").Wide(Tokens.PageMargin, 60).Text(text, Tokens.BodyText, Tokens.Soft).Fitted(), top);

    /// <summary>For something that hangs at the top.</summary>
    private static SceneObject Below(SceneObject o, float top)
    {
        o.Transform.SetAnchoredPositionY(-top);
        return o;
    }
}
