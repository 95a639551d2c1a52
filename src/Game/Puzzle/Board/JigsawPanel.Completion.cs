namespace QuietPieces.Game.Puzzle;

public sealed partial class JigsawPanel
{
    private JigsawPanelCompletePieces? _completePieces;

    /// <summary>The whole picture comes to the middle, however large it was played.</summary>
    public Tween Tween2Center()
    {
        _locationTweener?.Kill();
        var move = new Sequence()
            .Insert(0, _bg.ScaleTo(JigsawConfig.GetDesignSize() / _size, 0.4f))
            .Insert(0, _bg.MoveTo(Vector2.Zero, 0.4f));
        _locationTweener = move.OnStep(PostSetLocation).BindTo(Owner);
        return move;
    }

    public Tween TweenBorderHighLight() => new Sequence()
        .Call(() =>
        {
            _borderHighLight.Color = _borderHighLight.Color.WithAlpha(0);
            _borderHighLight.Enabled = true;
        })
        .Append(_borderHighLight.FadeTo(0.8f, 0.6f).Ease(Ease.Linear))
        .Append(_borderHighLight.FadeTo(0, 0.6f).Ease(Ease.Linear));

    /// <summary>Finished pieces that lost their views while they were out of sight are drawn together from now on.</summary>
    public void ShowCompletePieces()
    {
        _needPostSetLocation = false;
        if (_completePieces.Alive()) return;
        var layer = _finishedTempParent.Owner.Child("CompletePieces").Stretch();
        layer.Transform.Pivot = new(0, 1);
        layer.SiblingIndex = 0;
        _completePieces = layer.Add<JigsawPanelCompletePieces>();
        _completePieces.Init(_metaMgr);
    }

    public void DirtyPieces()
    {
        if (_completePieces.Alive()) _completePieces.MarkDirty();
    }
}
