namespace QuietPieces.Game.Workbench;

/// <summary>What rooms are built of.</summary>
public static class RoomParts
{
    public static SceneObject Words(this SceneObject parent, string text, float size = 36, Color? color = null, Anchor align = Anchor.Center)
    {
        var label = parent.Child("Text").Size(600, size * 1.4f);
        return label.With<Label>(l =>
        {
            if (Assets.Load<Font>("ResArt/Font/nunito-700") is { } font) l.Font = font;
            (l.Text, l.FontSize, l.Color, l.Align, l.RaycastTarget) = (text, size, color ?? Tokens.Ink, align, false);
        });
    }

    public static SceneObject Box(this SceneObject parent, string name, float width, float height, Color color, float radius = 28) =>
        parent.Child(name).Size(width, height).With<Image>(i => (i.Color, i.Radius) = (color, radius));

    /// <summary>Shrinks a little while pressed.</summary>
    public static SceneObject Button(this SceneObject parent, string text, float width, float height, Action clicked, Color? color = null)
    {
        var button = parent.Box(text, width, height, color ?? Tokens.Teal).With<RoomButton>(b => b.Clicked = clicked);
        button.Words(text, 34, Color.White).Stretch();
        return button;
    }

    /// <summary>The original of a picture; null where it doesn't ship.</summary>
    public static Texture? Picture(string id)
    {
        string path = Path.Combine(Assets.Folder, "content", "ab", id + "_a");
        if (!File.Exists(path) || Bundle.Open(new AbFileStream(path, PaintUtils.GetHashByte(id), FileMode.Open, FileAccess.Read)) is not { } bundle) return null;
        var picture = bundle.Load<Texture>("original");
        bundle.Close(destroyAssets: false);
        return picture;
    }

    private sealed class RoomButton : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public Action? Clicked;

        public void OnPointerDown(PointerEvent e) => Transform.ScaleTo(0.96f, 0.08f);

        public void OnPointerUp(PointerEvent e) => Transform.ScaleTo(1, 0.15f);

        public void OnPointerClick(PointerEvent e) => Clicked?.Invoke();
    }
}
