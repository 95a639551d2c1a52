namespace QuietPieces.Game.Shell;

/// <summary>Adds tabs of the product while the bar is being built.</summary>
public interface IAppInject
{
    void FillTabBaseInit(List<TabBarItemBase> originTabBarList, SceneObject bar);
}

public sealed class DefaultAppInject : IAppInject
{
    public void FillTabBaseInit(List<TabBarItemBase> originTabBarList, SceneObject bar) { }
}

/// <summary>What the product adds to the home. Set before the home is built.</summary>
public sealed class BaseInjector : Singleton<BaseInjector>
{
    public IAppInject AppInject { get; set; } = new DefaultAppInject();
}

/// <summary>May take over a click on a tab.</summary>
public interface IInjectorPageClickChangeBlocking
{
    /// <summary>True: the home doesn't switch.</summary>
    bool OnClickPageBlocking(CanvasMain.TabType page);
}

public sealed class DefaultPageClickChangeBlocking : IInjectorPageClickChangeBlocking
{
    public bool OnClickPageBlocking(CanvasMain.TabType page) => false;
}
