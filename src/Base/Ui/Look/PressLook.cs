namespace QuietPieces.Base.Ui;

/// <summary>How a button answers the hand: it gives way while pressed, and grows a little under the pointer.</summary>
public sealed class PressLook : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    private const float Pressed = 0.95f;
    private const float Seconds = 0.12f;
    private static PressLook? _latest;
    private bool _hovers;

    /// <summary>It shrank away from a pointer that rests on its edge.</summary>
    private bool _fled;

    static PressLook() => Statics.OnReset(static () => _latest = null);

    /// <summary>Its size under a pointer that doesn't press.</summary>
    [Setting] public float Hovered = 1.03f;

    /// <summary>Sinks onto the button's edge while pressed, and the button doesn't shrink.</summary>
    [Setting] public RectTransform? Face;

    /// <summary>Answers also while the game stands still.</summary>
    [Setting] public bool RealTime;

    /// <summary>Whatever was clicked stands there whole again at once: for a picture of its page.</summary>
    public static void LetGo()
    {
        if (_latest.Alive()) _latest.Stand();
    }

    /// <summary>Whether it still lies below this point of the screen when it has shrunk so far: towards its pivot, or towards another point of its own.</summary>
    public static bool StaysBelow(Vector2 place, RectTransform target, float scale, Vector2 towards = default) =>
        Screen.ToLocal(target, place, out var local) && target.Rect.Contains(towards + (local - towards) / scale);

    public void OnPointerDown(PointerEvent e)
    {
        _latest = this;
        // On its edge it stays as it is: the hand would let go beside it, and click nothing.
        float least = Face is null ? Pressed : 1;
        Show(StaysBelow(e.Position, Transform, least / Transform.LocalScale.X) ? least : Transform.LocalScale.X, down: true);
    }

    public void OnPointerUp(PointerEvent e) => Show(_hovers ? Hovered : 1, down: false);

    public void OnPointerEnter(PointerEvent e)
    {
        _hovers = true;
        // Else it would come and go for ever.
        if (e.Pressed is null && !(_fled && e.Delta == default)) Show(Hovered, down: false);
    }

    public void OnPointerExit(PointerEvent e)
    {
        _hovers = false;
        _fled = Hovered < 1 && e.Delta == default;
        Show(1, down: false);
    }

    protected override void OnDisable()
    {
        _hovers = false;
        Stand();
    }

    private void Stand()
    {
        Tween.Kill(this);
        Transform.LocalScale = Vector2.One;
        if (Face is not null) Face.AnchoredPosition = new Vector2(0, Tokens.MainButtonEdge / 2);
    }

    private void Show(float scale, bool down)
    {
        Tween.Kill(this);
        Run(Transform.ScaleTo(Face is null ? scale : MathF.Max(1, scale), Seconds));
        if (Face is not null) Run(Face.MoveYTo(down ? -Tokens.MainButtonEdge / 2 : Tokens.MainButtonEdge / 2, Seconds / 2));
    }

    private void Run(Tween tween)
    {
        tween.BindTo(this);
        if (RealTime) tween.Unscaled();
    }
}
