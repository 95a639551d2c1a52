using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace QuietPieces.Desktop;

/// <summary>Asks the workspace itself, which needs no permission; a script would.</summary>
[SupportedOSPlatform("macos")]
internal sealed class MacPicture : DesktopPicture
{
    private const string Runtime = "/usr/lib/libobjc.A.dylib";

    /// <summary>Main thread, as everything that knows monitors there.</summary>
    public override Task<bool> Show(string path)
    {
        nint text = Send(Class("NSString"), Selector("stringWithUTF8String:"), path);
        nint address = Send(Class("NSURL"), Selector("fileURLWithPath:"), text);
        nint workspace = Send(Class("NSWorkspace"), Selector("sharedWorkspace"));
        // The one with the window that has the keyboard.
        nint monitor = Send(Class("NSScreen"), Selector("mainScreen"));
        nint options = Send(Class("NSDictionary"), Selector("dictionary"));
        if (address == 0 || workspace == 0 || monitor == 0) return Task.FromResult(false);
        return Task.FromResult(Send(workspace, Selector("setDesktopImageURL:forScreen:options:error:"), address, monitor, options, 0) != 0);
    }

    [DllImport(Runtime, EntryPoint = "objc_getClass")]
    private static extern nint Class([MarshalAs(UnmanagedType.LPUTF8Str)] string name);

    [DllImport(Runtime, EntryPoint = "sel_registerName")]
    private static extern nint Selector([MarshalAs(UnmanagedType.LPUTF8Str)] string name);

    [DllImport(Runtime, EntryPoint = "objc_msgSend")]
    private static extern nint Send(nint to, nint message);

    [DllImport(Runtime, EntryPoint = "objc_msgSend")]
    private static extern nint Send(nint to, nint message, nint what);

    [DllImport(Runtime, EntryPoint = "objc_msgSend")]
    private static extern nint Send(nint to, nint message, [MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    [DllImport(Runtime, EntryPoint = "objc_msgSend")]
    private static extern byte Send(nint to, nint message, nint address, nint monitor, nint options, nint error);
}
