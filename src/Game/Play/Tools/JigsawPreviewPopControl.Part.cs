namespace QuietPieces.Game.Play;

// A large puzzle: the part on the table is marked, and a click shows it alone, as large as the window.
public sealed partial class JigsawPreviewPopControl
{
    private const float FrameLine = 7, PartTime = 0.32f;
    [Setting] public RectTransform window = null!;
    [Setting] public SceneObject mark = null!;
    [Setting] public Image partFrame = null!;
    [Setting] public RectTransform partPrint = null!;
    [Setting] public RawImage partImage = null!;
    [Setting] public RectTransform corner = null!;

    /// <summary>Of the picture. Null if the puzzle has only one.</summary>
    private Rect? _part;
    private bool _isAlone;

    /// <summary>1 when the part is shown alone.</summary>
    private float _alone;
    private Tween? _changing;

    /// <summary>Of the card around the picture.</summary>
    private float Margin => Math.Clamp(0.024f * _side, 16, 28);

    /// <summary>A part may be narrower than the picture. Then the window is, too, and stays below the pointer: from there it is clicked again. As a share of the window, from its middle.</summary>
    private Vector2 _clicked;

    /// <summary>From the middle of the whole picture to that of what is shown.</summary>
    private Vector2 Aside => _clicked * (new Vector2(_side) - Transform.SizeDelta);

    private Vector2 ShownPlace => Transform.AnchoredPosition - Aside;

    public void OnFragmentChange(JigsawDifficultyFragment part)
    {
        // y runs from -1 to 0 there.
        var box = part.GetBoundBox(_metaMgr.PictureInfo);
        box = box with { Y = box.Y + 1 };
        bool isAll = part.FragmentCount() == 1, showsSquare = QelXMaster.GameConfigBoolValue("jigsaw_preview_thumbnail_segment_switch");
        _part = isAll || showsSquare ? null : box;
        mark.Active = _part is not null;
        if (_part is null) _alone = 0;
        previewImage.Uv = showsSquare ? SquareAround(box) : new Rect(0, 0, 1, 1);
        Arrange();
    }

    private static Rect SquareAround(Rect part)
    {
        float side = part.Height, x = Math.Clamp(part.Center.X, side / 2, 1 - side / 2), y = Math.Clamp(part.Center.Y, side / 2, 1 - side / 2);
        return new(x - side / 2, y - side / 2, side, side);
    }

    private void ShowPartAlone(bool alone, Vector2 clicked)
    {
        if (_part is null) return;
        _place = ShownPlace;
        if (alone && _alone == 0) _clicked = (clicked - OnScreen.Center) / _side;
        _isAlone = alone;
        // The whole picture is often wider.
        _owesRoom |= !alone;
        _changing?.Kill();
        _changing = Tween.To(() => _alone, share =>
        {
            _alone = share;
            Show();
        }, alone ? 1 : 0, PartTime).Ease(Ease.OutCubic).BindTo(Owner);
    }

    /// <summary>Everything in its size and place. The marked part lies above the picture, and grows out of it until only the part is there.</summary>
    private void Show()
    {
        var part = _part ?? new Rect(0, 0, 1, 1);
        float margin = Margin, side = _side - 2 * margin;
        Vector2 whole = new(side), alone = part.Size * (side / MathF.Max(part.Width, part.Height)), shown = Vector2.Lerp(whole, alone, _alone);
        Transform.SizeDelta = shown + new Vector2(2 * margin);
        (window.OffsetMin, window.OffsetMax) = (new(margin), new(-margin));
        var aside = Aside;
        Transform.AnchoredPosition = _place + aside;
        Transform.AnchoredPosition += _metaMgr.Panel.WayInside(OnScreen.Grow(Cross), default);
        var picture = previewImage.Transform;
        (picture.SizeDelta, picture.AnchoredPosition) = (whole, -aside);
        if (_part is null) return;
        float line = FrameLine * (1 - _alone);
        var frame = partFrame.Transform;
        frame.SizeDelta = Vector2.Lerp(part.Size * side, alone, _alone);
        frame.AnchoredPosition = Vector2.Lerp((part.Center - new Vector2(0.5f)) * side, _clicked * (whole - alone), _alone) - aside;
        partFrame.Color = Color.White.WithAlpha(1 - _alone);
        (partPrint.OffsetMin, partPrint.OffsetMax) = (new(line), new(-line));
        partImage.Uv = part.Grow(-line / side);
    }
}
