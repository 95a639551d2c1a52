namespace QuietPieces.Game.Home;

/// <summary>One card of the carousel.</summary>
public sealed record Today100ItemModel(Today100ItemModel.UiTypeEnum UiType, CmsBannerRawMeta CmsBannerRawMeta)
{
    public enum UiTypeEnum
    {
        NormalItem = 1,
        Survey,
        WithPicture,
        WithNewPicture,
        Place,
    }

    public static Today100ItemModel Of(CmsBannerRawMeta row) => new((TodayBannerType)row.BannerType switch
    {
        TodayBannerType.Survey or TodayBannerType.FaceBook => UiTypeEnum.Survey,
        TodayBannerType.PictureShow or TodayBannerType.DailyRecommend => UiTypeEnum.WithPicture,
        TodayBannerType.CarouselPictureRecommend => UiTypeEnum.WithNewPicture,
        TodayBannerType.RescueGameRecommend => UiTypeEnum.Place,
        _ => UiTypeEnum.NormalItem,
    }, row);
}

/// <summary>The cards over and over, so that the carousel never ends.</summary>
public sealed class TodayItem100Adapter : RecycleAdapter<ViewHolder>
{
    public const string HaveNewPicItemBannerKey = "HaveNewPicItemBannerKey";
    public const string NoNewPicItemBannerKey = "NoNewPicItemBannerKey";
    private const int Endless = int.MaxValue - 1;
    private List<Today100ItemModel> _displayBanner = [];
    private ItemSource _itemSource = null!;

    /// <summary>Cards side by side, the width of one, and the room between them.</summary>
    public (int Count, float Width, float Gap) Shown { get; set; }

    /// <summary>There are more than can be seen at once.</summary>
    public bool Turns => _displayBanner.Count > Shown.Count;

    public void Init(ItemSource itemSource)
    {
        _itemSource = itemSource;
        RefreshData();
    }

    public void RefreshData()
    {
        _displayBanner = TodayBannerController.Instance.GetValidBannerMetas().ConvertAll(Today100ItemModel.Of);
        bool changing = _displayBanner.Exists(static card => card.UiType == Today100ItemModel.UiTypeEnum.WithNewPicture);
        QelEvent.Raise(changing ? HaveNewPicItemBannerKey : NoNewPicItemBannerKey);
    }

    /// <summary>The page is any number; the cards come round again.</summary>
    public Today100ItemModel CardAt(int page) => _displayBanner[page % _displayBanner.Count];

    public override int GetItemCount() => Turns ? Endless : _displayBanner.Count;

    /// <summary>Each card has views of its own: after a jump to another copy of the pages every picture is there already.</summary>
    public override int GetItemViewType(int position) =>
        _displayBanner.Count == 0 ? DEFAULT_VIEW_TYPE : CardAt(position).CmsBannerRawMeta.Id;

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var kind = _displayBanner.Find(card => card.CmsBannerRawMeta.Id == viewType)?.UiType ?? Today100ItemModel.UiTypeEnum.NormalItem;
        var template = StaticResourceLoader.Load<SceneObject>(BannerTemplates.Card + kind);
        var card = CanvasController.InstantiateGameObject(template, parent)!.Get<TodayItem100BaseViewHolder>()!;
        card.Carousel = this;
        return card;
    }

    public override void OnBindView(ViewHolder view, int position)
    {
        ((TodayItem100BaseViewHolder)view).Fit();
        var source = new ItemSource(_itemSource.CurPageType, new(_itemSource.Extra), _itemSource.ClickGotoPainting);
        ((TodayItem100BaseViewHolder)view).Init(CardAt(position).CmsBannerRawMeta, source);
    }
}
