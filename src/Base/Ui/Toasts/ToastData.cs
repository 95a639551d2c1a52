namespace QuietPieces.Base.Ui;

public enum ToastShowAnimationType
{
    Alpha,
    AlphaWithZoom,
}

/// <summary>Some kinds have a second place, for pages that need the first.</summary>
public enum ToastPositionType
{
    Default,
    Type0,
    Type1,
    Type2,
    Type3,
    External,
}

public enum BaseToastType
{
    /// <summary>Rises while it shows.</summary>
    Bubble,

    /// <summary>Stays in its place.</summary>
    Guide,
}

/// <summary>One showing of a toast. A colour that is all zero leaves the look as it is.</summary>
public class BaseDataToast
{
    public BaseDataToast() { }

    public BaseDataToast(int contentID, string defaultStr = "", float duration = 3, Color bgColor = default, ToastPositionType positionType = ToastPositionType.Default)
        : this(QelLanguage.GetTextWithId(contentID, defaultStr), duration, positionType) => BgColor = bgColor;

    public BaseDataToast(string contentStr, float duration = 3, ToastPositionType positionType = ToastPositionType.Default) =>
        (content, showTime, toastPositionType) = (contentStr, duration, positionType);

    public string content { get; set; } = "";

    /// <summary>In seconds, without coming and going.</summary>
    public float showTime { get; set; } = 3;

    public ToastShowAnimationType animationType { get; set; } = ToastShowAnimationType.AlphaWithZoom;

    public Color BgColor { get; set; }

    public Color TextColor { get; set; }

    public ToastPositionType toastPositionType { get; set; }
}

/// <summary>A short one, at a place in the world.</summary>
public sealed class PositionToast(string content, Vector2 position = default, float showTime = 1.14f) : BaseDataToast(content, showTime)
{
    public Vector2 GetPosition() => position;
}

/// <summary>A bubble that points at something.</summary>
public sealed class CommonHintDataToast(string contentStr, float duration = 3, ToastPositionType positionType = ToastPositionType.Default) : BaseDataToast(contentStr, duration, positionType)
{
    public HintStyle CurrentStyle { get; set; } = HintStyle.AtLeftBottom;

    public RectTransform? Target { get; set; }

    public Vector2 Offset { get; set; }
}

/// <summary>On which side of its target a bubble lies, and where its horn sits.</summary>
public sealed class HintStyle
{
    public static readonly HintStyle AtLeftBottom = new(new(1, 1), new(1, 1), new(1, -1), new(1, 1), new(-63, 0));
    public static readonly HintStyle AtRightBottom = new(new(0, 1), new(0, 1), new(1, -1), new(0, 1), new(63, 0));
    public static readonly HintStyle AtRightTop = new(new(0, 0), new(0, 1), new(1, 1), new(0, 0), new(63, 0));
    public static readonly HintStyle AtLeftTop = new(new(1, 0), new(1, 1), new(1, 1), new(1, 0), new(-63, 0));
    public static readonly HintStyle AtMiddleTop = new(new(0, 0.5f), new(1, 1), new(1, 1), new(1, 0), new(-310, 0));


    /// <summary>Left of a button at the right edge of a wide window, and the other way round.</summary>
    public static readonly HintStyle Left = new(new(1, 0.5f), new(0.5f, 1), new(1, 1), new(1, 0.5f), default) { HornAngle = 90 };
    public static readonly HintStyle Right = new(new(0, 0.5f), new(0.5f, 1), new(1, 1), new(0, 0.5f), default) { HornAngle = -90 };

    private HintStyle(Vector2 pivot, Vector2 hornPivot, Vector2 hornScale, Vector2 hornAnchors, Vector2 hornAnchorsPos) =>
        (Pivot, HornPivot, HornScale, HornAnchors, HornAnchorsPos) = (pivot, hornPivot, hornScale, hornAnchors, hornAnchorsPos);

    public Vector2 Pivot { get; }

    public Vector2 HornPivot { get; }

    public Vector2 HornScale { get; }

    public Vector2 HornAnchors { get; }

    public Vector2 HornAnchorsPos { get; }

    /// <summary>Other than 0 for a bubble beside its target.</summary>
    public float HornAngle { get; private init; }
}
