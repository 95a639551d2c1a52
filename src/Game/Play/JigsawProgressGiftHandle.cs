namespace QuietPieces.Game.Play;

/// <summary>Offers hints as a gift while somebody plays. Off: it only counts the pieces that came home, over all puzzles.</summary>
public sealed class JigsawProgressGiftHandle
{
    public void OnCreate() => JigsawItemMeta.EItemFinish.Subscribe(OnPieceFinished);

    public void OnDestroy() => JigsawItemMeta.EItemFinish.UnSubscribe(OnPieceFinished);

    private static void OnPieceFinished() => QelDataReportSave.AddPieceFinishCount(1);
}
