namespace QuietPieces.Game.Puzzle;

/// <summary>All pieces without a view, as one mesh. As wide as the picture.</summary>
public sealed class JigsawPanelCompletePieces : RawImage
{
    private JigsawMetaMgr? _mgr;

    public void Init(JigsawMetaMgr mgr)
    {
        _mgr = mgr;
        RaycastTarget = false;
        Material = JigsawPictureInfo.ShareMat;
        Texture = mgr.GetDisplayTexture();
        MarkDirty();
    }

    protected override void BuildMesh(MeshBuilder m)
    {
        if (_mgr is not { } mgr) return;
        for (int id = 0; id < mgr.PieceCount; id++)
        {
            if (mgr.FindItemMeta(id)?.Pen?.IsViewEmpty == false) continue;
            JigsawPenDisplay.DrawPieceWithRectTrans(m, mgr.PictureInfo, Transform, JigsawPenDisplayManager.Instance.GetColor(id), id);
        }
    }
}
