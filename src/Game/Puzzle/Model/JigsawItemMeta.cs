namespace QuietPieces.Game.Puzzle;

/// <summary>One piece of the puzzle that is open: where it lies, how it is turned, and who it is joined with. Knows no screen.</summary>
public sealed partial class JigsawItemMeta : IEquatable<JigsawItemMeta>, IComparable<JigsawItemMeta>
{
    public const int RotateOrderLenght = 4;
    public const float RotateTime = 0.33f;

    /// <summary>A tap turns a piece on to the next of these. Saved directions are places in this list.</summary>
    public static readonly DirectionState[] RotatesOrder = [DirectionState.Right, DirectionState.Bottom, DirectionState.Left, DirectionState.Top];

    private readonly JigsawMetaMgr _mgr;
    private readonly bool _rotateMode;
    private readonly MetaType _metaType;
    private List<JigsawItemMeta>? _alone;
    private Vector2 _panelPos;
    private int _directionId;

    public JigsawItemMeta(int id, JigsawMetaMgr mgr, int order, bool rotateMode)
    {
        (ID, _mgr, Order, _rotateMode) = (id, mgr, order, rotateMode);
        var shape = mgr.PictureInfo;
        _metaType = shape.GetMetaType(id);
        PanelSize = shape.GetPanelSize(id) * JigsawConfig.PanelSize;
        ColliderSize = shape.GetColliderSize(id) * JigsawConfig.PanelSize;
        AimLocalPos = shape.GetAimPos(id) * JigsawConfig.PanelSize;
    }

    public enum LocationState
    {
        /// <summary>In the tray.</summary>
        Scroll,

        /// <summary>Loose on the board.</summary>
        PanelNotFinished,

        PanelFinished,
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public enum DirectionState
    {
        Right = 0,
        Top = 90,
        Left = 180,
        Bottom = 270,
    }

    public int ID { get; }

    /// <summary>Place in the tray.</summary>
    public int Order { get; }

    /// <summary>The part that it belongs to.</summary>
    public JigsawDifficultyFragment Fragment { get; set; } = null!;

    /// <summary>What shows it; null while nothing does.</summary>
    public JigsawPen? Pen { get; set; }

    /// <summary>Head of its group; null before it first reaches the board.</summary>
    public JigsawItemMeta? FirstLinkMeta { get; set; }

    public LocationState LocationStatus { get; private set; }

    /// <summary>In board units; means something only on the board.</summary>
    public Vector2 PanelPos
    {
        get => _panelPos;
        set => SetPanelPos(value);
    }

    public Vector2 PanelSize { get; }

    public Vector2 ColliderSize { get; }

    /// <summary>Its place in the finished picture, in board units.</summary>
    public Vector2 AimLocalPos { get; }

    public DirectionState Direct => RotatesOrder[_directionId];

    public int DirectIndex => _directionId;

    public bool IsRight => Direct == DirectionState.Right;

    public bool RotateLock => !_rotateMode || LocationStatus != LocationState.PanelNotFinished;

    public bool Finished => LocationStatus == LocationState.PanelFinished;

    public bool IsBorder => _metaType.HasFlag(MetaType.Border);

    public MetaType GetMetaType => _metaType;

    /// <summary>The pieces that it is joined with, itself among them. The live list: it isn't to be changed here.</summary>
    internal List<JigsawItemMeta> Group => _mgr.FindGroup(this) ?? (_alone ??= [this]);

    public static bool operator ==(JigsawItemMeta? a, JigsawItemMeta? b) => ReferenceEquals(a, b) || (a is not null && b is not null && a.ID == b.ID);

    public static bool operator !=(JigsawItemMeta? a, JigsawItemMeta? b) => !(a == b);

    public JigsawItemMeta[] GetLinkedMetas() => [.. Group];

    public bool IsLinked() => Group.Count > 1;

    public int[] GetNearID() => [.. _mgr.PictureInfo.GetNearID(ID)];

    public bool IsIndexNear(JigsawItemMeta other) => _mgr.PictureInfo.GetNearID(ID).Contains(other.ID);

    public int[] GetNearWithDistance(int distance, Func<int, IEnumerable<int>> next) => JigsawUtility.GetNearWithDistance(ID, distance, next);

    public bool Equals(JigsawItemMeta? other) => this == other;

    public override bool Equals(object? obj) => Equals(obj as JigsawItemMeta);

    public override int GetHashCode() => ID;

    public int CompareTo(JigsawItemMeta? other) => other is null ? 1 : ID.CompareTo(other.ID);

    public override string ToString() => $"Piece {ID}, {LocationStatus}";
}
