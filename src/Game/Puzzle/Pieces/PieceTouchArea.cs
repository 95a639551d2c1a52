namespace QuietPieces.Game.Puzzle;

/// <summary>The rectangle around a piece. Of several under the pointer the one is touched whose outline lies there, not the one on top.</summary>
public sealed class PieceTouchArea : Empty4Raycast
{
    private JigsawPenView? _view;

    public override bool Accepts(Vector2 screen)
    {
        _view ??= Owner.Get<JigsawPenView>();
        return _view is null || ReferenceEquals(FindTouched(screen), _view);
    }

    /// <summary>Without an outline under the pointer, the topmost rectangle counts. Finished pieces have a parent of their own, below the others.</summary>
    private JigsawPenView? FindTouched(Vector2 screen)
    {
        JigsawPenView? topmost = null;
        var siblings = Owner.Parent!.Children;
        for (int i = siblings.Count - 1; i >= 0; i--)
        {
            if (!siblings[i].Active || siblings[i].Get<JigsawPenView>() is not { } view || !Screen.Contains(view.Transform, screen)) continue;
            if (view.IsUnderOutline(screen)) return view;
            topmost ??= view;
        }

        return topmost;
    }
}
