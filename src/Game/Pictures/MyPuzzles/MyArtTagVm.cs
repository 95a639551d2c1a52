namespace QuietPieces.Game.Pictures;

/// <summary>One list of My Puzzles, as its tab shows it.</summary>
public sealed class MyArtTagVm(string tagName, int textId, MyArtTagVm.TagEnum tag)
{
    private readonly List<SelectedListener> _selectedListeners = [];

    public delegate void SelectedListener(MyArtTagVm tag, bool selected);

    public enum TagEnum
    {
        Complete = 1,
        InProgress = 2,
        Favorite = 3,
        MyPhoto = 4,
    }

    public bool Selected { get; private set; }

    public float TagBigTextWidth { get; set; }

    public float TagSmallTextWidth { get; set; }

    public string TagDisplayName => QelLanguage.GetTextWithId(textId, TagName);

    public string TagName { get; } = tagName;

    public TagEnum Tag { get; } = tag;

    /// <summary>How its pictures are shown.</summary>
    public PictureItemBuilder Builder { get; } = new(null, PictureDisplayEnum.RealTime, new ItemSource(PageSourceType.MyArt));

    /// <summary>Where its list was left.</summary>
    public ListPlace LastScrollPos { get; set; }

    public void AddListener(SelectedListener listener)
    {
        if (!_selectedListeners.Contains(listener)) _selectedListeners.Add(listener);
    }

    public void RemoveListener(SelectedListener listener) => _selectedListeners.Remove(listener);

    public void OnTagSelected(bool selected)
    {
        if (Selected == selected) return;
        Selected = selected;
        foreach (var listener in _selectedListeners.ToArray()) listener(this, selected);
        if (Tag == TagEnum.Favorite) MyArtRedDotMgr.GetRedDotMgr().FavoriteRedDotEnable(false);
    }
}
