namespace QuietPieces.Game.Ads;

/// <summary>What pages ask of advertising. There is none.</summary>
public static class VantorAdUtil
{
    public const int JigsawPartCompleted = 14;

    public static void ShowInterstitial(int occasion) { }

    public static void DestroyBanner() { }
}
