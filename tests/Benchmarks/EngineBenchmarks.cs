using BenchmarkDotNet.Attributes;

namespace QuietPieces.Benchmarks;

/// <summary>What every page pays: a frame at rest, a clone of a template, texts, and a stored value.</summary>
[MemoryDiagnoser]
public class EngineBenchmarks
{
    private readonly string[] _words = [.. Enumerable.Range(0, 500).Select(static i => $"Number {i} of many")];
    private HeadlessHost _game = null!;
    private SceneObject _template = null!;
    private Label _label = null!;
    private int _next;

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new());
        var page = new SceneObject("Page").Stretch().With<Canvas>();
        for (int i = 0; i < 2000; i++) page.Child("Card").Size(100, 100).With<Image>();
        _template = new SceneObject("Template").Size(400, 400);
        for (int i = 0; i < 29; i++) _template.Child("Part").Size(40, 40).With<Image>();
        _template.Active = false;
        _label = page.Child("Text").Size(600, 60).With<Label>(static l => (l.Font, l.FontSize) = (Assets.Load<Font>("ResArt/Font/nunito-700")!, 40)).Get<Label>()!;
        Font.Fallbacks("ResArt/Font/mplus-rounded-700");
        for (int i = 0; i < 1000; i++) Stores.Player.Set("key" + i, i);
        _game.Run(1);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark]
    public void RestingFrame2000Objects() => _game.Step();

    [Benchmark]
    public void CloneOf30Objects() => _template.Clone().DestroyNow();

    /// <summary>Shaped, measured and wrapped for the first time.</summary>
    [Benchmark]
    public float UnknownText()
    {
        _label.Text = $"Every piece finds its place, sooner or later: {_next++}";
        return _label.PreferredHeight;
    }

    [Benchmark]
    public float UnknownJapaneseText()
    {
        _label.Text = $"どのピースも、いつか自分の場所を見つけます。{_next++}";
        return _label.PreferredHeight;
    }

    [Benchmark]
    public float NewText()
    {
        _label.Text = _words[_next++ % _words.Length];
        return _label.PreferredWidth;
    }

    [Benchmark]
    public float SameText()
    {
        _label.Text = _words[0];
        return _label.PreferredWidth;
    }

    [Benchmark]
    public void StoreWriteWith1000Keys() => Stores.Player.Set("key7", _next++);
}
