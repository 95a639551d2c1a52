namespace QuietPieces.Game.Puzzle;

// A held piece rises from the board, and its whole group with it.
public sealed partial class JigsawPen
{
    private Tween? _floatScaleTween;
    private Tween? _floatProgressTween;

    public enum FloatMode
    {
        Bottom,

        /// <summary>Loose on the board.</summary>
        Hang,

        /// <summary>In the hand.</summary>
        Pick,
    }

    public FloatMode FloatStatus { get; private set; }

    public float FloatScale { get; private set; } = 1;

    /// <summary>0 lies, 1 is lifted: the shadow follows it.</summary>
    public float FloatProgress { get; private set; }

    /// <summary>Pieces lift while they are held.</summary>
    public static bool EnablePickFloat() => QelXMaster.GameConfigBoolValue("jigsaw_piece_float_switch", true);

    /// <summary>Loose pieces stay a little above the board.</summary>
    public static bool EnableHangingFloat() => EnablePickFloat() && QelXMaster.GameConfigIntValue("jigsaw_piece_float_mode", 2) == 2;

    public static float GetFloatScale(FloatMode mode) => mode switch
    {
        FloatMode.Bottom => 1,
        FloatMode.Hang => QelXMaster.GameConfigIntValue("jigsaw_piece_hanging_zoom", 100) / 100f,
        FloatMode.Pick => QelXMaster.GameConfigIntValue("jigsaw_piece_float_zoom", 100) / 100f,
        _ => throw new ArgumentOutOfRangeException(nameof(mode)),
    };

    public void SetFloatStatus(FloatMode mode)
    {
        if (mode == FloatStatus || !EnablePickFloat()) return;
        bool rising = FloatStatus < mode;
        FloatStatus = mode;
        float end = GetFloatScale(mode), seconds = (rising ? 0.24f : 0.12f) * MathF.Abs(end - FloatScale);
        Func<float, float> ease = rising ? Ease.OutSine : Ease.InQuad;
        _floatScaleTween?.Kill();
        _floatScaleTween = Tween.To(() => FloatScale, scale =>
        {
            FloatScale = scale;
            _view?.SetDirty();
        }, end, seconds).Ease(ease).OnComplete(() => _floatScaleTween = null);
        _floatProgressTween?.Kill();
        _floatProgressTween = Tween.To(() => FloatProgress, progress =>
        {
            FloatProgress = progress;
            _view?.SetDirty();
        }, mode == FloatMode.Bottom ? 0 : 1, seconds).Ease(ease).OnComplete(() => _floatProgressTween = null);
    }

    public void OnPick(PointerEvent e)
    {
        PieceSounds.PlayEffect("jigsaw_piece_pick_audio");
        _takenFrom = _container.Panel2ScreenPos(ShownPos);
        foreach (var meta in _meta.Group)
        {
            if (meta.Pen is not { } pen) continue;
            pen.PickPen = this;
            pen.SetFloatStatus(FloatMode.Pick);
        }
    }

    public void OnDrop(PointerEvent e)
    {
        var mode = _container is JigsawPanel && EnableHangingFloat() ? FloatMode.Hang : FloatMode.Bottom;
        foreach (var meta in _meta.Group) meta.Pen?.SetFloatStatus(mode);
    }

    /// <summary>Draws the group above every other piece.</summary>
    public void Focus()
    {
        foreach (var meta in _meta.Group)
        {
            if (meta.Pen?._view is { } view && view.Alive() && !view.IsFinished) view.Owner.SiblingIndex = int.MaxValue;
        }
    }

    /// <summary>The group shows the ring of light from the pointer.</summary>
    public void SetTouchBlend(float blend)
    {
        foreach (var meta in _meta.Group) meta.Pen?._view?.SetTouchBlend(blend);
    }
}
