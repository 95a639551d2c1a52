namespace QuietPieces.Game.Pictures;

/// <summary>The dot that tells of new favourites.</summary>
public sealed class MyArtRedDotMgr
{
    private static MyArtRedDotMgr? _myArtRedDot;
    private readonly List<Action<bool>> _myArtRedDots = [];
    private bool _redDotEnable;

    static MyArtRedDotMgr() => Statics.OnReset(static () => _myArtRedDot = null);

    /// <summary>Who looks at the page needs no dot.</summary>
    public bool IsPageMyArtShow { get; set; }

    public static MyArtRedDotMgr GetRedDotMgr() => _myArtRedDot ??= new();

    public void AddMyArtRedDotListener(Action<bool> listener)
    {
        if (!_myArtRedDots.Contains(listener)) _myArtRedDots.Add(listener);
    }

    public void RemoveMyArtRedDotListener(Action<bool> listener) => _myArtRedDots.Remove(listener);

    public bool FavoriteRedDotEnable() => _redDotEnable;

    public void FavoriteRedDotEnable(bool on)
    {
        _redDotEnable = on && !IsPageMyArtShow;
        QelEvent.Raise("EVENT_FavoriteRedDotEnable", _redDotEnable);
        foreach (var listener in _myArtRedDots.ToArray()) listener(_redDotEnable);
    }
}
