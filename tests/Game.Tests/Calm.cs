namespace QuietPieces.Game.Tests;

/// <summary>An evening on which nothing comes by itself: for tests that look at something else.</summary>
internal static class Calm
{
    /// <summary>No guide, poster or gift.</summary>
    public static void Evening()
    {
        NoGuide();
        NoPoster();
        // A game that is still starting makes its quests later, from these rows.
        foreach (var row in QelXMaster.GetRawMetas<ConfigQuestRawMeta>()) row.QuestSwitch = 0;
        foreach (var quest in QuestSystem.Instance.Tasks) quest.Status = RequestStatus.Claim;
    }

    /// <summary>Plays on until nobody waits to speak: what is in sight was read, and whoever comes by itself is there.</summary>
    public static void Await(HeadlessHost game)
    {
        // Who has the word fetches a picture first, or leaves a moment for a look at the print.
        const float breath = 1;
        double quietSince = Clock.Real;
        game.RunUntil(() =>
        {
            if (WhoSpeaks.IsAnybodyWaiting || MgrUI.instance.IsOpening) quietSince = Clock.Real;
            return Clock.Real - quietSince > breath;
        }, 20);
    }

    /// <summary>As if the player had laid a puzzle before.</summary>
    public static void NoGuide() => QelPreferences.SetInt("Jigsaw_NewPlayer_Open", 1);

    /// <summary>As if the player had read that they are.</summary>
    public static void HintsAreCounted() => QelPreferences.SetBool("Jigsaw_HintsCounted", true);

    /// <summary>As if the story had invited the player already.</summary>
    public static void NoPoster() => QelPreferences.SetInt(FirstSceneGuidePopup.RecentlyShowedSceneID, DataManager.DefaultSceneID);
}
