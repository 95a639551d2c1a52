namespace QuietPieces.Game.Spare;

/// <summary>For views that only want to hear about a picture.</summary>
public sealed class PictureItemBinder : Component
{
    private PictureMeta? _pictureMeta;
    private MetaDataChanged? _metaDataChanged;

    public delegate void MetaDataChanged(DataChangeEnum change, object? extra);

    public void SetPictureMeta(PictureMeta picture, MetaDataChanged callback)
    {
        _metaDataChanged = callback;
        if (_pictureMeta?.GetID() == picture.GetID()) return;
        _pictureMeta?.RemoveDataChangeList(OnDataChanged);
        _pictureMeta = picture;
        picture.AddDataChangeList(OnDataChanged);
    }

    protected override void OnDestroy()
    {
        _pictureMeta?.RemoveDataChangeList(OnDataChanged);
        (_pictureMeta, _metaDataChanged) = (null, null);
    }

    private void OnDataChanged(PictureMeta picture, DataChangeEnum change, object? extra) => _metaDataChanged?.Invoke(change, extra);
}
