namespace QuietPieces.Game.Home;

/// <summary>A row of pictures. Each of them tells reports where it stood.</summary>
public abstract class TodayPictureRow : BaseTodayItem
{
    private PictureItemBuilder[] _builders = [];

    protected virtual PictureIconStyle IconStyle => PictureIconStyle.TodayNewGalleryBoard;

    protected virtual CacheImageDisplayArgs? DisplayArgs => null;

    protected virtual bool RefreshesSources => true;

    public override bool ShouldDisable() => true;

    protected override void Init() => UpdateMeta(TodayItemMeta);

    protected override void UpdateMeta(TodayItemMeta old)
    {
        var sources = TodayItemMeta.ItemSources;
        if (sources.Count != _builders.Length)
        {
            _builders = [.. sources.Select(source => new PictureItemBuilder(null, PictureDisplayEnum.RealTime, source, IconStyle, cacheImageDisplayArgs: DisplayArgs))];
        }

        for (int i = 0; RefreshesSources && i < _builders.Length; i++) _builders[i].Source = sources[i];
        Owner.Get<RowPictureItem>()!.SetPictureMeta([.. TodayItemMeta.GetDisplayPics()], _builders);
    }

    protected override int GetHeight(TodayItemMeta meta) => (int)Transform.Rect.Height;
}

/// <summary>A row of daily picks.</summary>
public sealed class TodayItem72 : TodayPictureRow;
