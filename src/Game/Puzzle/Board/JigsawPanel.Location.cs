namespace QuietPieces.Game.Puzzle;

// The board moves so that the part which is being played lies in the middle.
public sealed partial class JigsawPanel
{
    public static Vector2 GetStageLocation(IJigsawShapeInfo shape, JigsawDifficultyFragment part)
    {
        var center = part.GetBoundBox(shape).Center;
        return (new Vector2(0.5f, -0.5f) - center) * JigsawConfig.PanelSize;
    }

    public Vector2 GetStageLocation(JigsawDifficultyFragment part) => GetStageLocation(_metaMgr.PictureInfo, part);

    public void SetLocation(Vector2 location)
    {
        _location = location;
        Refresh();
        foreach (var pen in _displayPens) pen.OnContainerPosChange();
        PostSetLocation();
    }

    public void OnStageChange(JigsawDifficultyFragment part)
    {
        _fragment = part;
        if (!_init) return;
        var target = GetStageLocation(part);
        if (part.Index < 1)
        {
            SetLocation(target);
        }
        else
        {
            _locationTweener?.Kill();
            _locationTweener = new Sequence().Interval(0.2f)
                .Append(Tween.To(() => _location, SetLocation, target, 0.3f).Ease(Ease.InOutCubic))
                .OnComplete(() => _locationTweener = null).BindTo(Owner);
        }

        _highLight.SetFragment(part);
        _highLight.SetVisible(!part.IsLast(), fade: true);
    }

    /// <summary>Loose pieces are pushed back into sight, finished ones get a view only while they can be seen.</summary>
    private void PostSetLocation()
    {
        if (!_needPostSetLocation) return;
        foreach (var pen in _displayPens)
        {
            var meta = pen.GetMeta();
            if (meta.Finished)
            {
                RecycleUnVisible(pen);
                continue;
            }

            // A saved game comes back as it was: a group that joined or turned at the edge may reach outside.
            if (!_init && GetBoundRect().Overlaps(pen.GetBoundRect())) continue;
            var before = meta.PanelPos;
            SetPenPosWithClamp(pen, before);
            if (meta.PanelPos != before) _metaMgr.SaveProgressAsync(meta.Group);
        }
    }

    private void RecycleUnVisible(JigsawPen pen)
    {
        if (pen.GetRect(viewBox: true).Overlaps(GetBoundRect()))
        {
            if (pen.IsViewEmpty) pen.BindView(_metaMgr.ViewPool.Rent());
        }
        else if (pen.UnBindView() is { } view)
        {
            _metaMgr.ViewPool.Back(view);
        }
    }
}
