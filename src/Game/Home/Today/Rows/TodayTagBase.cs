namespace QuietPieces.Game.Home;

/// <summary>A row of themes: a picture and a name each. Built once, and filled anew when there are other themes.</summary>
public abstract class TodayTagBase : BaseTodayItem
{
    private const string Cell = "Prefab/uGUI/Today/Common/42/Today42Item";
    private const int WithSeeAll = 1;
    private static readonly HashSet<string> TagShowStatus = [];
    private readonly List<SceneObject> _itemGOList = [];
    private List<RecommendTagItemMeta> _tagMeta = [];
    private SceneObject _room = null!;
    private SceneObject? _seeAll;
    private int _columns;
    private SceneObject _itemParent = null!;

    static TodayTagBase() => Statics.OnReset(TagShowStatus.Clear);

    /// <summary>How reports name this row.</summary>
    protected abstract string TodayItemTag { get; }

    /// <summary>How many places the canvas has in a grid. A strip shows all themes.</summary>
    protected abstract int DisplayCount { get; }

    /// <summary>Right below the date, which reaches into this row.</summary>
    private static int Top => MainPageStyle.Instance.IsBannerPosUnderTheTag && TodayBannerController.Instance.IsBannerOpen() ? 84 : 0;

    private static int Style => MainPageStyle.Instance.TodayItemStyleID;

    private static bool IsStrip => MainPageStyle.Instance.IsSideslip;

    protected override void Init()
    {
        _room = Owner.Child("Room").Stretch();
        _itemParent = IsStrip ? Strip() : _room;
        UpdateMeta(TodayItemMeta);
    }

    protected override void UpdateMeta(TodayItemMeta old)
    {
        _room.Transform.AnchoredPosition = new Vector2(0, -Top);
        var tags = TodayDataAdapter.Instance.GetTags();
        if (_tagMeta.Count > 0 && _columns == Columns.Count && tags.SequenceEqual(_tagMeta)) return;
        (_tagMeta, _columns) = (tags, Columns.Count);
        Arrange();
        for (int i = 0; i < tags.Count && i < _itemGOList.Count; i++) UpdateItemUi(_itemGOList[i], tags[i]);
        if (!IsStrip) _itemGOList.ForEach(KeepNameInside);
        else if (_itemGOList is [var first, ..]) KeepNameInside(first);
        if (_seeAll is not null) KeepNameInside(_seeAll);
        ReportTagShow();
    }

    /// <summary>Above the cards a strip needs room for its names; a grid has enough.</summary>
    protected override int GetHeight(TodayItemMeta meta) => TodayTagBaseUIConfig.Height(Style) + (IsStrip ? Top / 2 : 0);

    private static void UpdateItemUi(SceneObject cell, RecommendTagItemMeta tag)
    {
        cell.Find("Text")!.Get<Label>()!.Text = tag.GetTagName();
        var icon = cell.Find("CacheImage")!;
        icon.Transform.GetOrAddComponent<TodayTouchZoom>();
        var image = icon.Get<CacheImage>()!;
        image.KeepTexture();
        image.SetNewInfo(new CacheImageBuilder(tag.GetIconUrl(), tag.GetIconDes(), setTextureFail: () =>
            QelAppLogUtil.LogAppAction("tag_icon_fail", QelAppLogUtil.PLATFORM_FLURRY, "url", tag.GetIconUrl()), loadingUI: cell.Find("LoadingImage")!.Get<Today42CacheLoading>()));
    }

    /// <summary>Below the middle of its picture, unless a long name at the side of the page would come near the edge.</summary>
    private static void KeepNameInside(SceneObject cell)
    {
        var name = cell.Part<Label>("Text");
        float middle = cell.Transform.AnchoredPosition.X + cell.Transform.Rect.Width / 2;
        float inside = Tokens.PageMargin / 2 + MathF.Min(name.PreferredWidth, name.Transform.Rect.Width) / 2;
        name.Transform.SetAnchoredPositionX(Math.Clamp(middle, inside, Columns.PageWidth - inside) - middle);
    }

    private SceneObject Strip()
    {
        var view = _room.Child("ScrollView").Row(TodayTagBaseUIConfig.Height(Style));
        var content = view.ScrollContent<VHScrollRect>(vertical: false);
        view.Get<VHScrollRect>()!.parentScroll = MainPageStyle.Instance.TodayPage1ScrollRectFaster;
        StripEdges.Build(_room, 0, TodayTagBaseUIConfig.Height(Style));
        _room.Part<StripEdges>().Init(view.Get<VHScrollRect>()!);
        return content;
    }

    /// <summary>Where a grid doesn't have all themes, its last place leads to them. On the canvas it always does.</summary>
    private void Arrange()
    {
        bool narrow = _columns == Columns.Least, seesAll = Style == WithSeeAll;
        int room = narrow ? DisplayCount : TodayTagBaseUIConfig.Fitting(Style);
        if (!narrow && _tagMeta.Count <= room) seesAll &= _tagMeta.Count < CategoryPicsMgr.Instance.GetGalleryCategoryRawMetas().Count;
        int places = IsStrip ? _tagMeta.Count : Math.Min(_tagMeta.Count + (seesAll ? 1 : 0), room);
        var layout = TodayTagBaseUIConfig.Of(Style, places);
        if (IsStrip) _itemParent.Transform.SetSizeDeltaX(layout.Width);
        int themes = seesAll ? places - 1 : places;
        while (_itemGOList.Count < themes) _itemGOList.Add(CreateItem(_itemGOList.Count));
        for (int i = 0; i < _itemGOList.Count; i++)
        {
            _itemGOList[i].Active = i < themes && i < _tagMeta.Count;
            _itemGOList[i].Transform.AnchoredPosition = layout.Place(i);
        }

        if (seesAll && _seeAll is null) _seeAll = CreateItem(null);
        if (_seeAll is not { } last) return;
        (last.Active, last.Name) = (seesAll, $"TagItem{places - 1}");
        last.Transform.AnchoredPosition = layout.Place(places - 1);
    }

    /// <summary>A theme by its place, or the way to all of them.</summary>
    private SceneObject CreateItem(int? index)
    {
        var cell = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(index is null ? Cell + "SeeAll" : Cell), _itemParent)!;
        cell.Name = $"TagItem{index}";
        var icon = cell.Find("CacheImage")!;
        // The name is part of the button.
        foreach (var input in new[] { MgrInput.Get(cell), MgrInput.Get(icon) })
        {
            input.onClick = _ =>
            {
                if (index is { } theme) TagItemClick(theme);
                else TodayTagAction.SeeAllButtonJumpToSeeAll();
            };
            input.GrowsBelowPointer(icon.Children[0].Transform);
        }

        return cell;
    }

    private void TagItemClick(int index)
    {
        if (index >= _tagMeta.Count) return;
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        var fields = TodayTopicReportSave.ReportTodayTopicClick(TodayItemMeta, true, _tagMeta[index]);
        TodayTagAction.JumpToTag(_tagMeta[index], new ItemSource(Style == 0 ? PageSourceType.Tag : PageSourceType.Category, fields), null);
    }

    /// <summary>Once in a run.</summary>
    private void ReportTagShow()
    {
        if (!TagShowStatus.Add(TodayItemTag)) return;
        var fields = TodayTopicReportSave.GetTodayTopicExtraInfo(TodayItemMeta, null);
        fields["tag_name"] = string.Join(';', _tagMeta.Select(static tag => tag.Name));
        (fields["strategy"], fields["created_date"]) = TodayDataMgr.GetTagStrategyInfo();
        QelAppLogUtil.LogAppAction("tag_show", QelAppLogUtil.PLATFORM_ES, fields);
    }
}

public sealed class TodayItem45 : TodayTagBase
{
    protected override string TodayItemTag => "TodayItem45";

    protected override int DisplayCount => _Global.IsPad ? 7 : 10;
}
