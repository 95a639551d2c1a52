namespace QuietPieces.Game.Home;

/// <summary>A row of themes: a picture and a name each. Built once, and filled anew when there are other themes.</summary>
public abstract class TodayTagBase : BaseTodayItem
{
    private const string Cell = "Prefab/uGUI/Today/Common/42/Today42Item";
    private const int PadHeight = 268;
    private static readonly Vector2 CellSize = new(184, 224);
    private static readonly Vector2 Spacing = new(25, 13);
    private static readonly HashSet<string> TagShowStatus = [];
    private readonly List<SceneObject> _itemGOList = [];
    private List<RecommendTagItemMeta> _tagMeta = [];

    static TodayTagBase() => Statics.OnReset(TagShowStatus.Clear);

    /// <summary>For reports.</summary>
    protected abstract string TodayItemTag { get; }

    protected abstract int DisplayCount { get; }

    protected override void Init()
    {
        var template = StaticResourceLoader.Load<SceneObject>(Cell);
        int columns = _Global.IsPad ? DisplayCount : DisplayCount / 2;
        float start = (_Global.CanvasWidth - columns * CellSize.X - (columns - 1) * Spacing.X) / 2;
        for (int i = 0; i < DisplayCount; i++)
        {
            int index = i;
            var cell = CanvasController.InstantiateGameObject(template, Owner)!;
            cell.Name = $"TagItem{i}";
            cell.Transform.AnchoredPosition = new Vector2(start + i % columns * (CellSize.X + Spacing.X), -(i / columns) * (CellSize.Y + Spacing.Y));
            MgrInput.Get(cell.Find("CacheImage")!).onClick = _ => TagItemClick(index);
            _itemGOList.Add(cell);
        }

        UpdateMeta(TodayItemMeta);
    }

    protected override void UpdateMeta(TodayItemMeta old)
    {
        var tags = TodayDataAdapter.Instance.GetTags();
        if (_tagMeta.Count > 0 && tags.SequenceEqual(_tagMeta)) return;
        _tagMeta = tags;
        for (int i = 0; i < _itemGOList.Count; i++)
        {
            _itemGOList[i].Active = i < tags.Count;
            if (i < tags.Count) UpdateItemUi(_itemGOList[i], tags[i]);
        }

        ReportTagShow();
    }

    protected override int GetHeight(TodayItemMeta meta) => _Global.IsPad ? PadHeight : (int)(2 * CellSize.Y + Spacing.Y + 44);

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

    private void TagItemClick(int index)
    {
        if (index >= _tagMeta.Count) return;
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        var fields = TodayTopicReportSave.ReportTodayTopicClick(TodayItemMeta, true, _tagMeta[index]);
        TodayTagAction.JumpToTag(_tagMeta[index], new ItemSource(PageSourceType.Tag, fields), null);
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
