namespace QuietPieces.Game.Home;

/// <summary>The daily picks: place by place, the first source that has a picture gives it.</summary>
public sealed partial class TodayDataMgr
{
    private readonly record struct Pick(PictureMeta Picture, RecItemExtraMsg Message);

    /// <summary>Null when no source has anything.</summary>
    private static RecommendTagItemMeta? PrepareRecItem()
    {
        PreHandle();
        string[] priority = Priority();
        List<Pick> picks = [.. Merge(priority)];
        MarkRewardPosition(picks);
        JoinDailyRecLocalList(priority, picks);
        JoinAllArtList(priority, picks);
        if (picks.Count == 0) return null;
        var tag = new RecommendTagItemMeta
        {
            TagId = RecommendTagItemMeta.RecTagId, Name = "Daily Picks For You", NameId = 100036, Icon = "Dailyrec_icon.png",
            PicList = [.. picks.Select(static p => p.Picture.GetID())], ExtraMessages = [.. picks.Select(static p => p.Message)],
        };
        tag.SetPicMetaList([.. picks.Select(static p => p.Picture)]);
        return tag;
    }

    /// <summary>Looks whether there is a new recommendation. The very first one is no change.</summary>
    private static void PreHandle()
    {
        List<string> ids = [];
        bool isNew = false, isChange = false;
        if (DailyRecSwitch() && RecommendDailyRecMgr.Instance.GetMeta() is { } record)
        {
            string before = QelPreferences.GetString(PreRecommendMetaCode), code = record.GetFakeHashCode();
            (ids, isNew) = (record.ObjectIdList, code != before);
            isChange = isNew && before.Length > 0;
            if (isNew) QelPreferences.SetString(PreRecommendMetaCode, code);
        }
        else if (!DailyRecSwitch())
        {
            ids = RecommendDailyLocalMgr.Instance.GetTodayRealMeta()?.ObjectIdList() ?? [];
        }

        if (isNew || (QelFAppInfo.IsAppFirstFocusToday() && !PictureValueTest.HasChangedToday())) PictureValueTest.Instances.DiscardCurrent();
        if (ids.Count == 0) return;
        if (isChange)
        {
            _dailyRecPreloadCount = Math.Max(0, QelXMaster.GameConfigIntValue("recommend_pre_download_num", 2));
            QelPreferences.SetInt(PreloadCountKey, _dailyRecPreloadCount);
            TodayDataHelper.UpdatePreLoadData([.. ids]);
        }
        else
        {
            _dailyRecPreloadCount = QelPreferences.GetInt(PreloadCountKey);
        }
    }

    /// <summary>Each picture once, at its first place.</summary>
    private static IEnumerable<Pick> Merge(string[] priority)
    {
        List<TodayDataHelper> sources = [.. priority.Select(TodayDataHelper.Create).OfType<TodayDataHelper>()];
        var seen = new HashSet<PictureMeta>();
        for (int place = 0; ; place++)
        {
            TodayDataHelper? source = null;
            PictureMeta? picture = null;
            foreach (var candidate in sources)
            {
                source = candidate;
                picture = candidate.GetPictureMeta(place);
                if (picture is not null) break;
            }

            if (picture is null) yield break;
            if (!seen.Add(picture) || !picture.IsPictureCanShowBySwitch()) continue;
            var message = RecItemExtraMsg.CreateExtraMsg(source!.ItemType, source.ItemType != RecItemExtraMsg.DailyRec);
            if (source.ItemType == RecItemExtraMsg.DailyPic) message.ExtraMessage!["topic_id"] = source.TopicId;
            yield return new Pick(picture, message);
        }
    }

    private static void MarkRewardPosition(List<Pick> picks)
    {
        if (QelFAppInfo.GetLoginDaysRelative() < QelXMaster.GameConfigIntValue("reward_pic_show_day")) return;
        foreach (int place in QelXMaster.GameConfigIntArrayValue("reward_pic_position") ?? [])
        {
            if (place < 1 || place > picks.Count) continue;
            var (picture, message) = picks[place - 1];
            if (message.ContentType is RecItemExtraMsg.ValueTest or RecItemExtraMsg.DailyPic || MyArtManager.instance.IsInMyArt(picture)) continue;
            message.IsRewardPosition = true;
        }
    }

    /// <summary>What the tables recommended on earlier days.</summary>
    private static void JoinDailyRecLocalList(string[] priority, List<Pick> picks)
    {
        int limit = LocalDays();
        if (limit < 1) return;
        var rows = RecommendDailyLocalMgr.Instance.GetShowedDailyRecMetaList();
        if (!priority.Contains(RecItemExtraMsg.DailyRecLocal) && RecommendDailyLocalMgr.Instance.GetTodayRealMeta() is { } today) rows.Insert(0, today);
        Append(rows.Take(limit).SelectMany(static row => row.ObjectIdList()), RecItemExtraMsg.RecLocalList, picks);
    }

    /// <summary>Everything that has come out. The new ones stand at the head already, if their source was asked.</summary>
    private static void JoinAllArtList(string[] priority, List<Pick> picks)
    {
        if (!AllArtSwitch()) return;
        var sent = QelGalleryDailyPicsMgr.Instance;
        var pictures = priority.Contains(RecItemExtraMsg.PictureSend) ? sent.GetPicListWithoutNewStatus() : sent.GetDailyPicList();
        Append(pictures.Select(static pic => pic.ObjectId).Where(static id => QelPictureMetaMgr.instance.GetPictureMeta(id)!.CanShowToday()), RecItemExtraMsg.AllArt, picks);
    }

    private static void Append(IEnumerable<string> ids, string type, List<Pick> picks)
    {
        foreach (string id in ids)
        {
            if (QelPictureMetaMgr.instance.GetPictureMeta(id) is { } picture && picture.IsPictureCanShowBySwitch()) picks.Add(new Pick(picture, RecItemExtraMsg.CreateExtraMsg(type, false)));
        }
    }
}
