using Corner = QuietPieces.Game.CorePlay.CorePlayButtonLayoutPosition;

namespace QuietPieces.Game.CorePlay;

// A wide window: the buttons stand at its very edges, one below the other.
public sealed partial class CorePlayButtonLayoutManager
{
    private const float Gap = 18;

    /// <summary>Below the hint button, which is larger, and has words of its own there.</summary>
    private const float GapAfterHint = 114;

    /// <summary>More air than a corner of the canvas has.</summary>
    private const float Inset = 14;

    /// <summary>Stays free around the buttons.</summary>
    private const float Around = 16;

    /// <summary>What the buttons of a corner cover, on the screen. Nothing in a window without columns.</summary>
    public Rect? GetCovered(Corner corner)
    {
        if (!WideTable.IsOn || _rows[corner] is not { Count: > 0 } column || _buttonLayoutPanel is not { } panel) return null;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var button in column)
        {
            Vector2 half = button.GetSize() / 2, at = _corePlayButtonLayouts[button];
            (min, max) = (Vector2.Min(min, at - half), Vector2.Max(max, at + half));
        }

        var strip = panel.GetCurrentPanel(column[0]);
        var (area, middle) = (strip.Rect, strip.Rect.Center.Y);
        bool isRight = corner is Corner.TopRight or Corner.BottomRight;
        var (left, right) = isRight ? (area.Right - max.X, area.Right - min.X) : (area.X + min.X, area.X + max.X);
        var toScreen = strip.LocalToWorld * Screen.WorldToScreen;
        var around = new Vector2(Around);
        return Rect.FromCorners(Vector2.Transform(new(left, middle + min.Y), toScreen) - around, Vector2.Transform(new(right, middle + max.Y), toScreen) + around);
    }

    /// <summary>How far the strips go on beyond the canvas.</summary>
    private static (float Left, float Right, float Top) Beyond()
    {
        if (!WideTable.IsOn) return default;
        var window = Screen.Window;
        return (-window.X - Inset, window.Right - Screen.Width - Inset, -Inset);
    }

    /// <summary>Happens by itself. Whoever places something beside the buttons asks for it before.</summary>
    public void OnWindowChanged()
    {
        RefreshOffset(_bottom);
        foreach (var (corner, row) in _rows)
        {
            foreach (var button in row) button.OnWindowChanged();
            UpdateLayoutPositions(row, corner);
        }
    }

    /// <summary>The first stands where it stands in a row. At the lower edge a column grows upwards.</summary>
    private Vector2 PlaceInColumn(List<ICorePlayButtonLayout> column, Corner corner, int index)
    {
        bool isLeft = corner is Corner.TopLeft or Corner.BottomLeft, isTop = corner is Corner.TopLeft or Corner.TopRight;
        float widest = 0, y = 0;
        foreach (var button in column) widest = MathF.Max(widest, button.GetSize().X);
        for (int i = 1; i <= index; i++)
        {
            float gap = column[i - 1].GetPriority() == CorePlayButtonLayoutPositionPriority.Prop ? GapAfterHint : Gap;
            y += (column[i - 1].GetSize().Y + column[i].GetSize().Y) / 2 + gap;
        }

        // What is higher than its strip begins at the strip's edge.
        float strip = _buttonLayoutPanel!.GetCurrentPanel(column[0]).Rect.Height;
        y += MathF.Max(0, (column[0].GetSize().Y - strip) / 2 + Inset);
        return new((isLeft ? _layoutBuilder.LeftSideSpacing : _layoutBuilder.RightSideSpacing) + widest / 2, isTop ? -y : y);
    }
}
