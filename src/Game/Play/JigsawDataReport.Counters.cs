namespace QuietPieces.Game.Play;

/// <summary>What is counted over all puzzles, and over one visit.</summary>
public sealed partial class JigsawDataReport
{
    public const string EnterCounterClassicDaily = "jigsaw_classic_enter_count_daily";
    public const string EnterCounterClassicTotal = "jigsaw_classic_enter_count_total";
    public const string CompleteCounterClassicDaily = "jigsaw_classic_comp_count_daily";
    public const string CompleteCounterClassicTotal = "jigsaw_classic_comp_count_total";
    private const string LastDay = "_day";
    private int _adRewardDidShow, _toolsUseCount, _floatToolsShowCount, _toolsGetFromFloatCount, _toolsGetFromFixedCount;

    /// <summary>Four of them go with every event.</summary>
    public static void InitCommonEsFetchers() => QelDataReportSave.AddExtraEsCommonFetcher(CommonFields);

    /// <summary>Each daily count knows its own day.</summary>
    public static bool ResetDailyDataIfNeeded(string key)
    {
        int today = (int)(QelFTimeUtils.GetCurrentTimestamp() / 86_400_000);
        if (QelPreferences.GetInt(key + LastDay) == today) return false;
        QelPreferences.SetInt(key + LastDay, today);
        QelPreferences.SetInt(key, 0);
        return true;
    }

    private static Dictionary<string, object?> CommonFields() => new()
    {
        ["today_complete_classic"] = OfToday(CompleteCounterClassicDaily), ["total_complete_classic"] = QelPreferences.GetInt(CompleteCounterClassicTotal),
        ["today_enter_classic"] = OfToday(EnterCounterClassicDaily), ["total_enter_classic"] = QelPreferences.GetInt(EnterCounterClassicTotal),
    };

    private static int OfToday(string key)
    {
        ResetDailyDataIfNeeded(key);
        return QelPreferences.GetInt(key);
    }

    private void CountClassic(string daily, string total)
    {
        if (!IsClassicPicture(_paintInfo.PictureMeta.GetID())) return;
        ResetDailyDataIfNeeded(daily);
        QelPreferences.IncreaseInt(daily);
        QelPreferences.IncreaseInt(total);
    }

    private void FillActionList(Dictionary<string, object?> fields)
    {
        foreach (var action in JigsawConfig.GetInstance().viewActions)
        {
            if (action.Action == ActionDefinition.ActionToolsUse) _toolsUseCount++;
            else if (action.Action == ActionDefinition.ActionToolsGetFromFloat) _toolsGetFromFloatCount++;
            else if (action.Action == ActionDefinition.ActionToolsGetFromFixed) _toolsGetFromFixedCount++;
            else if (action.Action == ActionDefinition.ActionFloatToolsShow) _floatToolsShowCount++;
            else if (action.Action == ActionDefinition.ActionAdRewardDidShow) _adRewardDidShow++;
        }

        (fields["float_tools_show"], fields["tools_get_from_float"], fields["tools_get_from_fixed"]) = (_floatToolsShowCount, _toolsGetFromFloatCount, _toolsGetFromFixedCount);
        (fields["ad_reward_didshow"], fields["tools_use"]) = (_adRewardDidShow, _toolsUseCount);
        // Counted once: the next part begins with an empty list.
        JigsawConfig.GetInstance().ClearViewActions();
    }
}
