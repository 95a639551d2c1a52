namespace QuietPieces.Game.Gallery;

/// <summary>A small bar with the page's name. It comes when the large title has gone, and goes when that is back.</summary>
public sealed class CeilingBar : Component
{
    public const float BarHeight = 160;
    private ScrollRectFaster? _scroll;
    private float _topHeight;
    private bool _isSmall;

    public static SceneObject Build(SceneObject o)
    {
        o.Wide(0, 0).With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        var fade = o.Child("Fade").FadeBelowBar(0);
        (fade.Transform.AnchorMin, fade.Transform.AnchorMax) = (Vector2.Zero, new Vector2(1, 0));
        o.Child("Title").Size(Screen.Width - 840, 80).At(Anchor.Bottom, 0, 37).Text("", Tokens.RowText, weight: 900).Fitted();
        o.Active = false;
        return o.With<CeilingBar>();
    }

    /// <param name="topHeight">How far the list moves until its title is gone.</param>
    public void Init(ScrollRectFaster scroll, string title, float topHeight)
    {
        scroll.Owner.Part<LayoutManager>().Covered = _Global.SafeTop + BarHeight;
        (_scroll, _topHeight) = (scroll, topHeight);
        this.Part<Label>("Title").Text = title;
        scroll.ValueChanged += SetUpTop;
    }

    protected override void OnDestroy()
    {
        if (_scroll is not null) _scroll.ValueChanged -= SetUpTop;
    }

    private void SetUpTop(Vector2 _)
    {
        bool small = _scroll!.Content.AnchoredPosition.Y >= _topHeight;
        if (small == _isSmall) return;
        _isSmall = small;
        Tween.Kill(Transform);
        Owner.Active = true;
        var size = new Vector2(0, small ? _Global.SafeTop + BarHeight : 0);
        if (small) Transform.SizeTo(size, 0.44f).Ease(Ease.OutQuart);
        else Transform.SizeTo(size, 0.22f).Ease(Ease.InQuad).OnComplete(() => Owner.Active = false);
    }
}
