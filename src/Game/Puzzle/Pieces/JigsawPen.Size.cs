namespace QuietPieces.Game.Puzzle;

// How large a piece is shown, and the room that it takes.
public sealed partial class JigsawPen
{
    private const float FocusGrowth = 1.1f;
    private readonly float _localHolderScaler;
    private ScaleMode _mode;

    public enum ScaleMode
    {
        /// <summary>On the board.</summary>
        Panel,

        /// <summary>In the tray.</summary>
        Holder,

        /// <summary>In the tray, while it is pressed.</summary>
        Focus,
    }

    private bool IsRound => _mgr.DifficultyInfo.ShapeType == JigsawShapeType.Round;

    public void SetScaleMode(ScaleMode mode, bool force = false)
    {
        if (mode == _mode && !force) return;
        _mode = mode;
        TweenSize(GetBoardSize(mode));
    }

    /// <summary>At once, in a window in which the board has another scale.</summary>
    public void FitSize()
    {
        _tweenSizeDelta?.Kill();
        SetSize(GetBoardSize(_mode));
    }

    /// <summary>In units of the board, or of the tray.</summary>
    public Vector2 GetTargetSize(ScaleMode mode)
    {
        var size = _meta.PanelSize;
        if (mode == ScaleMode.Panel) return size;
        if (IsRound) return size * _localHolderScaler * (mode == ScaleMode.Focus ? FocusGrowth : 1);
        float height = _mgr.DisplayPenHolderHeight;
        return mode switch
        {
            ScaleMode.Holder => new(height * size.X / size.Y, height),
            ScaleMode.Focus => new Vector2(height * size.X / size.Y, height) * FocusGrowth,
            _ => throw new ArgumentOutOfRangeException(nameof(mode)),
        };
    }

    /// <summary>Always in units of the board: so a piece is as large as it was when it changes sides.</summary>
    private Vector2 GetBoardSize(ScaleMode mode) => mode == ScaleMode.Panel ? GetTargetSize(mode) : GetTargetSize(mode) / JigsawConfig.BoardScale;

    /// <summary>Its slot in the tray, with the gap.</summary>
    public float GetLayoutWidth()
    {
        float gap = IsRound ? QelXMaster.GameConfigIntValue("circle_jigsaw_piece_interval", 60) : 40;
        var shown = GetTargetSize(ScaleMode.Holder);
        return gap + (IsAcross ? shown.Y : shown.X);
    }

    /// <summary>On the screen: the whole quad, or the piece without its tabs.</summary>
    public Rect GetRect(bool viewBox)
    {
        var half = HalfBox(viewBox ? _meta.PanelSize : _meta.ColliderSize) * _container.BoardUnit;
        return Rect.FromCorners(_container.Panel2ScreenPos(_localPos - half), _container.Panel2ScreenPos(_localPos + half));
    }

    /// <summary>On the screen, around its whole group.</summary>
    public Rect GetBoundRect()
    {
        Vector2 min = new(1e10f), max = new(-1e10f);
        float unit = _container.BoardUnit;
        foreach (var meta in _meta.Group)
        {
            if (meta.Pen is not { } pen) continue;
            var half = pen.HalfBox(meta.ColliderSize) * unit;
            min = Vector2.Min(min, pen._localPos - half);
            max = Vector2.Max(max, pen._localPos + half);
        }

        return Rect.FromCorners(_container.Panel2ScreenPos(min), _container.Panel2ScreenPos(max));
    }

    private bool IsAcross => _meta.Direct is JigsawItemMeta.DirectionState.Top or JigsawItemMeta.DirectionState.Bottom;

    private Vector2 HalfBox(Vector2 size) => (IsAcross ? new(size.Y, size.X) : size) / 2;

    /// <summary>Round pieces differ in size: the small ones stay a little smaller in the tray, too.</summary>
    private float FindHolderScale()
    {
        float priority = QelXMaster.GameConfigIntValue("alien_jigsaw_piece_zoom_priority", 20) / 100f, height = _mgr.DisplayPenHolderHeight;
        return MathF.Min(height / _meta.PanelSize.Y, height / _meta.PanelSize.X) * priority + _mgr.HolderNormalScale * (1 - priority);
    }
}
