namespace QuietPieces.Game.Puzzle;

// The tray changes what it shows: the old row leaves to the right, the new one comes in from there, piece by piece.
public sealed partial class JigsawPenHolder
{
    private const float BounceBack = 25;
    private Routine? _hint;

    private IEnumerator<Wait?> ChangeRow()
    {
        RefreshDisplayPen();
        TweenPens(_pens, HideOrigin, SettleSeconds);
        yield return Wait.Seconds(SettleSeconds);
        HidePens(_pens);
        ReLayout();
        ShowPens(_pensDisplay);
    }

    private void ShowRow()
    {
        _content.AnchoredPosition = Vector2.Zero;
        _scroll.StopMovement();
        RefreshVisibleWindow();
        int moving = GetMaxDisplayCount();
        var row = new Sequence();
        for (int i = 0; i < _pensDisplay.Count; i++)
        {
            var pen = _pensDisplay[i];
            if (i >= moving) pen.SetLocation(pen.LayoutPos);
            else row.Insert(i * 0.037f, pen.TweenToTarget(pen.LayoutPos - new Vector2(BounceBack, 0), 0.25f).OnComplete(() => pen.TweenToTarget(pen.LayoutPos, 0.2f)));
        }

        row.OnComplete(() =>
        {
            if (_current == State.ClearAnim) ChangeState(State.Idle);
        }).BindTo(Owner);
    }

    /// <summary>The next hint waits longer than the row, which gives its pieces away as soon as the hint's have left it.</summary>
    private IEnumerator<Wait?> UseHint()
    {
        _hint = Routines.Start(_metaMgr.MoveAll(FixedPropToolUse.UseNumber, FixedPropToolUse.IsLuckyTool));
        while (_metaMgr.FlyingHomeCount > 0 && !_hint.Done) yield return null;
    }

    /// <summary>All single pieces of the board fly back, each to a slot behind the row. Those whose slot is far outside first fly to the edge, three slots in turn.</summary>
    private IEnumerator<Wait?> TakeBackFromBoard()
    {
        var metas = _metaMgr.GetClearablePens();
        metas.Reverse();
        if (metas.Count > 0)
        {
            float limit = Screen2PanelPos(new(Screen.Window.Right + 0.2f * Screen.Width, Screen.Height)).X;
            float height = Screen2PanelPos(new(0, Screen.Height)).Y - Screen2PanelPos(Vector2.Zero).Y;
            float end = _content.SizeDelta.X - Margin;
            int outside = 0;
            foreach (var meta in metas)
            {
                var from = Screen2PanelPos(_metaMgr.Panel.Panel2ScreenPos(meta.PanelPos));
                // Round pieces differ.
                float width = meta.Pen!.GetLayoutWidth();
                Vector2 final = new(end + width / 2, -_content.Rect.Height / 2), fly = final;
                end += width;
                if (limit <= final.X)
                {
                    fly.X = FindNearlyBigger(final.X, limit, width) + width * outside;
                    outside = (outside + 1) % 3;
                }

                meta.ChangeLocationStatusToScrollWithAni(fly, GetTime(Vector2.Distance(fly, from), height / 2, height), final);
            }

            ReLayout();
            _metaMgr.SaveProgressAsync(metas);
        }

        yield return Wait.Seconds(0.6f);
    }

    private static float GetTime(float distance, float near, float far) =>
        distance <= near ? 0.5f : distance <= far ? 0.5f + 0.1f * (distance - near) / (far - near) : 0.6f;

    /// <summary>The smallest place above the limit that is whole steps away from the origin.</summary>
    private static float FindNearlyBigger(float origin, float limit, float step)
    {
        for (int i = 0; i <= 1000; i++)
        {
            if (origin <= limit) return origin + step;
            origin -= step;
        }

        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, FormattableString.Invariant($"ResetOffsetError:{step}origin:{origin}target:{limit}"), FatalLevel.Normal);
        return origin;
    }
}
