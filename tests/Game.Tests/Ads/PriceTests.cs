namespace QuietPieces.Game.Tests;

/// <summary>Which unit is loaded next, and at which price.</summary>
public class PriceTests
{
    private const string Tiers = "dynamic_ad_reward_id=u1|u2||u3|u2|u4 reward_initial_adunit=3 ";

    /// <summary>
    /// A step is a tier with its price, or with "-" for a load that found nothing, or "!" for a computer without a network.
    /// </summary>
    [Theory]
    [InlineData("", -1, "3- 2- 1:0", 1, 1)]
    [InlineData("", 3, "3- 2- 1:0 3-", 2, 2)]
    [InlineData("", 3, "3- 3:0 3-", 3, 2)]
    [InlineData("", 3, "3! 3! 3!", 3, 3)]
    [InlineData("", 2, "2:25 2:10 2:30", 2, 2)]
    [InlineData("reward_upgrade_type=T", 2, "2:25 2:10 2:30", 3, 3)]
    [InlineData("dynamic_max_upgread_times=1", 2, "2:25 2:25 3:99 3:99", 3, 3)]
    [InlineData("dynamic_ad_reward_id=u1|u2", 4, "", 0, 2)]
    [InlineData("dynamic_new_demote=F", 3, "2- 2- 2- 3-", 3, 1)]
    [InlineData("", 1, "1- 1- 1-", 1, 1)]
    public void TheBaseTierIsLearntFromLoads(string settings, int stored, string steps, int baseTier, int next)
    {
        using var game = new LayerGame(Tiers + settings,
            static () => QelXMaster.AddRows(new ConfigAdunitEcpmRawMeta { Country = "other", EcpmReward = "10|20|x|50" }));
        QelPreferences.SetInt("unit_id_base_level_reward", stored);
        var tiers = new QelAdUnitIdAdTypeWaterFallStrategy(AdType.Reward);
        foreach (string step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string unit = "u" + step[0];
            // The controller lets only those failures through for which the unit is to blame.
            var error = LayerGame.Error(unit, step[1] == '!' ? -1009 : 204);
            if (step[1] == ':') tiers.OnAdLoaded(LayerGame.Info(unit, int.Parse(step[2..])));
            else if (error.MatchWaterFallFailErrorType()) tiers.OnAdLoadFailed(error);
        }

        Assert.Equal((baseTier, $"u{next}"), (tiers.HasBaseTier() ? tiers.baseTier : 0, tiers.GetUnitId()));
    }

    /// <summary>Above 0 a fill at that price, 0 a load that found nothing.</summary>
    [Theory]
    [InlineData("interstitial_request_up_type_v2=3", new float[] { 4, 6, 8, 10 }, new[] { 4.4f, 5.5f, 6.6f, 8.8f })]
    [InlineData("", new float[] { 6, 0, 0 }, new[] { 5, 2, 0.5f })]
    [InlineData("interstitial_request_up_type_v2=1", new float[] { 5 }, new float[] { 5 })]
    [InlineData("interstitial_request_ceiling_type=T", new[] { 19.5f, 5 }, new float[] { 17, 4 })]
    [InlineData("interstitial_request_down_type=2", new float[] { 9, 0, 0 }, new[] { 8, 5, 1.5f })]
    public void ASteeredPriceFollowsWhatIsPaid(string settings, float[] loads, float[] floors)
    {
        var row = new ConfigRequestEcpmRawMeta
        {
            Country = "other", interstitialRequestMiddle = 6, interstitialRequestMin = 0.5f, interstitialRequestMax = 20,
            interstitialFloorLength = 1, interstitialCeilingLength = 2, interstitialRequestDownInterval = 0.5f,
            InterstitialRequestNumberMax = 3, InterstitialRequestUpFloor = 0.1f,
        };
        string all = "interstitial_max_switch=T request_ad_interstitial_id=full " + settings;
        using var game = new LayerGame(all, () => QelXMaster.AddRows(row));
        var price = new QelAdTypeDynamicStrategy("full", AdType.Interstitial);
        price.Init();
        var seen = new List<float>();
        foreach (float paid in loads)
        {
            if (paid > 0) price.OnAdLoaded(LayerGame.Info("full", paid, AdType.Interstitial));
            else price.OnAdLoadFailed(LayerGame.Error("full", type: AdType.Interstitial));
            seen.Add(MathF.Round(price.currentPriceRange!.Floor, 3));
        }

        Assert.Equal(floors, seen);
        Assert.Equal(floors[^1] == 0.5f, price.IsFinalRequest("full"));
    }

    [Fact]
    public void AFloorFollowsTheBestOfTheLastLoads()
    {
        using var game = new LayerGame(
            "banner_request_floor_switch=T banner_request_floor_switch_show=2 banner_request_number_window=5 "
            + "banner_request_number=3 banner_request_ecpm_avg=0.2");
        var floor = new QelAdTypeFloorLimitStrategy(AdType.Banner);
        var unit = new QelAdTypeCommonFinderStrategy(AdType.Banner, "strip");
        void Load(float ecpm) => floor.OnAdLoaded(LayerGame.Info("strip", ecpm, AdType.Banner), unit);
        Load(50);
        Assert.Equal(-1, floor.GetFloor());
        for (int i = 0; i < 2; i++) FloorLimitUserInfo.GetFloorLimitUserInfo().OnAdDisplayed(LayerGame.Info("strip", 1, AdType.Banner));
        foreach (float ecpm in new float[] { 9, 1, 4, 2, 6, 3 }) Load(ecpm);
        Assert.Equal(13 / 3f * 0.8f, floor.GetFloor(), 0.001f);
    }

    [Theory]
    [InlineData(2, 3.5, "other", "alternate")]
    [InlineData(2, 2, "u1", "layer")]
    [InlineData(-1, 3.5, "other", "only_alternate")]
    [InlineData(2, -1, "u1", "only_layer")]
    [InlineData(-1, -1, "u1", null)]
    public void OfTwoReadyUnitsTheDearerOneShows(double main, double alternate, string shown, string? winner)
    {
        using var game = new LayerGame("dynamic_ad_reward_id=u1 reward_winner_switch=T ad_reward_id_w=other", () =>
        {
            foreach (double ecpm in new[] { main, alternate })
            {
                HouseScript.OnLoad(new HouseAnswer(ecpm < 0 ? HouseAnswerKind.NoFill : HouseAnswerKind.Price, (float)ecpm));
            }
        });
        Assert.Equal(winner is not null, QelAdManager.AdUnitIdContext.GetReadyAdTypeUnitID(AdType.Reward, out string unit));
        Assert.Equal(winner, QelAdManager.RetrieveQelAd(unit, AdType.Reward)?.externalParams.GetValueOrDefault("winner"));
        if (winner is not null) Assert.Equal(shown, unit);
    }

    [Fact]
    public void NewPlayersHaveAUnitOfTheirOwnForAWhile()
    {
        using var game = new LayerGame("reward_newuser_switch=T reward_newuser_id=first reward_newuser_show=1 reward_newuser_fail=9");
        Assert.Equal(("NewUser", "first"), (LayerGame.Reward.Strategy, LayerGame.Reward.Unit));
        QelAdManager.Dispatcher.Displayed(AdType.Reward, new MediationAd { Unit = "first" });
        game.Host.Run(0.1f);
        Assert.Equal(("Layer", "house_reward", true), (LayerGame.Reward.Strategy, LayerGame.Reward.Unit, LayerGame.Reward.Ready));
        Assert.Equal("StrategyChanged", LayerGame.Told("ad_request").Last().Fields["request_source"]);
        Assert.False(QelAdTypeNewUserStrategy.IsNewUserStrategyValid(AdType.Reward));
    }
}
