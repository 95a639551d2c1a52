namespace QuietPieces.Game.Workbench;

/// <summary>Nine hundred sprites of one picture, loose, to be dragged and turned: what a full board costs at least.</summary>
public sealed class PiecesRoom : Room
{
    public const int Side = 30;
    private const float Size = 62;

    public override void Build(SceneObject page)
    {
        var picture = RoomParts.Picture("1001") ?? Checks();
        float cell = (float)picture.Width / Side;
        var random = new Random(5);
        // A shared material makes all of them one mesh.
        var material = new Material("Default");
        for (int i = 0; i < Side * Side; i++)
        {
            var sprite = new Sprite(picture, new Rect(i % Side * cell, i / Side * cell, cell, cell));
            var piece = page.Child("Piece").Size(Size, Size).At(Anchor.Center, (random.NextSingle() - 0.5f) * 1380, (random.NextSingle() - 0.5f) * 1720);
            piece.With<Image>(image => (image.Sprite, image.Material) = (sprite, material)).With<Loose>();
        }
    }

    private static Texture Checks()
    {
        var texture = new Texture(Side * 2, Side * 2);
        texture.SetPixels(new RectInt(0, 0, Side * 2, Side * 2), [.. Enumerable.Range(0, Side * Side * 4).Select(static i => (Color32)((i + i / (Side * 2)) % 2 == 0 ? Tokens.Teal : Tokens.Gold))]);
        return texture;
    }

    /// <summary>Comes to the front and follows the hand; a click turns it.</summary>
    private sealed class Loose : Component, IPointerDown, IPointerClick, IBeginDrag, IDrag
    {
        public void OnPointerDown(PointerEvent e) => Owner.SiblingIndex = int.MaxValue;

        public void OnPointerClick(PointerEvent e)
        {
            if (!e.Dragging) Transform.RotateTo(Transform.LocalRotation - 90, 0.2f);
        }

        public void OnBeginDrag(PointerEvent e) { }

        public void OnDrag(PointerEvent e) => Transform.LocalPosition += e.Delta;
    }
}
