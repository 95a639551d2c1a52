using System.Diagnostics;
using System.Globalization;
using QuietPieces.Desktop;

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
        var rect = target.Transform;
        Point(Screen.ToScreen(Vector2.Transform(rect.Rect.Center, rect.LocalToWorld)));
        Press();
        Run(0.1f);
        Release();
        Run(0.1f);
    }

    public void Point(Vector2 screen)
    {
        var at = _host.Window.OnDesktop(screen);
        Pointer("mousemove", ((int)at.X).ToString(CultureInfo.InvariantCulture), ((int)at.Y).ToString(CultureInfo.InvariantCulture));
        Run(0.05f);
    }

    public void Press() => Pointer("mousedown", "1");

    public void Release() => Pointer("mouseup", "1");

    /// <summary>Positive notches turn towards the end of a list.</summary>
    public void Wheel(int notches)
    {
        for (int i = 0; i < Math.Abs(notches); i++) Pointer("click", notches > 0 ? "5" : "4");
        Run(0.5f);
    }

    /// <summary>How many colours it shows: an empty window has hardly any.</summary>
    public int Colours()
    {
        using var picture = Texture.Decode(_host.Window.Picture())!;
        return picture.GetPixels().Distinct().Take(1000).Count();
    }

    public void Dispose()
    {
        GameLoop.Quit();
        _host.Dispose();
        Statics.Reset();
    }

    private static void Pointer(params string[] arguments)
    {
        using var tool = Process.Start("xdotool", arguments);
        tool.WaitForExit();
    }
}
