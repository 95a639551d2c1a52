namespace QuietPieces.Game.Play;

/// <summary>Decides whether the pieces that just came home earn a word of praise.</summary>
public sealed class JigsawPositiveFeedBack
{
    public const int LuckyTool = 2;

    public void CheckFeedBack(JigsawSlide page, JigsawMetaMgr mgr, IReadOnlyList<JigsawItemMeta> finished) { }
}
