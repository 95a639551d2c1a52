namespace QuietPieces.Base.Ui;

/// <summary>
/// On every page: the wheel moves the page's long list also where something else lies below the pointer, such as the bar of tabs, and so do the keys
/// that are made for it.
/// </summary>
public sealed class PageScroll : Component, IScroll
{
    private const float Seconds = 0.15f;

    /// <summary>Of a page; the rest is still seen after it.</summary>
    private const float Step = 0.85f;

    private readonly List<ScrollView> _lists = [];
    private Tween? _way;

    /// <summary>What the glide still has before it.</summary>
    private float _left;

    internal static ReadOnlySpan<Key> Keys => [Key.PageUp, Key.PageDown, Key.Home, Key.End];

    public void OnScroll(PointerEvent e) => FindList()?.OnScroll(e);

    public void Press(Key key)
    {
        if (FindList() is not { } list) return;
        // A held key asks for the next page before the last one is through.
        float left = _way is { Done: false } ? _left : 0;
        _way?.Kill();
        float page = list.Transform.Rect.Height * Step;
        if (key is Key.PageUp or Key.PageDown) Glide(list, left + (key == Key.PageUp ? page : -page));
        else Jump(list, toEnd: key == Key.End);
    }

    private static void Jump(ScrollView list, bool toEnd)
    {
        // A recycling list knows its end only when it is there, and would make a view of every item on its way back.
        // One that is there already isn't laid out anew: that would give up a chapter that is being opened.
        if (list.Owner.Get<RecycleView>()?.GetLayoutManager() is { } items && !items.Reaches(toEnd))
        {
            if (toEnd) items.ScrollToEndPosition(true, needStopSpeed: true);
            else items.ScrollToPosition(0, true, needStopSpeed: true);
        }

        Move(list, toEnd ? -list.Content.Rect.Height : list.Content.Rect.Height);
    }

    private static void Move(ScrollView list, float up) => list.OnScroll(new PointerEvent { Scroll = new Vector2(0, up / list.ScrollSensitivity) });

    private void Glide(ScrollView list, float up)
    {
        _left = up;
        _way = Tween.To(() => _left, now =>
        {
            Move(list, _left - now);
            _left = now;
        }, 0, Seconds).Ease(Ease.OutQuad).BindTo(list);
    }

    /// <summary>The largest one that nothing covers.</summary>
    internal ScrollView? FindList()
    {
        _lists.Clear();
        Owner.GetInChildren(_lists);
        return _lists.Where(static list => list is { Enabled: true, Vertical: true } && list.Content != null && list.Transform.IsInFront())
            .MaxBy(static list => list.Transform.Rect.Width * list.Transform.Rect.Height);
    }
}
