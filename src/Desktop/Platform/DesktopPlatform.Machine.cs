using System.Globalization;

namespace QuietPieces.Desktop;

internal sealed partial class DesktopPlatform
{
    private const long RunsShortBelow = 256L << 20;
    private const double LookEvery = 30;
    private (string Name, int Mhz)? _processor;
    private double _nextLook;
    private bool _short;

    public event Action? LowMemory;

    public MemoryInfo Memory
    {
        get
        {
            if (ReadLines("/proc/meminfo") is { } lines && Kilobytes(lines, "MemTotal:") is { } total && Kilobytes(lines, "MemAvailable:") is { } free)
            {
                return new MemoryInfo(total << 10, free << 10, RunsShortBelow);
            }

            var info = GC.GetGCMemoryInfo();
            return new MemoryInfo(info.TotalAvailableMemoryBytes, Math.Max(0, info.TotalAvailableMemoryBytes - info.MemoryLoadBytes), RunsShortBelow);
        }
    }

    public long FreeDiskMb
    {
        get
        {
            try
            {
                // The disk of the nearest folder that exists already.
                var folder = new DirectoryInfo(DataFolder);
                while (!folder.Exists && folder.Parent is { } parent) folder = parent;
                return new DriveInfo(folder.FullName).AvailableFreeSpace >> 20;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException)
            {
                return -1;
            }
        }
    }

    public string CpuName => Processor.Name;

    public int CpuMhz => Processor.Mhz;

    private (string Name, int Mhz) Processor => _processor ??= ReadProcessor();

    /// <summary>Once a frame; looks at the memory now and then.</summary>
    public void Tick()
    {
        if (Clock.Real < _nextLook) return;
        _nextLook = Clock.Real + LookEvery;
        var memory = Memory;
        bool isShort = memory.Free < memory.LowBelow;
        if (isShort && !_short) LowMemory?.Invoke();
        _short = isShort;
    }

    private static (string, int) ReadProcessor()
    {
        string name = "";
        if (ReadLines("/proc/cpuinfo") is { } lines)
        {
            string? Value(string key) => lines.FirstOrDefault(l => l.StartsWith(key, StringComparison.Ordinal))?.Split(':', 2)[^1].Trim();
            name = Value("model name") ?? "";
            if (double.TryParse(Value("cpu MHz"), CultureInfo.InvariantCulture, out double now)) return (name, (int)Math.Max(now, MaxMhz()));
        }

        return (name, MaxMhz() is > 0 and var mhz ? mhz : -1);
    }

    /// <summary>A resting processor says less than it can.</summary>
    private static int MaxMhz() =>
        ReadLines("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") is [{ } line, ..] && int.TryParse(line, out int khz) ? khz / 1000 : 0;

    private static string[]? ReadLines(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadAllLines(file) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static long? Kilobytes(string[] lines, string key) =>
        lines.FirstOrDefault(l => l.StartsWith(key, StringComparison.Ordinal)) is { } line && long.TryParse(line[key.Length..].Replace("kB", "").Trim(), out long value) ? value : null;
}
