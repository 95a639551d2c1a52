namespace QuietPieces.Game.Puzzle;

/// <summary>Light on the pieces: bursts and ripples after a join, a ring from the pointer, and finished pieces that grow faint under it.</summary>
public sealed class PieceLight(JigsawMetaMgr puzzle)
{
    private const float RingWidth = 150;
    private const float DimmedAlpha = 0.45f;
    private readonly AsyncAbortController _abort = new(nameof(PieceLight));
    private Vector4 _fingerTouchCircle;
    private Tween? _fingerTouchTween;
    private float _finishedProgressAlpha = 1;
    private Tween? _finishedImageAnimation;

    /// <summary>Bursts of a piece that comes home.</summary>
    public JigsawParticlePool CompleteParticleWhitePool { get; } = new(FixedPropToolUse.GetNormalGameFinishPieceCount());

    /// <summary>The same for a lucky hint.</summary>
    public JigsawParticlePool CompleteParticleYellowPool { get; } = new(FixedPropToolUse.GetLuckyToolFinishPieceCount());

    public void Load() => MotionManager.Instance.MotionOccur("zun_put_jigsaw_animation", _abort, motion =>
    {
        CompleteParticleWhitePool.Init(MotionManager.ResourceFormat<SceneObject>(motion.Objects, 0));
        CompleteParticleYellowPool.Init(MotionManager.ResourceFormat<SceneObject>(motion.Objects, 1));
    });

    public void Release()
    {
        CompleteParticleWhitePool.Clear();
        CompleteParticleYellowPool.Clear();
        _abort.Abort();
    }

    /// <summary>From the given pieces into their neighbours and those of the neighbours.</summary>
    public void TryPlayBlendAnim(IReadOnlyList<JigsawItemMeta> pieces, Func<JigsawItemMeta, bool> spreadsTo)
    {
        if (!QelXMaster.GameConfigBoolValue("jigsaw_link_animation_switch", false)) return;
        IEnumerable<int> Next(int id) => puzzle.PictureInfo.GetNearID(id).Where(near => puzzle.FindItemMeta(near) is { } meta && spreadsTo(meta));
        List<int> first = [.. pieces.Select(static meta => meta.ID)], second = [], third = [];
        foreach (var meta in pieces) second.AddRange(meta.GetNearWithDistance(1, Next).Where(id => !first.Contains(id) && !second.Contains(id)));
        foreach (var meta in pieces) third.AddRange(meta.GetNearWithDistance(2, Next).Where(id => !second.Contains(id) && !third.Contains(id)));
        foreach (var (ring, depth) in new[] { (first, 0), (second, 1), (third, 2) })
        {
            foreach (int id in ring) puzzle.FindItemMeta(id)?.Pen?.ShowColorBlendAnim(depth);
        }
    }

    /// <summary>A ring that runs from the pointer over the whole group.</summary>
    public void TryShowTouchBlendAnim(JigsawPen pen, PointerEvent e)
    {
        if (!JigsawPen.EnablePickFloat()) return;
        _fingerTouchTween?.Kill();
        float farthest = GetPointerRectMaxDistance(e.Position, pen.GetBoundRect()) + RingWidth;
        SetTouchBlendPos(pen, e.Position);
        float reach = Screen.ToWorld(new Vector2(farthest, 0)).X - Screen.ToWorld(Vector2.Zero).X, width = reach * RingWidth / farthest;
        var tween = Tween.To(static () => 0, progress =>
        {
            (_fingerTouchCircle.Z, _fingerTouchCircle.W) = (reach * progress, reach * progress - width);
            RefreshTouchBlend(pen);
        }, 2, 1).Ease(Ease.Linear);
        _fingerTouchTween = tween.OnComplete(() =>
        {
            _fingerTouchTween = null;
            _fingerTouchCircle.Z = _fingerTouchCircle.W = 0;
            RefreshTouchBlend(pen);
        });
    }

    public void SetTouchBlendPos(JigsawPen pen, Vector2 screen)
    {
        var world = Vector2.Transform(pen.Container.Screen2PanelPos(screen), pen.Container.LocalToWorldMatrix);
        // The ring's own motion hands it to the material. Without a ring nothing changes.
        (_fingerTouchCircle.X, _fingerTouchCircle.Y) = (world.X, world.Y);
    }

    /// <summary>All pieces share the material, but only the held group shows the ring.</summary>
    public void RefreshTouchBlend(JigsawPen held)
    {
        JigsawPictureInfo.ShareMat.SetQuietly("_FingerTouchCircle", _fingerTouchCircle);
        foreach (var meta in held.GetMeta().Group)
        {
            if (meta.Pen is { IsViewEmpty: false, View.Display: { TouchBlend: > 0 } display }) display.DisplayImage.MarkDirty();
        }
    }

    public static float GetPointerRectMaxDistance(Vector2 pointer, Rect rect) =>
        MathF.Max(
            MathF.Max(Vector2.Distance(pointer, rect.Min), Vector2.Distance(pointer, new(rect.X, rect.Top))),
            MathF.Max(Vector2.Distance(pointer, rect.Max), Vector2.Distance(pointer, new(rect.Right, rect.Y))));

    /// <summary>Pressed, the finished part lets the board show through.</summary>
    public void OnFinishedPenPointerDown()
    {
        _finishedImageAnimation?.Kill();
        _finishedImageAnimation = Tween.To(() => _finishedProgressAlpha, SetFinishedAlpha, DimmedAlpha, 0.15f);
    }

    public void OnFinishedPenPointerUp()
    {
        _finishedImageAnimation?.Kill();
        SetFinishedAlpha(1);
    }

    private void SetFinishedAlpha(float alpha)
    {
        _finishedProgressAlpha = alpha;
        JigsawItemMeta.EChangeCompleteAlpha.Raise(alpha);
    }
}
