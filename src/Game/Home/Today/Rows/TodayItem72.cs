namespace QuietPieces.Game.Home;

/// <summary>A row of daily picks.</summary>
public sealed class TodayItem72 : BaseTodayItem
{
    private PictureItemBuilder[] _builders = [];

    public override bool ShouldDisable() => true;

    protected override void Init()
    {
        _builders = [.. TodayItemMeta.ItemSources.Select(static source => new PictureItemBuilder(null, PictureDisplayEnum.RealTime, source, PictureIconStyle.TodayNewGalleryBoard))];
        UpdateMeta(TodayItemMeta);
    }

    protected override void UpdateMeta(TodayItemMeta old)
    {
        var sources = TodayItemMeta.ItemSources;
        for (int i = 0; i < _builders.Length && sources.Count == _builders.Length; i++) _builders[i].Source = sources[i];
        Owner.Get<RowPictureItem>()!.SetPictureMeta([.. TodayItemMeta.GetDisplayPics()], _builders);
    }

    protected override int GetHeight(TodayItemMeta meta) => (int)Transform.Rect.Height;
}
