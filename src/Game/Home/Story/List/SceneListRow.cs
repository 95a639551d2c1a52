namespace QuietPieces.Game.Home;

/// <summary>Two chapters side by side, where a window is wide enough.</summary>
public sealed class SceneListRow : ViewHolder
{
    /// <summary>Of its width.</summary>
    private const float PictureHeight = 0.396f;
    [Setting] public List<SceneListItem> Cells = [];
    [Setting] public float Gap, LowestPicture, HighestPicture;

    public override float GetSize(object? meta) =>
        Math.Clamp(Cells[0].Transform.Rect.Width * PictureHeight, LowestPicture, HighestPicture) + SceneListTemplates.WordsHeight + Gap;

    public override void OnCacheIn() => Cells.ForEach(static cell => cell.OnCacheIn());

    /// <summary>The pictures fill their windows.</summary>
    protected override void OnRectChanged()
    {
        Transform.SizeDelta = Transform.SizeDelta with { Y = GetSize(null) };
        foreach (var cell in Cells)
        {
            var (picture, window) = (cell.cacheImage.Transform, cell.cacheImage.Owner.Parent!.Transform.Rect);
            float ratio = picture.SizeDelta.X / picture.SizeDelta.Y, width = MathF.Max(window.Width, window.Height * ratio);
            picture.SizeDelta = new Vector2(width, width / ratio);
        }
    }
}
