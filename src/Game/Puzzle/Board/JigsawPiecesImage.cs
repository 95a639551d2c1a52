namespace QuietPieces.Game.Puzzle;

/// <summary>Some pieces of the puzzle that is open, in their places, as one mesh. As wide as the picture.</summary>
public sealed class JigsawPiecesImage : RawImage
{
    private readonly List<(int Id, byte Alpha)> _pieces = [];
    private JigsawMetaMgr? _mgr;
    private bool _showCuts;

    /// <summary>Without cuts the pieces make one even picture.</summary>
    public void Show(JigsawMetaMgr mgr, IEnumerable<(int Id, byte Alpha)> pieces, bool showCuts)
    {
        (_mgr, _showCuts) = (mgr, showCuts);
        _pieces.Clear();
        _pieces.AddRange(pieces);
        (Material, Texture, RaycastTarget) = (JigsawPictureInfo.ShareMat, mgr.GetDisplayTexture(), false);
        MarkDirty();
    }

    protected override void BuildMesh(MeshBuilder m)
    {
        if (_mgr is null) return;
        JigsawPenDisplay.ShapeInfo = _mgr.PictureInfo;
        JigsawPenDisplay.UV2 = default;
        JigsawPenDisplay.VertexMatrix = Matrix3x2.Identity;
        foreach (var (id, alpha) in _pieces) JigsawPenDisplay.DrawPieceWithRectTrans(m, Transform, new Color32(0, _showCuts ? (byte)255 : (byte)0, 0, alpha), id);
    }
}
