namespace QuietPieces.Game.Tests;

public class EffectTests
{
    [Theory]
    [InlineData("#FF00FF", 200, false, "#00FF55")]
    [InlineData("#E6E6FF", 0, true, "#9999FF")]
    [InlineData("#808080", 120, false, "#808080")]
    public void ColoursTurnAboutTheDrawnOne(string drawn, float hue, bool inRange, string expected)
    {
        using var game = new HeadlessHost(new());
        var effect = new ParticleBoomCirclesEffect { particlePrefab = new SceneObject("Template"), layerInfos = [], sRange = (0.4f, 0.8f) };
        Assert.Equal((Color32)Color.Parse(expected), (Color32)effect.ColorOf(Color.Parse(drawn), new(hue, 1, inRange)));
    }

    [Theory]
    [InlineData("#FFFFFFFF", "#FFFFFFFF", "#00FF00FF", "#00FF00FF")]
    [InlineData("#FFFFFFFF", "#00000080", "#00FF00FF", "#0000FF80")]
    public void ParticlesAreBornInThePensColours(string min, string max, string expectedMin, string expectedMax)
    {
        var (from, to) = ParticleController.GetColorGradient(Color.Parse("#FF0000"), (Color.Parse(min), Color.Parse(max)), [120, 240]);
        Assert.Equal(((Color32)Color.Parse(expectedMin), (Color32)Color.Parse(expectedMax)), ((Color32)from, (Color32)to));
    }

    [Fact]
    public void PicturesComeFromTheNetworkOnceAndTheLatestWaitsLeast()
    {
        using var game = new HeadlessHost(new());
        var told = new List<string>();
        string[] addresses = [.. Enumerable.Range(1, 9).Select(static i => $"https://example.org/{i}.png")];
        byte[] file = Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==");
        foreach (string address in addresses) game.Web[address] = new WebAnswer(file);
        foreach (string address in addresses) MgrImage.instance.loadImg(address, (url, _) => told.Add(url));
        game.Run(1);
        Assert.Equal(addresses.Order(), told.Order());
        Assert.Equal([addresses[8], addresses[7]], game.Asked.TakeLast(2));
        Assert.False(MgrImage.instance.loadImg("", (_, _) => { }));
        MgrImage.instance.loadImg(addresses[0], (url, _) => told.Add("again"));
        Assert.Equal(("again", 9), (told[^1], game.Asked.Count));
    }
}
