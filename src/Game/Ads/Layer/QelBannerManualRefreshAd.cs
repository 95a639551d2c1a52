namespace QuietPieces.Game.Ads;

/// <summary>A banner that the layer exchanges itself. Only the seconds count in which it could be seen.</summary>
public sealed class QelBannerManualRefreshAd(string unit) : QelBannerAd(unit)
{
    private static readonly float OneSecond = 1;
    private bool BannerIsShowing;

    /// <summary>0 until the first load.</summary>
    private int netWorkBannerRefreshSecond;
    private int bannerTotalShowSecond;
    private bool hasSendManualRefreshBannerRequest;
    private Routine? RunningEnumerator;

    private static IBasicAdProvider Provider => QelAdManager.BasicAdProvider!;

    public override void Show()
    {
        base.Show();
        BannerIsShowing = true;
        ManualBannerShow();
    }

    public override void Hide()
    {
        base.Hide();
        BannerIsShowing = false;
        ManualBannerHide();
    }

    public override void Destroy()
    {
        base.Destroy();
        BannerIsShowing = false;
        ResetManualBannerTime();
    }

    /// <summary>The next one has come.</summary>
    public void OnLoaded(QelAdInfo info)
    {
        ResetManualBannerTime();
        netWorkBannerRefreshSecond = QelAdManager.AdRepository.GetBannerManualRefreshSecond(info.NetworkName);
        if (BannerIsShowing) StartBannerShowTime();
    }

    /// <summary>The provider may keep its banner only once it exists: with a bid before it, that is later.</summary>
    protected override void Create()
    {
        base.Create();
        Sdk.StopBannerRefresh(adUnitID);
    }

    private void ManualBannerShow()
    {
        if (netWorkBannerRefreshSecond <= 0) return;
        if (bannerTotalShowSecond >= netWorkBannerRefreshSecond) ManualBannerRefresh();
        else StartBannerShowTime();
    }

    /// <summary>What it was seen counts on when it shows again.</summary>
    private void ManualBannerHide()
    {
        Provider.StopCoroutine(RunningEnumerator);
        RunningEnumerator = null;
    }

    private void ResetManualBannerTime()
    {
        hasSendManualRefreshBannerRequest = false;
        (netWorkBannerRefreshSecond, bannerTotalShowSecond) = (0, 0);
        ManualBannerHide();
    }

    private void StartBannerShowTime()
    {
        IEnumerator<Wait?> Ticks()
        {
            while (true)
            {
                yield return Wait.Seconds(OneSecond);
                bannerTotalShowSecond++;
                if (bannerTotalShowSecond >= netWorkBannerRefreshSecond) ManualBannerRefresh();
            }
        }

        ManualBannerHide();
        RunningEnumerator = Provider.StartCoroutine(Ticks());
    }

    private void ManualBannerRefresh()
    {
        if (hasSendManualRefreshBannerRequest) return;
        hasSendManualRefreshBannerRequest = true;
        QelAdManager.qelAdLoadService.LoadAdUnitID(adUnitID, AdType.Banner, AdRequestSource.BannerRefresh);
    }
}
