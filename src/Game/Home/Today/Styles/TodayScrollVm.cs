namespace QuietPieces.Game.Home;

/// <summary>One entry of a theme's pictures, or the room before and behind them.</summary>
public sealed class TodayScrollVm
{
    private const float PictureHeight = 920;
    private const int SimilarId = 1000, SimilarName = 100035;
    private const float ChipGap = 20, ChipsEnd = 770;
    private readonly float _height;
    private List<Today87TagVm>? _tagVms;

    public TodayScrollVm(PictureMeta picture, TodayTagVm.TypeEnum type) => (Meta, Type, _height) = (picture, (int)type, PictureHeight);

    public TodayScrollVm(TodayTagVm.TypeEnum type, float height) => (Type, _height) = ((int)type, height);

    public PictureMeta? Meta { get; }

    public int Type { get; }

    /// <summary>By which a drag is judged, however high the page is.</summary>
    public float GetItemSize() => _height;

    /// <summary>The themes that the picture belongs to, and what looks like it.</summary>
    public List<CmsCategoryRawMeta> GetTagMetas()
    {
        if (Meta is not { } picture) return [];
        var tags = CategoryPicsMgr.Instance.GetCategoryRawMetas(picture.GetCategoryArray());
        if (QelXMaster.GameConfigBoolValue("today_sim_pic_switch")
            && TodaySimilarModel.GetSimilarList(picture.GetID()) is { Length: > 0 } similar)
        {
            tags.Insert(0, CmsCategoryRawMeta.CreateRawMeta(SimilarId, SimilarName, "More Like This", similar));
        }

        return tags;
    }

    /// <summary>As many as there are chips, and room for them.</summary>
    public List<Today87TagVm> GetTagVms(IReadOnlyList<Label> texts)
    {
        if (_tagVms is not null) return _tagVms;
        _tagVms = [];
        var tags = GetTagMetas();
        float x = 0;
        for (int i = 0; i < texts.Count && i < tags.Count; i++)
        {
            var tag = new Today87TagVm(tags[i], texts[i]) { TextPosX = x };
            x += tag.TagWidth + ChipGap;
            if (x > ChipsEnd) break;
            _tagVms.Add(tag);
        }

        return _tagVms;
    }
}
