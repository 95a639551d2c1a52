namespace QuietPieces.Game.Shell;

/// <summary>Hides the bar while a list is scrolled down. Our bar stays: a window has the room, and what stays is easier to find.</summary>
public sealed class TabBarHideAnimation : Component
{
    private const float HideThreshold = 10;
    private ScrollRectFaster? _rectFaster;
    private bool _ready;
    private bool _isHidden;
    private float lastY;
    private float _showAnchoredPositionY;
    private float _hideAnchoredPositionY;

    public void Init(ScrollRectFaster scroll, float shownY, float hiddenY)
    {
        (_showAnchoredPositionY, _hideAnchoredPositionY, _ready) = (shownY, hiddenY, true);
        BindScrollView(scroll);
    }

    public void BindScrollView(ScrollRectFaster scroll)
    {
        if (_rectFaster != null) _rectFaster.ValueChanged -= OnValueChanged;
        _rectFaster = scroll;
        scroll.ValueChanged += OnValueChanged;
    }

    protected override void OnDestroy()
    {
        if (_rectFaster != null) _rectFaster.ValueChanged -= OnValueChanged;
    }

    private void OnValueChanged(Vector2 part)
    {
        if (!_ready || _rectFaster!.Horizontal) return;
        float y = _rectFaster.Content.AnchoredPosition.Y;
        bool driven = Input.Touches > 0 || Input.Scrolling;
        bool show = (driven && y < lastY) || MathF.Abs(part.Y) < 0.001f;
        if (!show && (y <= 0 || y - lastY <= HideThreshold)) return;
        lastY = y;
        Move(!show);
    }

    private void Move(bool hide)
    {
        if (hide == _isHidden) return;
        _isHidden = hide;
        var group = Transform.GetOrAddComponent<CanvasGroup>();
        Tween.Kill(Transform);
        Tween.Kill(group);
        if (!hide) Transform.LocalScale = Vector2.One;
        group.FadeTo(hide ? 0 : 1, hide ? 0.18f : 0.28f).Ease(Ease.OutQuart);
        var move = Transform.MoveYTo(hide ? _hideAnchoredPositionY : _showAnchoredPositionY, 0.28f).Ease(Ease.OutQuart);
        // Not even a touch may reach it.
        if (hide) move.OnComplete(() => Transform.LocalScale = Vector2.Zero);
    }
}
