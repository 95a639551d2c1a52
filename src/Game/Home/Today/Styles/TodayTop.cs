namespace QuietPieces.Game.Home;

/// <summary>
/// The bar above the walls of style 2. It goes up with the list until only the names are left, and comes back when the list is at its
/// beginning.
/// </summary>
public sealed class TodayTop : Component
{
    /// <summary>What is left of it when it is folded.</summary>
    internal const float Names = 160;
    private const float WithBanner = 619;
    private const int SmallText = 40, BigText = 52, BannerKind = 100;
    private const float Still = 0.000001f;
    [Setting] public Today46 _today46 = null!;
    [Setting] public Label _calculateText = null!;
    [Setting] public Image _tagBg = null!;
    private TodayItem100? _banner;
    private TodayPage2 _today = null!;
    private RectTransform? _scroll;
    private ScrollRectFaster? _scrollRect;
    private BaseToday?[] _follows = [];
    private float _scrollY = -1;

    /// <summary>How far it goes up.</summary>
    private float _minTop;

    public void Init(TodayPage2 today, List<TodayTagVm> tags)
    {
        _today = today;
        if (TodayBannerController.Instance.GetBannerList() is { } row)
        {
            _banner = CanvasController.InstantiateGameObject(TodayItemMeta.FindPrefab(BannerKind)!, Owner)!.Get<TodayItem100>()!;
            _banner.Owner.SiblingIndex = 0;
            _banner.Transform.AnchoredPosition = new Vector2(0, -_Global.SafeTop - (WithBanner - Names - _banner.Transform.Rect.Height));
            _banner.SetMeta(row);
            _banner.ShowDate(true);
        }

        TodayPageConfig.TopHeight = _Global.SafeTop + (_banner is null ? Names : WithBanner);
        _minTop = _banner is null ? 0 : WithBanner - Names;
        Transform.SizeDelta = Transform.SizeDelta with { Y = TodayPageConfig.TopHeight };
        _today46.Init(tags);
        UpdateBackground(0);
    }

    public void CalculateTagsWidth(List<TodayTagVm> tags)
    {
        foreach (var tag in tags)
        {
            (_calculateText.Text, _calculateText.FontSize) = (tag.Meta.GetTagName(), SmallText);
            tag.TagSmallTextWidth = _calculateText.PreferredWidth;
            _calculateText.FontSize = BigText;
            tag.TagBigTextWidth = _calculateText.PreferredWidth;
        }
    }

    public void OnDataChanged(List<TodayTagVm> tags, TodayTagVm selected) => _today46.OnDataChanged(tags, selected);

    /// <summary>The pages that aren't looked at go with the bar, so that none of them jumps when it comes.</summary>
    public void SetFollows(BaseToday?[] pages) => _follows = pages;

    public void ChangeScroll(RectTransform content, ScrollRectFaster scroll)
    {
        if (_scrollRect != null) _scrollRect.ValueChanged -= OnScrollValueChanged;
        (_scroll, _scrollRect, _scrollY) = (content, scroll, content.AnchoredPosition.Y);
        scroll.ValueChanged += OnScrollValueChanged;
        _today46.ChangeScrollParent(scroll);
        _banner?.SetParentScroll(scroll);
    }

    protected override void OnDestroy()
    {
        if (_scrollRect != null) _scrollRect.ValueChanged -= OnScrollValueChanged;
    }

    private void OnScrollValueChanged(Vector2 _)
    {
        float y = _scroll!.AnchoredPosition.Y, bar = Transform.AnchoredPosition.Y;
        if (MathF.Abs(y - _scrollY) < Still) return;
        if (y > _scrollY)
        {
            UpdatePos(Math.Clamp(bar + y - _scrollY, 0, _minTop));
        }
        else
        {
            float back = y - bar;
            if (MathF.Abs(back) < Still) return;
            if (back < 0) UpdatePos(MathF.Max(0, bar + back));
        }

        _scrollY = y;
    }

    private void UpdatePos(float y)
    {
        if (Transform.AnchoredPosition.Y == y) return;
        Transform.AnchoredPosition = Transform.AnchoredPosition with { Y = y };
        foreach (var page in _follows) (page as TodayPageNewCategory)?.OnTopPosChanged(y);
        _today.UpdateMaskPos(y);
        _banner?.SetAutoScroll(y < _minTop);
        UpdateBackground(y);
    }

    private void UpdateBackground(float y)
    {
        bool folded = y >= _minTop;
        _tagBg.Color = folded ? Tokens.Paper : Color.Clear;
        _today46.Owner.Find("Fade")!.Active = folded;
    }
}
