namespace QuietPieces.Game.Tests;

public class OrderTests
{
    [Theory]
    [InlineData(OrderType.Global, 1, 1)]
    [InlineData(OrderType.PerParticle, 1, 3)]
    [InlineData(OrderType.Default, 0, 2)]
    public void ParticlesLieJustAboveTheirPage(OrderType type, int first, int second)
    {
        using var game = new HeadlessHost(new());
        var page = UiStage.Root().Child("Page").With<Canvas>(c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Popup", 300));
        var outer = page.Child("Outer").With<Particles>();
        var inner = outer.Child("Inner").With<Particles>(p => p.Order = 2).Get<Particles>()!;
        outer.Add<ParticleDynamicOrder>().OType = type;
        game.Step();
        Assert.Equal((first, second, "Popup"), (outer.Get<Particles>()!.Order, inner.Order, inner.Layer));
    }
}
