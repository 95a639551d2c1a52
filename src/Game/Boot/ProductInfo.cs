namespace QuietPieces.Game.Boot;

/// <summary>What the framework must know of the game before it starts.</summary>
public interface IProductInfoProvider
{
    /// <summary>A <see cref="QelLauncher"/>.</summary>
    Type AppLauncherType();

    /// <summary>Rules of its own for how often interstitials come, or none.</summary>
    IInterstitial? InterstitialHandler();

    /// <summary>Registers how pictures are played and finished, and which dialogs are shown.</summary>
    void Connect();
}

public sealed class JigsawProductInfoProvider : IProductInfoProvider
{
    public Type AppLauncherType() => typeof(JigsawLauncher);

    public IInterstitial? InterstitialHandler() => null;

    public void Connect() => JigsawModules.Connect();
}

/// <summary>Tabs that only this game has, as far as they are switched on.</summary>
public sealed class JigsawAppInject : IAppInject
{
    public void FillTabBaseInit(List<TabBarItemBase> originTabBarList, SceneObject bar)
    {
        foreach (var tab in Tabs.All)
        {
            if (tab.IsOn?.Invoke() == true) originTabBarList.Add(TabBarBase.GetItem(tab.Kind, bar));
        }
    }
}
