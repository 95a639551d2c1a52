namespace QuietPieces.Game.Home;

/// <summary>Takes the window out of the way while its page's list runs, and brings it back when the list has settled.</summary>
public sealed class RGSlideIcon : Component
{
    private const float HideThreshold = 10, SampleSeconds = 0.28f, Moves = 0.28f, Fades = 0.18f, Near = 0.01f;
    private const float OnPage = 137, Away = 233;
    private const float RoomBeside = 200;
    private ScrollRectFaster? _rectFaster;
    private float _curMarkPosY, _curDeltaValue, _markTimeIndex;
    private bool _isPlayingShowAni = true;
    private float _shown;

    /// <summary>The free width at each side of the pictures.</summary>
    private static float Room => (Screen.Window.Width - Columns.Width) / 2;

    /// <summary>In a wide window it stands next to the pictures instead of on them.</summary>
    private static bool IsBeside => Room >= RoomBeside;

    private float Shown => ShownOf(Transform);

    private CanvasGroup Group => Transform.GetOrAddComponent<CanvasGroup>();

    /// <summary>Its middle, from the left of the page on which it stands: some pages are wider than the canvas.</summary>
    public static float ShownOf(RectTransform window)
    {
        if (!IsBeside) return OnPage;
        float page = window.Owner.Parent?.Transform.Rect.Width ?? Screen.Width;
        return Screen.Window.X + Room / 2 - (Screen.Width - page) / 2;
    }

    /// <summary>For a window that goes for good.</summary>
    public static void Hide(RectTransform window, Action? completed)
    {
        window.Owner.Get<CanvasGroup>()?.FadeTo(0, Fades).Ease(Ease.OutQuart);
        window.MoveXTo(ShownOf(window) - Away, Moves).Ease(Ease.OutQuart).OnComplete(() =>
        {
            window.LocalScale = Vector2.Zero;
            completed?.Invoke();
        });
    }

    public void Init(ScrollRectFaster list)
    {
        _shown = Shown;
        Transform.AnchoredPosition = new Vector2(_shown, Transform.AnchoredPosition.Y + _Global.SafeBottom);
        Bind(list);
    }

    /// <summary>On another page it stands there at once.</summary>
    public void ReFreshScrollRectFaster(ScrollRectFaster? list)
    {
        Stop();
        Group.Alpha = 1;
        Transform.LocalScale = Vector2.One;
        Transform.SetAnchoredPositionX(Shown);
        _isPlayingShowAni = true;
        Bind(list);
    }

    public void Show(bool show)
    {
        if (show == _isPlayingShowAni) return;
        _isPlayingShowAni = show;
        Stop();
        float x = show ? Shown : Shown - Away;
        if (show) Transform.LocalScale = Vector2.One;
        if (MathF.Abs(Transform.AnchoredPosition.X - x) < Near)
        {
            Group.Alpha = show ? 1 : 0;
            if (!show) Transform.LocalScale = Vector2.Zero;
            return;
        }

        Group.FadeTo(show ? 1 : 0, show ? Moves : Fades).Ease(Ease.OutQuart);
        var move = Transform.MoveXTo(x, Moves).Ease(Ease.OutQuart);
        // Not even a touch may reach it.
        if (!show) move.OnComplete(() => Transform.LocalScale = Vector2.Zero);
    }

    protected override void OnEnable() => PictureProgressIcon.Above.Add(Transform);

    protected override void OnDisable() => PictureProgressIcon.Above.Remove(Transform);

    protected override void OnFrame()
    {
        if (_shown != Shown) FollowWindow();
        if (_rectFaster == null || Clock.Delta <= 0) return;
        _markTimeIndex += Clock.Delta;
        if (_markTimeIndex >= SampleSeconds)
        {
            // How far the list moved in a frame, on average since the last look.
            float y = _rectFaster.Content.AnchoredPosition.Y;
            _curDeltaValue = MathF.Abs(y - _curMarkPosY) / (SampleSeconds / Clock.Delta);
            (_curMarkPosY, _markTimeIndex) = (y, 0);
        }

        // It would lie on pictures that are chosen for deletion.
        Show(IsBeside || (_curDeltaValue <= HideThreshold && !MyArtManager.instance.IsEditMode));
    }

    /// <summary>To its place in a window of another width, at once.</summary>
    private void FollowWindow()
    {
        _shown = Shown;
        if (!_isPlayingShowAni) return;
        Stop();
        Group.Alpha = 1;
        Transform.SetAnchoredPositionX(_shown);
    }

    private void Bind(ScrollRectFaster? list)
    {
        _rectFaster = list;
        (_markTimeIndex, _curDeltaValue, _curMarkPosY) = (0, 0, list?.Content.AnchoredPosition.Y ?? 0);
    }

    private void Stop()
    {
        Tween.Kill(Transform);
        Tween.Kill(Group);
    }
}
