namespace QuietPieces.Game.Pictures;

public enum EditDataChangeEnum
{
    EditMode,
    SelectInEditMode,
    PreDownloadStatusChange,
    PictureFinish,
}

public interface IPictureMeta;

/// <summary>A picture of My Puzzles, with its mark while pictures are chosen for deletion.</summary>
public sealed class PictureEditMeta(PictureMeta pictureMeta) : IPictureMeta
{
    private readonly List<OnEditDataChanged> _dataChangedLiss = [];
    private bool _selectInEditMode;

    public delegate void OnEditDataChanged(PictureEditMeta editMeta, EditDataChangeEnum change, object? extra);

    public PictureMeta GetPictureMeta() => pictureMeta;

    public bool IsSelectInEditMode() => _selectInEditMode;

    public bool IsEditMode() => MyArtManager.instance.IsEditMode;

    public void SetSelectInEditMode(bool selected, bool isCallBack = true)
    {
        _selectInEditMode = selected;
        if (selected) MyArtManager.instance.AddSelectedModel(this);
        else MyArtManager.instance.RemoveSelectedModel(this);
        if (isCallBack) OnDataChanged(EditDataChangeEnum.SelectInEditMode);
    }

    /// <summary>The mode itself is the store's; here only the mark goes.</summary>
    public void SetEditMode(bool edit)
    {
        _selectInEditMode = false;
        OnDataChanged(EditDataChangeEnum.EditMode);
    }

    public void AddDataChangeList(OnEditDataChanged listener)
    {
        if (!_dataChangedLiss.Contains(listener)) _dataChangedLiss.Add(listener);
        pictureMeta.AddDataChangeList(OnDataChangedWithPicture);
    }

    public void RemoveDataChangeList(OnEditDataChanged listener)
    {
        _dataChangedLiss.Remove(listener);
        // Another list may still be listening.
        if (_dataChangedLiss.Count == 0) pictureMeta.RemoveDataChangeList(OnDataChangedWithPicture);
    }

    public void RemoveFormList()
    {
        _dataChangedLiss.Clear();
        pictureMeta.RemoveDataChangeList(OnDataChangedWithPicture);
    }

    public void OnDataChanged(EditDataChangeEnum change, object? extra = null)
    {
        foreach (var listener in _dataChangedLiss.ToArray()) listener(this, change, extra);
    }

    private void OnDataChangedWithPicture(PictureMeta picture, DataChangeEnum change, object? extra)
    {
        if (change == DataChangeEnum.PreDownloadStatusChange) OnDataChanged(EditDataChangeEnum.PreDownloadStatusChange, extra);
        else if (change == DataChangeEnum.PaintStatusChange && picture.IsPictureFinished) OnDataChanged(EditDataChangeEnum.PictureFinish, extra);
    }
}
