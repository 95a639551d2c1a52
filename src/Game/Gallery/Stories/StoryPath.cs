namespace QuietPieces.Game.Gallery;

/// <summary>In a wide window the pictures of a chapter lie on one path from left to right. Where there are more than four, it goes on below.</summary>
internal static class StoryPath
{
    private const int InRow = 4;

    /// <summary>Every other picture lies lower.</summary>
    private const float Low = 90, BelowRow = 60, Step = 52, Dot = 15;

    /// <summary>Puts the pictures there, from so far below the top of the page, and says where they end.</summary>
    public static float Lay(IReadOnlyList<StoryModeRowItem> pictures, float top, SceneObject path, Color color)
    {
        foreach (var dot in path.Children.ToArray()) dot.DestroyNow();
        const float side = StoryModeTemplate.WideSide;
        float edge = Screen.Window.Width / 2, pitch = Math.Clamp(edge * 0.39f, side + 100, side + 300), first = -(Math.Min(pictures.Count, InRow) - 1) * pitch / 2, end = top;

        void Lead(float from, float to, bool isOpen)
        {
            int count = (int)((to - from) / Step);
            for (int i = 0; i < count; i++)
            {
                float x = (from + to) / 2 + (i - (count - 1) / 2f) * Step, wave = (1 - MathF.Cos((x - first) / pitch * MathF.PI)) / 2;
                path.Child("Dot").Size(Dot, Dot).At(Anchor.Top, x, -top - side / 2 - wave * Low).Shape(color.WithAlpha(isOpen ? 0.9f : 0.4f), Dot / 2);
            }
        }

        for (int i = 0; i < pictures.Count; i++)
        {
            var picture = pictures[i];
            int column = i % InRow;
            if (column == 0 && i > 0) top = end + BelowRow;
            float x = first + column * pitch, y = top + column % 2 * Low;
            picture.StackWords();
            picture.Transform.AnchoredPosition = new Vector2(x, -y);
            end = MathF.Max(end, y + picture.Transform.Rect.Height);
            Lead(column == 0 ? -edge : x - pitch + side / 2, x - side / 2, picture.IsOpen);
            if (column == InRow - 1 || i == pictures.Count - 1) Lead(x + side / 2, edge, i < pictures.Count - 1 && pictures[i + 1].IsOpen);
        }

        return end;
    }
}
