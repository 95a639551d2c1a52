namespace QuietPieces.Game.Workbench;

/// <summary>Nine hundred sprites of one picture, loose, to be dragged and turned: what a full board costs at least.</summary>
public sealed class PiecesRoom : Room
{
    public const int Side = 30;
    private const float Size = 62;

    public override void Build(SceneObject page)
    {
        var random = new Random(5);
        Lay(page, Enumerable.Range(0, Side * Side).Select(_ => new Rect((random.NextSingle() - 0.5f) * 1380 - Size / 2, (random.NextSingle() - 0.5f) * 1720 - Size / 2, Size, Size)));
    }

    /// <summary>One sprite for each of these places around the middle of the page.</summary>
    private static void Lay(SceneObject page, IEnumerable<Rect> places)
    {
        var picture = RoomParts.Picture("1001") ?? Checks();
        float cell = (float)picture.Width / Side;
        // A shared material makes all of them one mesh.
        var material = new Material("Default");
        foreach (var (i, place) in places.Index())
        {
            var sprite = new Sprite(picture, new Rect(i % Side * cell, i / Side * cell, cell, cell));
            var piece = page.Child("Piece").Size(place.Width, place.Height).At(Anchor.Center, place.Center.X, place.Center.Y);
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
