using System.Diagnostics;
using System.Globalization;
using QuietPieces.Game.Pictures;
using QuietPieces.Game.Home;
using QuietPieces.Game.Shell;
using QuietPieces.Game.Puzzle;
using QuietPieces.Base.Ui;
using QuietPieces.Game.Workbench;
using static QuietPieces.Game.Shell.CanvasMain;

namespace QuietPieces.Desktop;

// The figures that a player feels, each beside its budget.
internal sealed partial class Tour
{
    private const int Puzzles = 20;

    /// <summary>Longer than the cards of the home stand between two turns.</summary>
    private const float Quiet = 5;

    /// <summary>Cards turn one round, and people in a garden sit down in the end.</summary>
    private const float LongestMotion = 90;
    private const float Late = 25;
    private const int Notches = 12;
    private const int CarriedFrames = 200;
    private readonly List<double> _frames = [];

    /// <summary>Four times the pixels of a usual window: its own picture alone takes 25 MB more.</summary>
    private static bool IsHuge => Screen.Window.Width * Screen.PixelsPerPoint > 3000;

    private static Vector2 Middle => new(Screen.Width / 2f, 1200);

    private static double Megabytes
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.WorkingSet64 / 1024.0 / 1024;
        }
    }

    /// <summary>The runtime's own start counts. What ./play did before, in this same process, doesn't: it may have built the game.</summary>
    private static DateTime Began
    {
        get
        {
            if (long.TryParse(Environment.GetEnvironmentVariable("QUIET_PIECES_BEGAN"), out long microseconds)) return DateTime.UnixEpoch.AddMicroseconds(microseconds);
            using var process = Process.GetCurrentProcess();
            return process.StartTime.ToUniversalTime();
        }
    }

    private static void Figure(string what, double value, string unit, double budget) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what,-52} {value,7:0.##} {unit,-3} budget {budget:0.##}"));

    private static void MeasureStart() => Figure("start to a home that takes clicks", (DateTime.UtcNow - Began).TotalSeconds, "s", 2);

    private void MeasurePlay()
    {
        Until(static () => Pictures.Count > 0);
        MeasureScroll("the home");
        MeasureRest("the home");
        Figure("memory on the home", Megabytes, "MB", IsHuge ? 360 : 350);
        // A wide window shows all themes at once: there a theme's page stands for the gallery.
        if (Hands.Said(SeeAll) is null) OpenUrlRouter.DoHandleJump(_places[0].Path, null);
        Repeat(static () => Hands.Said(SeeAll) is not null, () => _hands.Click(Hands.Said(SeeAll)!), static () => MgrUI.instance.SlideCount > 1 && MgrUI.instance.PopCount == 0);
        MeasureScroll("the gallery");
        MeasureRest("the gallery");
        Repeat(static () => true, () => _hands.Key(Key.Escape), static () => MgrUI.instance.SlideCount == 1);
        Choose(TabType.Daily);
        MeasureScroll("the calendar");
        MeasureRest("the calendar");
        Choose(TabType.Today);
        // The first two are finished and begun by now.
        Choose(2, JigsawDifficulty.Count900);
        long tapped = Stopwatch.GetTimestamp();
        ClickStart();
        Until(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0);
        Figure("tap to a board of 900 pieces", Stopwatch.GetElapsedTime(tapped).TotalSeconds, "s", 1.7);
        MeasureRest("the board");
        Figure("memory with 900 pieces", Megabytes, "MB", 480);
        double carried = CarryAmongLoosePieces();
        Leave();
        double first = 0;
        for (int i = 0; i < Puzzles; i++)
        {
            Choose(3 + i % 2, JigsawDifficulty.Count100);
            ClickStart();
            Until(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0);
            Leave();
            if (i > 0) continue;
            ComeToRest();
            first = Megabytes;
        }

        Figure("memory after twenty puzzles", Megabytes, "MB", 500);
        // Both at rest: while cards turn, much waits to be tidied away, now more and now less.
        ComeToRest();
        Figure("more than after the first of them, at rest", Megabytes - first, "MB", 20);
        Figure("frame while a piece is dragged", carried, "ms", 1000 / 60.0);
    }

    /// <summary>All pieces of the part lie about, and one of them is carried over the others.</summary>
    private double CarryAmongLoosePieces()
    {
        var random = new Random(5);
        var place = Middle;
        JigsawItemMeta[] pieces = [.. Puzzle.Holder.GetAll().Select(static pen => pen.GetMeta())];
        foreach (var piece in pieces)
        {
            place = Middle + new Vector2((random.NextSingle() - 0.5f) * 0.85f * Screen.Width, (random.NextSingle() - 0.5f) * 1000);
            piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
            piece.SetPanelPos(Puzzle.Panel.Screen2PanelPos(place));
        }

        return Carry(place);
    }

    /// <summary>Milliseconds of the median frame.</summary>
    private double Carry(Vector2 piece)
    {
        Rest(1);
        _hands.Press(piece);
        _frames.Clear();
        for (int i = 0; i < CarriedFrames; i++)
        {
            var (sin, cos) = MathF.SinCos(i / 20f);
            _hands.MoveTo(Middle + new Vector2(400 * cos, 300 * sin));
        }

        double median = _frames.Order().ElementAt(_frames.Count / 2);
        _hands.Release();
        return median;
    }

    /// <summary>Down and up again, once the pictures are there.</summary>
    private void MeasureScroll(string page)
    {
        Scroll();
        Rest(1);
        _frames.Clear();
        Scroll();
        Figure($"frames later than {Late} ms while {page} scrolls", 100.0 * _frames.Count(static ms => ms > Late) / _frames.Count, "%", 1);
    }

    private void Scroll()
    {
        for (int i = 0; i < 2 * Notches; i++) _hands.Wheel(Middle, i < Notches ? -1 : 1);
    }

    /// <summary>Nothing is drawn any more, and pictures that were scrolled past have had their half minute: the frame in which they go isn't one of a rest.</summary>
    private void ComeToRest()
    {
        int drawnBefore;
        double latest = Clock.Real + LongestMotion;
        do
        {
            drawnBefore = _host.Drawn;
            Rest(Quiet);
        }
        while ((_host.Drawn > drawnBefore || !_host.IsTidy) && Clock.Real < latest);
    }

    private void MeasureRest(string page)
    {
        ComeToRest();
        using var process = Process.GetCurrentProcess();
        var (processor, drawn, began) = (process.TotalProcessorTime, _host.Drawn, Stopwatch.GetTimestamp());
        Rest(Quiet);
        process.Refresh();
        Figure($"frames drawn while {page} rests", _host.Drawn - drawn, "", 0);
        Figure($"processor while {page} rests", (process.TotalProcessorTime - processor) / Stopwatch.GetElapsedTime(began) * 100, "%", 2);
    }
}
