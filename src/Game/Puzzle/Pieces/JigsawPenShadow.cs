namespace QuietPieces.Game.Puzzle;

/// <summary>The shape of a piece, soft and dark, below all pieces. It moves away as the piece is lifted.</summary>
public sealed class JigsawPenShadow : MeshEffect
{
    private JigsawMetaMgr? _mgr;
    private Graphic? _shadow;
    private Vector2 _offset;
    private int _index;

    private Graphic Shadow => _shadow ??= Owner.Get<Graphic>()!;

    public void BindPenView(JigsawMetaMgr mgr, int index)
    {
        (_mgr, _index) = (mgr, index);
        Shadow.Material = JigsawPictureInfo.ShapeMat;
        Shadow.MarkDirty();
    }

    /// <summary>The shift is the same on the screen, whatever the piece's turn.</summary>
    public void Place(Vector2 pos, Vector2 size, float angle, Vector2 offset, float alpha)
    {
        var (sin, cos) = MathF.SinCos(-angle * MathF.PI / 180);
        var own = new Vector2(offset.X * cos - offset.Y * sin, offset.X * sin + offset.Y * cos);
        Transform.AnchoredPosition = pos;
        Transform.SizeDelta = size;
        Transform.LocalRotation = angle;
        if (Shadow.Color.A != ShadowAlpha * alpha) Shadow.Color = Shadow.Color.WithAlpha(ShadowAlpha * alpha);
        if (own == _offset) return;
        _offset = own;
        Shadow.MarkDirty();
    }

    public const float ShadowAlpha = 0.42f;

    public override void ModifyMesh(MeshBuilder m)
    {
        m.Clear();
        if (_mgr is null) return;
        var rect = Transform.Rect;
        JigsawPenDisplay.DrawMaskAtRect(m, _mgr.PictureInfo, rect with { X = rect.X + _offset.X, Y = rect.Y + _offset.Y }, Shadow.Color, _index, soft: true);
    }
}
