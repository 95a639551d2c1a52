namespace QuietPieces.Game.Play;

/// <summary>The little play of the guide, over and over.</summary>
public sealed class JigsawGuidePlay : Component
{
    private const float Pause = 1;

    /// <summary>So many pieces side by side are in sight, however small they are.</summary>
    private const float Across = 5;
    private static readonly Vector2 Away = new(-260, -150);
    [Setting] public RectTransform zoom = null!;
    [Setting] public JigsawPiecesImage board = null!;
    [Setting] public JigsawPiecesImage piece = null!;
    [Setting] public CanvasGroup pieceGroup = null!;
    [Setting] public RectTransform reveal = null!;
    [Setting] public RawImage whole = null!;
    [Setting] public Image light = null!;
    private float _near = 1;
    private Vector2 _nearPlace;

    public void Init(JigsawMetaMgr mgr)
    {
        int missing = Missing(mgr);
        board.Show(mgr.PictureInfo, mgr.GetDisplayTexture(), Enumerable.Range(0, mgr.PieceCount).Where(id => id != missing).Select(static id => (id, byte.MaxValue)));
        piece.Show(mgr.PictureInfo, mgr.GetDisplayTexture(), [(missing, byte.MaxValue)]);
        board.Cuts = piece.Cuts = 1;
        whole.Texture = mgr.GetDisplayTexture();
        var (side, scale) = (whole.Transform.Rect.Width, MathF.Max(1, MathF.Sqrt(mgr.PieceCount) / Across));
        var most = new Vector2((scale - 1) * side / 2);
        _near = scale;
        _nearPlace = Vector2.Clamp((new Vector2(0.5f, -0.5f) - mgr.PictureInfo.GetAimPos(missing)) * side * scale, -most, most);
        Reset();
    }

    protected override void OnFirstFrame() => this.StartRoutine(Play());

    /// <summary>The piece nearest to a point right of and below the middle.</summary>
    private static int Missing(JigsawMetaMgr mgr) =>
        Enumerable.Range(0, mgr.PieceCount).MinBy(id => Vector2.DistanceSquared(mgr.PictureInfo.GetAimPos(id), new Vector2(0.62f, -0.6f)));

    private IEnumerator<Wait?> Play()
    {
        yield return Wait.Seconds(Pause);
        while (true)
        {
            Reset();
            var rect = piece.Transform;
            yield return new Sequence()
                .Append(rect.MoveTo(Vector2.Zero, 0.9f).Ease(Ease.InOutCubic))
                .Insert(0, pieceGroup.FadeTo(1, 0.417f))
                .Insert(0, rect.RotateTo(0, 0.767f).Ease(Ease.InOutCubic))
                // From the few pieces in sight to the whole picture, so that the one becomes the other.
                .Insert(0.967f, zoom.ScaleTo(1, 0.583f).Ease(Ease.InOutCubic))
                .Insert(0.967f, zoom.MoveTo(Vector2.Zero, 0.583f).Ease(Ease.InOutCubic))
                .Insert(0.967f, reveal.SizeTo(new Vector2(whole.Transform.Rect.Width * 1.45f), 0.583f).Ease(Ease.InOutCubic))
                .Insert(0.967f, light.FadeTo(0.8f, 0.267f))
                .Insert(1.234f, light.FadeTo(0, 0.6f))
                .Interval(2.1f)
                .BindTo(Owner);
        }
    }

    private void Reset()
    {
        (zoom.LocalScale, zoom.AnchoredPosition) = (new Vector2(_near), _nearPlace);
        (piece.Transform.AnchoredPosition, piece.Transform.LocalRotation, pieceGroup.Alpha) = (Away / zoom.LocalScale, 9, 0);
        (reveal.SizeDelta, light.Color) = (Vector2.Zero, Color.White.WithAlpha(0));
    }
}
