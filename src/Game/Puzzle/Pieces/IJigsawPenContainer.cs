namespace QuietPieces.Game.Puzzle;

/// <summary>Holds pieces: the tray, or the board. Places are in its own units, with the origin at its top left.</summary>
public interface IJigsawPenContainer
{
    SceneObject GetViewParent();

    /// <summary>Lies below every view.</summary>
    SceneObject GetShadowParent();

    void Add(JigsawPen pen);

    void Remove(JigsawPen pen);

    void OnBeginDrag(JigsawPen pen, PointerEvent e);

    void OnDrag(JigsawPen pen, PointerEvent e);

    void OnEndDrag(JigsawPen pen, PointerEvent e);

    void OnPointerDown(JigsawPen pen, PointerEvent e);

    void OnPointerUp(JigsawPen pen, PointerEvent e);

    Vector2 Panel2ScreenPos(Vector2 local);

    Vector2 Screen2PanelPos(Vector2 screen);

    Matrix3x2 LocalToWorldMatrix { get; }

    /// <summary>How long a unit of the board is in its own.</summary>
    float BoardUnit { get; }
}
