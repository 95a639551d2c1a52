namespace QuietPieces.Game.Play;

/// <summary>The card at the end of a part.</summary>
public static class JigsawFragmentCompleteAlert
{
    private const float Seconds = 1;

    public static void ShowAlert(JigsawDifficultyFragment part, JigsawMetaMgr mgr, Action done, Action advert) => Later.After(Seconds, done, mgr.Panel.Owner);
}
