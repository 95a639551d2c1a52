using BenchmarkDotNet.Attributes;
using QuietPieces.Base.Core;

namespace QuietPieces.Benchmarks;

/// <summary>What every feature calls all the time.</summary>
[MemoryDiagnoser]
public class CoreBenchmarks
{
    private readonly ShareEvent<int> _event = ShareEvent.BuildEvent<int>("Benchmark");
    private readonly Action<int>[] _listeners = new Action<int>[10];
    private readonly Action _action;
    private readonly Action<object?> _late;
    private HeadlessHost _game = null!;
    private int _heard;

    public CoreBenchmarks() => (_action, _late) = (() => _heard++, _ => _heard++);

    [GlobalSetup]
    public void SetUp()
    {
        _game = new HeadlessHost(new());
        for (int i = 0; i < _listeners.Length; i++)
        {
            int own = i;
            _listeners[i] = value => _heard += value + own;
            _event.Subscribe(_listeners[i]);
        }

        QelLog.Init(QelLogType.Error, []);
        _game.Run(1);
    }

    [GlobalCleanup]
    public void CleanUp() => _game.Dispose();

    [Benchmark(Baseline = true)]
    public void TenDelegates()
    {
        foreach (var listener in _listeners) listener(1);
    }

    [Benchmark]
    public void RaiseToTen() => _event.Raise(1);

    [Benchmark]
    public void ClosedLog() => QelLog.LogTrace("nobody reads this");

    [Benchmark]
    public void LateInvoke()
    {
        MonoHelper.Instance.LateInvoke(_late, null);
        _game.Step();
    }

    [Benchmark]
    public void PostedActionAndItsFrame()
    {
        Loom.QueueOnMainThread(_action);
        _game.Step();
    }
}
