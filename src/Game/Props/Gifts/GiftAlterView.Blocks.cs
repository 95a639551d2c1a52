namespace QuietPieces.Game.Props;

/// <summary>The motions, in seconds and canvas units.</summary>
public abstract partial class GiftAlterView
{
    private Tween? _loopTween;
    private Tween? _propBgLoop;

    /// <summary>Called once, when the box stands still after its next hop.</summary>
    protected Action? boxJumpComplete { get; set; }

    /// <summary>Nothing is seen yet.</summary>
    protected void InitAnim()
    {
        this.Part<RectTransform>("PopupPanel").AnchoredPosition = new Vector2(0, -Screen.Height - GiftCard.Height);
        textGroup.Transform.AnchoredPosition = _titlePos - new Vector2(0, 172);
        (textGroup.Alpha, propGroup.Alpha, claimGroup.Alpha) = (0, 0, 0);
        rootImage.SetAlpha(0);
        cancelText.SetAlpha(0);
        boxBottom.SetAlpha(0);
        boxTop.SetAlpha(0);
        if (propBg is not null)
        {
            propBg.SetAlpha(0);
            propBg.Transform.LocalScale = Vector2.Zero;
        }

        (propTrans.AnchoredPosition, propTrans.LocalScale, propTrans.LocalRotation) = (_propPos - new Vector2(0, 140), new Vector2(0.2f),
            -120);
    }

    /// <summary>With the card that it stands on.</summary>
    protected Sequence ShowTitleFadeIn() => new Sequence().Interval(0.01f).Call(() => GiftCard.Rise(Owner))
        .Append(textGroup.Transform.MoveYTo(_titlePos.Y, 0.233f).Ease(Ease.OutCubic))
        .Join(textGroup.FadeTo(1, 0.233f).Ease(Ease.OutCubic));

    protected Sequence ShowTitleFadeOut() => new Sequence().Append(textGroup.FadeTo(0, 0.233f).Ease(Ease.OutCubic));

    protected Sequence ShowButtonFadeIn() => new Sequence()
        .Append(claimGroup.FadeTo(1, 0.166f)).Join(claim.Transform.ScaleTo(1.1f, 0.166f)).Append(claim.Transform.ScaleTo(1, 0.233f))
        .Append(cancelText.FadeTo(0.8f, 0.466f)).Call(StartLoopTween).Call(() => EnableButtons(true));

    protected Sequence ShowButtonFadeOut() => new Sequence().Append(claimGroup.FadeTo(0, 0.166f)).Join(cancelText.FadeTo(0, 0.166f));

    /// <summary>Title and buttons, with time between them for what happens in the middle.</summary>
    protected Sequence ShowBaseAnim() => new Sequence().Append(ShowTitleFadeIn()).Interval(1.566f).Append(ShowButtonFadeIn());

    /// <summary>The button breathes, and light runs over it.</summary>
    protected void StartLoopTween()
    {
        particle.Play();
        var place = highLight.AnchoredPosition;
        _loopTween = ShowClaimSizeLoop().Insert(1, highLight.MoveXTo(800, 0.7f)).CallAt(0.25f, () =>
        {
            highLight.AnchoredPosition = place;
            particle.Play();
        }).Loops(-1).BindTo(this);
    }

    protected Sequence ShowClaimSizeLoop() => Stretch(
        claimGroup.Transform, (0.8f, 0.9f, 0.28f), (1.05f, 1, 0.15f), (0.9f, 1.1f, 0.15f), (1.05f, 0.95f, 0.133f), (0.97f, 1.03f, 0.15f),
        (1.03f, 0.97f, 0.15f), (1, 1, 0.133f));

    /// <summary>A hint rises out of the box, turning.</summary>
    protected Sequence ShowPropFadeIn()
    {
        var rise = new Sequence().Append(propGroup.FadeTo(1, 0.266f)).Join(propTrans.MoveTo(_propPos + new Vector2(0, 173), 0.266f))
            .Join(propTrans.ScaleTo(1, 0.533f)).Join(propTrans.RotateTo(0, 0.533f)).Insert(0.266f, propTrans.MoveTo(_propPos, 0.266f));
        return propBg is null ? rise : AddLight(rise);
    }

    /// <summary>A picture rises out of the box.</summary>
    protected Sequence ShowImageFadeIn()
    {
        (propTrans.AnchoredPosition, propTrans.LocalScale) = (_propPos - new Vector2(0, 44), Vector2.Zero);
        var rise = new Sequence().Append(propGroup.FadeTo(1, 0.266f)).Join(propTrans.MoveTo(_propPos + new Vector2(0, 157), 0.266f))
            .Join(propTrans.ScaleTo(1, 0.533f).Ease(Ease.InOutCubic)).Join(propTrans.RotateTo(0, 0.533f))
            .Insert(0.266f, propTrans.MoveTo(_propPos, 0.266f));
        return propBg is null ? rise : AddLight(rise);
    }

    /// <summary>The box drops in.</summary>
    protected Sequence ShowBoxFadeIn()
    {
        var box = boxBottom.Transform;
        (box.AnchoredPosition, box.LocalScale) = (_boxBottomPos - new Vector2(0, 280), new Vector2(0.5f));
        return new Sequence().Interval(0.1f).Append(box.MoveTo(_boxBottomPos + new Vector2(0, 31), 0.132f))
            .Join(box.ScaleTo(new Vector2(0.8f, 1.1f), 0.132f)).Join(boxBottom.FadeTo(1, 0.133f)).Join(boxTop.FadeTo(1, 0.133f))
            .Append(box.MoveTo(_boxBottomPos, 0.2f)).Join(box.ScaleTo(new Vector2(1.1f, 0.8f), 0.2f)).Append(box.ScaleTo(1, 0.183f));
    }

    /// <summary>The box jumps in from a place on the screen.</summary>
    protected Sequence ShowBoxJumpIn(Vector2 startPos, Sequence titleSeq)
    {
        var box = boxBottom.Transform;
        Screen.ToLocal(box.Owner.Parent!.Transform, startPos, out var from);
        boxGroup.IgnoreParents = true;
        (box.LocalPosition, box.LocalScale) = (from, new Vector2(0.2f));
        var start = box.AnchoredPosition;
        return new Sequence().Append(box.MoveTo(start + new Vector2(0, 31), 0.133f)).Join(box.ScaleTo(new Vector2(0.4f, 0.55f), 0.133f))
            .Join(boxBottom.FadeTo(1, 0.133f)).Append(box.MoveTo(start, 0.2f)).Join(box.ScaleTo(new Vector2(0.55f, 0.4f), 0.2f))
            .Append(box.ScaleTo(0.5f, 0.183f)).Insert(0, boxTop.FadeTo(1, 0.2f)).Interval(0.24f)
            .Append(box.MoveTo(_boxBottomPos, 0.33f)).Join(box.ScaleTo(1, 0.5f)).Join(titleSeq).Call(() => boxGroup.IgnoreParents = false);
    }

    /// <summary>It opens: the lid flies off, and the box is gone.</summary>
    protected Sequence ShowBoxFadeOut() => Stretch(boxBottom.Transform, (1.2f, 0.75f, 0.2f), (0.9f, 1.1f, 0.133f), (1, 1, 0.133f))
        .Join(boxTop.FadeTo(0, 0.133f)).Join(boxBottom.FadeTo(0, 0.133f))
        .Insert(0.2f, boxTop.Transform.JumpTo(_boxTopPos + new Vector2(-223, 82), 100, 1, 0.4f))
        .Insert(0.2f, boxTop.Transform.RotateTo(60, 0.4f));

    /// <summary>The closed box hops, again and again.</summary>
    protected Sequence ShowBoxJump()
    {
        var (box, lid) = (boxBottom.Transform, boxTop.Transform);
        Vector2 Lid(float y) => _boxTopPos + new Vector2(0, y);
        return new Sequence().Append(box.ScaleTo(new Vector2(1.15f, 0.75f), 0.3f)).Join(lid.MoveTo(Lid(-16), 0.3f))
            .Append(box.MoveTo(_boxBottomPos + new Vector2(0, 40), 0.26f)).Join(box.ScaleTo(new Vector2(0.81f, 1.14f), 0.26f))
            .Join(lid.MoveTo(Lid(36), 0.26f)).Join(lid.RotateTo(6, 0.26f))
            .Append(box.MoveTo(_boxBottomPos, 0.2f)).Join(box.ScaleTo(new Vector2(1.15f, 0.75f), 0.2f))
            .Join(lid.MoveTo(Lid(-6), 0.2f)).Join(lid.RotateTo(-3, 0.2f))
            .Append(box.ScaleTo(1, 0.3f)).Join(lid.RotateTo(0, 0.3f)).Join(lid.MoveTo(_boxTopPos, 0.3f)).Call(() =>
            {
                var done = boxJumpComplete;
                boxJumpComplete = null;
                done?.Invoke();
            }).Interval(0.266f);
    }

    /// <summary>Width, height and time of each step.</summary>
    private static Sequence Stretch(RectTransform rect, params (float Width, float Height, float Seconds)[] steps)
    {
        var sequence = new Sequence();
        foreach (var (width, height, seconds) in steps) sequence.Append(rect.ScaleTo(new Vector2(width, height), seconds));
        return sequence;
    }

    private Sequence AddLight(Sequence rise)
    {
        _propBgLoop = propBg!.Transform.RotateTo(360, 10).Ease(Ease.Linear).Loops(-1).BindTo(this);
        return rise.Insert(0.266f, propBg.FadeTo(1, 0.266f)).Insert(0.266f, propBg.Transform.ScaleTo(1, 0.266f));
    }
}
