using System.Runtime.InteropServices;

namespace QuietPieces.Desktop;

/// <summary>
/// Pictures are large blocks that come and go. Linux's usual heap learns to keep such blocks, and the game grew with every puzzle;
/// this way each goes back to the system as soon as it is free.
/// </summary>
internal static class NativeHeap
{
    private const int MmapThreshold = -3;
    private const int OneMegabyte = 1 << 20;

    public static void ReturnLargeBlocks() => Try(static () => SetOption(MmapThreshold, OneMegabyte));

    /// <summary>Small blocks lie among others; what is free between them goes back only when asked.</summary>
    public static void ReturnFree() => Try(static () => Trim(0));

    private static void Try(Func<int> call)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = call();
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library: it has its own ways.
        }
    }

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint kept);

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
