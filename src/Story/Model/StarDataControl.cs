namespace QuietPieces.Story;

/// <summary>The stars that pay for repairs. Views may count along behind, while stars still fly.</summary>
public static class StarDataControl
{
    private const string OwnKey = "rescue_game_sp_star", AddedKey = "rescue_game_sp_add_star";
    private static int _viewStarCount;

    static StarDataControl() =>
        Statics.OnReset(static () => (OnStarCountChanged, OnStarViewCountChanged, _viewStarCount) = (null, null, 0));

    public static event Action<int>? OnStarCountChanged;

    public static event Action<int>? OnStarViewCountChanged;

    public static string StartCountPrefsKey() =>
        DataManager.Instance.MainStoryProvider.CustomStarPrefsKey() is { } key && !string.IsNullOrWhiteSpace(key) ? key : OwnKey;

    public static int GetStarCount() =>
        MainStoryRepository.PrefsApi.GetInt(StartCountPrefsKey(),
            MainStoryRepository.ConfigProvider.ClientGameConfigIntValue("story_star_init_count", 5));

    /// <summary>Below 0 it pays. The caller has made sure that there are enough.</summary>
    public static void UpdateStarCount(int offset)
    {
        int count = GetStarCount() + offset;
        MainStoryRepository.PrefsApi.SetInt(StartCountPrefsKey(), count);
        if (offset > 0)
        {
            SetAddStar(true);
            ServerLog.Log(ServerLog.ES, "story_star_add", new()
            {
                ["level_index"] = DataManager.Instance.MainStoryProvider.GetCurLeveIndex(),
                ["story_star_num"] = count,
                ["story_star_increase"] = offset,
            });
        }

        Tell(OnStarCountChanged, count);
    }

    public static void SetAddStar(bool addStar) => MainStoryRepository.PrefsApi.SetInt(AddedKey, addStar ? 1 : 0);

    public static bool GetAddStar() => MainStoryRepository.PrefsApi.GetInt(AddedKey, 0) == 1;

    public static void ResetViewStarCount() => _viewStarCount = GetStarCount();

    public static void UpdateViewStarCount(int offset)
    {
        _viewStarCount += offset;
        Tell(OnStarViewCountChanged, _viewStarCount);
    }

    /// <summary>The stars are counted; no view may undo that.</summary>
    private static void Tell(Action<int>? handlers, int count)
    {
        try
        {
            handlers?.Invoke(count);
        }
        catch (Exception e)
        {
            Engine.Log.Warning($"Someone who shows the stars failed: {e.Message}");
        }
    }
}
