using System.Diagnostics;

namespace QuietPieces.Desktop;

/// <summary>Frame times, draws and allocations of a running window.</summary>
internal sealed class Measuring
{
    private const double WarmUp = 1;
    private readonly List<double> _work = new(8192);
    private readonly List<double> _frames = new(8192);
    private TimeSpan _processor;
    private long _began;
    private double _lastDrawn;
    private long _allocatedBefore;
    private long _allocated;
    private int _drawn;
    private int _calls;
    private bool _drew;

    public void BeginFrame()
    {
        _drew = false;
        _allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
    }

    public void Drew(int calls)
    {
        _drew = true;
        _calls = calls;
    }

    public void EndFrame(double workMs, double now)
    {
        if (Clock.Real < WarmUp) return;
        if (_began == 0) (_processor, _began) = (Process.GetCurrentProcess().TotalProcessorTime, Stopwatch.GetTimestamp());
        _allocated += GC.GetAllocatedBytesForCurrentThread() - _allocatedBefore;
        _work.Add(workMs);
        if (!_drew) return;
        _drawn++;
        if (_lastDrawn > 0) _frames.Add((now - _lastDrawn) * 1000);
        _lastDrawn = now;
    }

    public void Print()
    {
        using var process = Process.GetCurrentProcess();
        double seconds = Stopwatch.GetElapsedTime(_began).TotalSeconds;
        Console.WriteLine($"work per frame:  {Figures(_work)}");
        Console.WriteLine($"between draws:   {Figures(_frames)}");
        Console.WriteLine($"frames: {_work.Count}, drawn: {_drawn}, draw calls in the last: {_calls}");
        Console.WriteLine($"allocated per frame: {(_work.Count == 0 ? 0 : _allocated / _work.Count)} bytes");
        Console.WriteLine($"memory: {process.WorkingSet64 >> 20} MB, processor: {(process.TotalProcessorTime - _processor).TotalSeconds / seconds * 100:0.0} % of one core");
    }

    private static string Figures(List<double> times)
    {
        if (times.Count == 0) return "none";
        double[] sorted = [.. times.Order()];
        return $"median {sorted[sorted.Length / 2]:0.00} ms, 95 % {sorted[(int)(sorted.Length * 0.95)]:0.00} ms, worst {sorted[^1]:0.00} ms";
    }
}
