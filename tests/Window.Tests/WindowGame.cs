using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using QuietPieces.Desktop;
using SDL;

namespace QuietPieces.Window.Tests;

/// <summary>The game in its real window, played with the real pointer. Frames run only while the test waits for something.</summary>
internal sealed class WindowGame : IDisposable
{
    private readonly DesktopHost _host;

    public WindowGame(string dataDir, params string[] options)
    {
        Statics.Reset();
        _host = new DesktopHost(StartOptions.Parse(["--data-dir", dataDir, .. options], out string fault) ?? throw new ArgumentException(fault));
        if (!_host.Open()) throw new InvalidOperationException("There is no window");
    }

    /// <summary>Another one than the game's own, for a clock that the test turns.</summary>
    public Tidying Tidying() => new(_host.Window, null);

    public void Run(float seconds)
    {
        for (double end = Clock.Real + seconds; Clock.Real < end;) _host.Frame();
    }

    public void RunUntil(Func<bool> test, float atMost = 20)
    {
        for (double end = Clock.Real + atMost; !test(); _host.Frame())
        {
            if (Clock.Real > end) throw new TimeoutException($"Not true after {atMost} s");
        }
    }

    /// <summary>Waits until nothing lies above it.</summary>
    public void Click(string path)
    {
        RunUntil(() => Hands.CanTouch(path));
        Click(Hands.Find(path)!);
    }

    public void Click(SceneObject target)
    {
        Point(target);
        Press();
        Run(0.1f);
        Release();
        Run(0.1f);
    }

    /// <summary>The same click that takes the player back from another window.</summary>
    public unsafe void ClickFromElsewhere(string path)
    {
        RunUntil(() => Hands.CanTouch(path));
        Point(Hands.Find(path)!);
        var other = SDL3.SDL_CreateWindow("A message", 100, 100, 0);
        SDL3.SDL_SetWindowPosition(other, 0, 0);
        Run(0.1f);
        Do("search", "--name", "A message", "windowfocus", "--sync");
        Run(0.1f);
        Do("search", "--name", "Quiet Pieces", "windowfocus", "mousedown", "1");
        Run(0.1f);
        Release();
        Run(0.1f);
        SDL3.SDL_DestroyWindow(other);
    }

    public void Point(SceneObject target)
    {
        var rect = target.Transform;
        Point(Screen.ToScreen(Vector2.Transform(rect.Rect.Center, rect.LocalToWorld)));
    }

    public void Point(Vector2 screen)
    {
        var at = _host.Window.OnDesktop(screen);
        Move(at);
    }

    /// <summary>Counted from the window's top left corner.</summary>
    public void PointInWindow(int x, int y) => Move(_host.Window.OnDesktop(new Vector2(Screen.Width, Screen.Height) / 2) + new Vector2(x - _host.Window.Width / 2f, y - _host.Window.Height / 2f));

    public void Press() => Do("mousedown", "1");

    public void Release() => Do("mouseup", "1");

    public void Type(string text) => Do("type", "--delay", "20", text);

    /// <summary>"Home", "ctrl+v".</summary>
    public void Key(string key) => Do("key", key);

    /// <summary>Down until then.</summary>
    public void Hold(string key, Func<bool> until)
    {
        Do("keydown", key);
        try
        {
            RunUntil(until);
        }
        finally
        {
            Do("keyup", key);
        }
    }

    /// <summary>As if another program had copied it.</summary>
    public static void Copy(string text) => SDL3.SDL_SetClipboardText(text);

    /// <summary>As if a file manager had let go of them over the window.</summary>
    public unsafe void Drop(params string[] files)
    {
        nint[] names = [.. files.Select(Marshal.StringToCoTaskMemUTF8)];
        Tell(SDL_EventType.SDL_EVENT_DROP_BEGIN, 0);
        foreach (nint name in names) Tell(SDL_EventType.SDL_EVENT_DROP_FILE, name);
        Tell(SDL_EventType.SDL_EVENT_DROP_COMPLETE, 0);
        Run(0.1f);
        foreach (nint name in names) Marshal.FreeCoTaskMem(name);

        static void Tell(SDL_EventType type, nint name)
        {
            var e = new SDL_Event { drop = new SDL_DropEvent { type = type, data = (byte*)name } };
            if (!SDL3.SDL_PushEvent(&e)) throw new InvalidOperationException(SDL3.SDL_GetError());
        }
    }

    /// <summary>As if the system had said so of the window.</summary>
    public static void Tell(SDL_EventType what) => Tell(new SDL_Event { type = (uint)what });

    /// <summary>Two fingers on a trackpad: how far apart they are, measured by where they began.</summary>
    public void Pinch(params float[] scales)
    {
        Tell(SDL_EventType.SDL_EVENT_PINCH_BEGIN);
        foreach (float scale in scales) Tell(new SDL_Event { pinch = new SDL_PinchFingerEvent { type = SDL_EventType.SDL_EVENT_PINCH_UPDATE, scale = scale } });
        Tell(SDL_EventType.SDL_EVENT_PINCH_END);
        Run(0.1f);
    }

    /// <summary>As a player pulls at its edge.</summary>
    public void Resize(int width, int height) => Do("search", "--name", "Quiet Pieces", "windowsize", Text(width), Text(height));

    /// <summary>For whoever wants to see how it went: nothing is kept unless a folder is named.</summary>
    public void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("QUIET_PIECES_SHOTS") is not { Length: > 0 } folder) return;
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, $"window-{name}.png"), _host.Window.Picture());
    }

    /// <summary>Positive notches turn towards the end of a list.</summary>
    public void Wheel(int notches, bool sideways = false)
    {
        Turn(notches, sideways);
        Run(0.5f);
    }

    /// <summary>The game hasn't seen it yet.</summary>
    public static void Turn(int notches, bool sideways = false)
    {
        for (int i = 0; i < Math.Abs(notches); i++) Do("click", Text((notches > 0 ? 5 : 4) + (sideways ? 2 : 0)));
    }

    /// <summary>How many colours it shows: an empty window has hardly any.</summary>
    public int Colours()
    {
        using var picture = Texture.Decode(_host.Window.Picture())!;
        return picture.GetPixels().Distinct().Take(1000).Count();
    }

    /// <summary>The hand may still hold something. The next game finds a button that is up.</summary>
    public void Dispose()
    {
        _host.End();
        _host.Dispose();
        Do("mouseup", "1");
        Statics.Reset();
    }

    private static unsafe void Tell(SDL_Event e)
    {
        if (!SDL3.SDL_PushEvent(&e)) throw new InvalidOperationException(SDL3.SDL_GetError());
    }

    private static string Text(float number) => ((int)number).ToString(CultureInfo.InvariantCulture);

    private void Move(Vector2 at)
    {
        Do("mousemove", Text(at.X), Text(at.Y));
        Run(0.05f);
    }

    private static void Do(params string[] arguments)
    {
        using var tool = Process.Start("xdotool", arguments);
        tool.WaitForExit();
    }
}
