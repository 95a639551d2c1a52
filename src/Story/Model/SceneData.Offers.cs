namespace QuietPieces.Story;

// What a player can repair now, and what the stars pay for.
public sealed partial class SceneData
{
    /// <summary>The first repair of all is offered alone.</summary>
    private const int VeryFirstAction = 1011;

    private const int NumberedRedDot = 2;

    /// <summary>Without an offer a scene would stay as it is for ever.</summary>
    internal static int OfferedAtOnce => Math.Max(1, MainStoryRepository.ConfigProvider.ClientGameConfigIntValue("story_action_show_num", 1));

    /// <summary>What was shown before stays on offer; new things join as long as there are fewer than <paramref name="len"/>.</summary>
    public List<SceneActionData> GetPlayableSceneActions(int len)
    {
        var shown = new List<SceneActionData>();
        var others = new List<SceneActionData>();
        foreach (var action in Components)
        {
            if (action.ReadyToPlay()) (action.HasDisplayed || action.HasUnlocked ? shown : others).Add(action);
        }

        shown.AddRange(others.Take(Math.Max(0, len - shown.Count)));
        return shown;
    }

    /// <summary>Whether the player's pieces pay for something on offer. The numbered dot asks what it would show.</summary>
    public bool HasEnoughStars(int pointType)
    {
        if (Finished()) return false;
        var offered = GetPlayableSceneActions(OfferedAtOnce);
        if (offered.Count == 0) return false;
        int stars = StarDataControl.GetStarCount();
        return pointType == NumberedRedDot ? GetCanLockItemCount(stars) > 0 : stars >= offered.Min(static action => action.StarCount);
    }

    /// <summary>How many of the things on offer these stars pay for, the cheapest first. What is paid already costs nothing.</summary>
    public int GetCanLockItemCount(int starCount)
    {
        int len = OfferedAtOnce;
        bool isFirst = DataManager.Instance.SceneMetas is [var first, ..] && first == this;
        if (isFirst && Components.Exists(static action => action is { ID: VeryFirstAction, IsFinish: false })) len = 1;
        int count = 0, sum = 0;
        foreach (int cost in GetPlayableSceneActions(len).Select(static action => action.HasUnlocked ? 0 : action.StarCount).Order())
        {
            sum += cost;
            if (sum > starCount) break;
            count++;
        }

        return count;
    }

    /// <summary>Where the hand points: at what is paid for, else at the cheapest thing that was shown.</summary>
    public SceneActionData? GetGuideReturnSceneAction() =>
        Components.Find(static action => action is { HasUnlocked: true, HasDisplayed: true, IsFinish: false })
        ?? Components.Where(static action => action is { HasDisplayed: true, HasUnlocked: false, IsFinish: false })
            .MinBy(static action => action.StarCount);
}
