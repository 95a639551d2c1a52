namespace QuietPieces.Game.Gallery;

/// <summary>Shows those who never started a puzzle where to begin. Off.</summary>
public sealed class JigsawReferralMgr : Singleton<JigsawReferralMgr>
{
    public static bool IsJigsawSecondPage(string id) => false;

    public void Init() { }
}
