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

    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(MmapThreshold, OneMegabyte);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Another C library: it has its own ways.
        }
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetOption(int option, int value);
}
