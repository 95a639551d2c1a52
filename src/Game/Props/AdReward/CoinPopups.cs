namespace QuietPieces.Game.Props;

/// <summary>Coins, and coins for a player who has too few. There is no shop for them: only developers see these pages.</summary>
public sealed class AdRewardPopupCoinBasicControl : AdRewardPopupControlBase<PopupAdRewardActionRewardModel>
{
    public override PageSourceType GetPageName() => PageSourceType.CurrencyAdRewardAlertBasic;

    protected override string GetPrefabPath() => "Prefab/Currency/PopupAdRewardBasic";
}

/// <summary>Half-way through a picture.</summary>
public sealed class AdRewardPopupCoinProgressControl : AdRewardPopupControlBase<PopupAdRewardActionRewardModel>
{
    public override PageSourceType GetPageName() => PageSourceType.CurrencyAdRewardAlertProgress;

    protected override string GetPrefabPath() => "Prefab/Currency/PopupAdRewardProgress";
}

/// <summary>At its end.</summary>
public sealed class AdRewardPopupCoinCompleteControl : AdRewardPopupControlBase<PopupAdRewardActionRewardModel>
{
    public override PageSourceType GetPageName() => PageSourceType.CurrencyAdRewardAlertComplete;

    protected override string GetPrefabPath() => "Prefab/Currency/PopupAdRewardComplete";
}
