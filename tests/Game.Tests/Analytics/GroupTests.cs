namespace QuietPieces.Game.Tests;

public class GroupTests
{
    private const string Settings = "key,value\n,\n,\nzun_user_grouping_date,3\nzun_lt_tool_use_points,4\nzun_lt_tool_ad_show_points,3\n" +
        "tag_watch_reward_level,1|5|10\ntag_watch_reward_level_name,never|sometimes|often|frequently\ntag_watch_reward_comfirm_days,3\n" +
        "tag_complete_pics_level,1|5|10\ntag_complete_pics_level_name,never|sometimes|often|frequently\ntag_complete_pics_comfirm_days,3\n";

    [Theory]
    [InlineData(5, "group_b", "b")]
    [InlineData(4, "group_a", "a")]
    public void TheGroupIsDecidedOnceSomeDaysAfterTheInstall(int hints, string reported, string value)
    {
        using var game = new TablesGame().Ship(("config_game.csv", Settings), ("config_user_group.csv", "key,default,group_a,group_b\n,,,\n,,,\nzun_highlight_bg_large,d,a,b\n"));
        string Value() => QelXMaster.GroupConfigStringValue<ConfigUserGroupRawMeta>("zun_highlight_bg_large", static row => UserGroupManager.Instance.GetGroupString(row.Key, row));
        void Day(int day, string expectedGroup, string expectedValue)
        {
            game.Start(() => QelXMaster.SetConfigMapper(RowTypes.Config));
            game.Host.Now = new DateTime(2026, 5, 1 + day, 9, 0, 0);
            UserGroupManager.Instance.Init();
            Assert.Equal((expectedGroup, expectedValue), (UserGroupManager.Instance.GroupTypeForLog(UserGroupManagerGroupBasisType.zun_lt_tool_use_points), Value()));
            UserGroupManager.Instance.AddPointTo(UserGroupManager.zun_lt_tool_use_points_basis, hints);
        }

        Day(0, "ungrouped", "d");
        Day(3, reported, value);
        Day(4, reported, value);
    }

    [Fact]
    public void TheLevelFollowsTheCountForThreeDays()
    {
        using var game = new TablesGame().Ship(("config_game.csv", Settings)).Start();
        var levels = UserGroupManager2.Instance;
        levels.Init();
        levels.AddCountToLevel(UserGroupType.CompletePics, 1);
        Assert.Equal("sometimes", levels.GetLocalUserGroupLevel(UserGroupType.CompletePics));
        Assert.Equal(["tag_complete_pics_12h", "tag_complete_pics_8h", "tag_complete_pics_1h", "tag_complete_pics_status_change"],
            QelAppLogUtil.Events.Select(static e => e.Action).Where(static a => a.StartsWith("tag_", StringComparison.Ordinal)));
        levels.AddCountToLevel(UserGroupType.CompletePics, 4);
        Assert.Equal("often", levels.GetLocalUserGroupLevel(UserGroupType.CompletePics));

        game.Start();
        game.Host.Now = new DateTime(2026, 5, 4, 10, 0, 0);
        levels = UserGroupManager2.Instance;
        levels.Init();
        levels.AddCountToLevel(UserGroupType.CompletePics, 100);
        Assert.Equal(("often", "never"), (levels.GetLocalUserGroupLevel(UserGroupType.CompletePics), levels.GetLocalUserGroupLevel(UserGroupType.WatchReward)));
    }

    [Fact]
    public void AWorkerRunsWhatIsPostedInItsOrderAlthoughOneFails()
    {
        var worker = new QelLoopThread();
        worker.Start();
        using var done = new ManualResetEventSlim();
        var ran = new List<int>();
        for (int i = 0; i < 50; i++)
        {
            int n = i;
            worker._handler!.Post(() =>
            {
                if (n == 20) throw new InvalidOperationException("mine");
                ran.Add(n);
            });
        }

        worker._handler!.Post(done.Set);
        Assert.True(done.Wait(TimeSpan.FromMinutes(1)));
        Assert.Equal(Enumerable.Range(0, 50).Where(static n => n != 20), ran);
        worker.Exit();
    }
}
