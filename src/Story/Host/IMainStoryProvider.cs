namespace QuietPieces.Story;

/// <summary>The player's standing, and a place for pop-ups. Given to <see cref="DataManager.Init"/>.</summary>
public interface IMainStoryProvider
{
    int GetCurLeveIndex();

    /// <summary>Where the stars are counted; blank for the story's own place.</summary>
    string CustomStarPrefsKey();

    void Toast(string msg);

    void HideToast();

    void Show<T>(object[] param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback) where T : PopupBase;

    void Hide<T>(object[]? result, Action<object[]?>? callback) where T : PopupBase;
}

public class DefaultMainStoryProvider : IMainStoryProvider
{
    /// <summary>A game without levels keeps nothing locked.</summary>
    private const int BehindAllLevels = 100;

    public virtual int GetCurLeveIndex() => BehindAllLevels;

    public virtual string CustomStarPrefsKey() => "";

    public virtual void Toast(string msg) { }

    public virtual void HideToast() { }

    public virtual void Show<T>(object[] param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback) where T : PopupBase { }

    public virtual void Hide<T>(object[]? result, Action<object[]?>? callback) where T : PopupBase { }
}
