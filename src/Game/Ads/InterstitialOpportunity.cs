namespace QuietPieces.Game.Ads;

/// <summary>The moments at which an interstitial may be offered.</summary>
public enum InterstitialOpportunity
{
    Enter,
    Exit,
    Complete,
    AppReturn,
    ChangePenFirst,
    ChangePenOther,
    SessionStart,
    CompleteAllPen,
    Progress,
    Click,
    FixedPropClick,
    FloatPropClick,
    CompleteAnimator,
    ToolsUsePerPic,
    JigsawPartCompleted,
    JigsawClickPic,
    StorySceneEnter,
    StorySceneExit,
    StorySceneComplete,
    FindDiffPlay,
    FindDiffComplete,
    FindDiffQuit,
    FindDiffRestart,
    FindDiffContinue,
}
