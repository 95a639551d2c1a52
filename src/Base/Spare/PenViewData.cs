namespace QuietPieces.Base.Spare;

/// <summary>What the view of a piece can be doing.</summary>
public enum PenViewStateMachineType
{
    Null,
    Appear,
    Disappear,
    Idle,
    Retract,
    Tap,
    DrawOnePiece,
    Normal,
    Select,
    Finished,
}

/// <summary>A layer of the view of a piece: whether it is there, how large, and where.</summary>
public readonly record struct PenViewLayer(bool Enable, float Scale, float Width, float Height, float CenterX, float CenterY);

/// <summary>How the view of a piece looks in one of its states.</summary>
public abstract record PenViewObject
{
    public int version { get; init; }

    public float waveAmp { get; init; }

    public bool buttonEnable { get; init; }

    public PenViewLayer foreground { get; init; }

    public PenViewLayer background { get; init; }

    public PenViewLayer text { get; init; }

    public float textAlpha { get; init; }
}

public sealed record PenViewAnimationObject(PenViewStateMachineType stateMachineType, Clip? animationClip) : PenViewObject;

public sealed record PenViewStateObject(PenViewStateMachineType stateType, Sprite? foregroundImage, Sprite? backgroundImage) : PenViewObject;
