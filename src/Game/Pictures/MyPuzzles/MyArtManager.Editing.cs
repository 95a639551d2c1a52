using TagEnum = QuietPieces.Game.Pictures.MyArtTagVm.TagEnum;

namespace QuietPieces.Game.Pictures;

/// <summary>Choosing pictures to delete.</summary>
public sealed partial class MyArtManager
{
    private readonly List<IEditorMode> _editorModeListeners = [];
    private readonly OrderedDictionary<string, PictureEditMeta> _selectedModels = [];
    private bool _editMode;

    public interface IEditorMode
    {
        void OnEditorModeChanged(bool isEditMode);
    }

    public ShareEvent<bool> MyArtSetEditModel { get; } = ShareEvent.BuildEvent<bool>("MyArtSetEditModel");

    public bool IsEditMode => _editMode;

    public int SelectedCount => _selectedModels.Count;

    public IEnumerable<PictureMeta> Selected => _selectedModels.Values.Select(static entry => entry.GetPictureMeta());

    public void AddEditorModeListener(IEditorMode listener)
    {
        if (!_editorModeListeners.Contains(listener)) _editorModeListeners.Add(listener);
    }

    public void RemoveEditorModeListener(IEditorMode listener) => _editorModeListeners.Remove(listener);

    /// <summary>Leaving the mode forgets what was chosen.</summary>
    public void SetEditMode(bool on)
    {
        MyArtSetEditModel.Raise(on);
        bool changed = _editMode != on;
        _editMode = on;
        if (!on)
        {
            foreach (var entry in _selectedModels.Values.ToArray()) entry.SetSelectInEditMode(false);
            _selectedModels.Clear();
        }

        if (!changed) return;
        foreach (var listener in _editorModeListeners.ToArray()) listener.OnEditorModeChanged(on);
    }

    public void AddSelectedModel(PictureEditMeta entry) => _selectedModels.TryAdd(entry.GetPictureMeta().GetID(), entry);

    public void RemoveSelectedModel(PictureEditMeta entry) => _selectedModels.Remove(entry.GetPictureMeta().GetID());

    /// <summary>Deletes what was chosen. A player's own photo goes only from among the photos; elsewhere its puzzle does, and can be played again.</summary>
    public void ClearAllSelectedModel()
    {
        foreach (var entry in _selectedModels.Values.ToArray())
        {
            entry.RemoveFormList();
            var picture = entry.GetPictureMeta();
            if (SelectedTag.Tag == TagEnum.Favorite)
            {
                DeleteFavorite(picture);
                continue;
            }

            bool photoGoes = SelectedTag.Tag == TagEnum.MyPhoto;
            if (photoGoes) DeleteFromTag(picture, TagEnum.MyPhoto);
            DeleteMyArtModel(picture, isRestart: !photoGoes);
        }

        _selectedModels.Clear();
    }
}
