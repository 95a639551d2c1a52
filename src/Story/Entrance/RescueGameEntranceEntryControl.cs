namespace QuietPieces.Story;

/// <summary>Knows whose pop-ups are in front.</summary>
public static class RescueGameEntranceEntryControl
{
    private static readonly List<RescueHomePopups> _homePopupsStack = [];

    static RescueGameEntranceEntryControl() => Statics.OnReset(_homePopupsStack.Clear);

    public static void AddHomePopupStack(RescueHomePopups entry)
    {
        if (_homePopupsStack.Contains(entry))
        {
            MainStoryLog.LogFatal("Rg Stack Add Error",
                new InvalidOperationException("RescueHomePopups Contains this homePopups,Forbid to Add"));
        }
        else _homePopupsStack.Add(entry);
    }

    public static void RemoveHomePopupStack(RescueHomePopups entry) => _homePopupsStack.Remove(entry);

    public static RescueHomePopups? GetTopHomePopup()
    {
        if (_homePopupsStack is [.., var top]) return top;
        MainStoryLog.LogFatal("Rg Get RescueHomePopups Error");
        return null;
    }

    public static string GetTopRescueHomeName()
    {
        if (_homePopupsStack is [.., var top]) return top.GetHomeName();
        MainStoryLog.LogFatal("Rg Get Name Error");
        return "main";
    }

    public static void Show<T>(object[] param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback) where T : PopupBase
    {
        try
        {
            _homePopupsStack[^1].GetHomePopupBase<T>().Show(param, closeCallback, showCallback);
        }
        catch (Exception e)
        {
            MainStoryLog.LogFatal("Rg Show Popup Error", e);
        }
    }

    public static void Hide<T>(object[]? result, Action<object[]?>? callback) where T : PopupBase
    {
        try
        {
            _homePopupsStack[^1].GetHomePopupBase<T>().Hide(result, callback);
        }
        catch (Exception e)
        {
            MainStoryLog.LogFatal("Rg Hide Popup Error", e);
        }
    }
}
