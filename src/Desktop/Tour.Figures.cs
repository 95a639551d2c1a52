using System.Diagnostics;
using System.Globalization;
using QuietPieces.Game.Puzzle;
using QuietPieces.Game.Workbench;

namespace QuietPieces.Desktop;

// The figures that a player feels, each beside its budget.
internal sealed partial class Tour
{
    private const int Puzzles = 20;
    private const float Quiet = 4;

    private static double Megabytes
    {
        get
        {
            using var process = Process.GetCurrentProcess();
            return process.WorkingSet64 / 1024.0 / 1024;
        }
    }

    private static void Figure(string what, double value, string unit, double budget) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what,-52} {value,7:0.##} {unit,-3} budget {budget:0.##}"));

    private void MeasureStart()
    {
        using var process = Process.GetCurrentProcess();
        Figure("start to a home that takes clicks", (DateTime.Now - process.StartTime).TotalSeconds, "s", 2);
    }

    private void MeasurePlay()
    {
        Until(static () => Hands.Seen("PictureItem").Count > 5);
        MeasureRest("the home");
        Figure("memory on the home", Megabytes, "MB", 350);
        Choose(2, JigsawDifficulty.Count900);
        long tapped = Stopwatch.GetTimestamp();
        Click("**/BtnStart");
        Until(static () => PuzzleHand.Puzzle is not null && Game.Ui.MgrUI.instance.PopCount == 0);
        Figure("tap to a board of 900 pieces", Stopwatch.GetElapsedTime(tapped).TotalSeconds, "s", 1.7);
        // A word about the picture comes and goes.
        Rest(9);
        MeasureRest("the board");
        Figure("memory with 900 pieces", Megabytes, "MB", 480);
        Leave();
        for (int i = 0; i < Puzzles; i++)
        {
            Choose(3 + i % 3, JigsawDifficulty.Count100);
            Click("**/BtnStart");
            Until(static () => PuzzleHand.Puzzle is not null && Game.Ui.MgrUI.instance.PopCount == 0);
            Leave();
        }

        Figure("memory after twenty puzzles", Megabytes, "MB", 500);
    }

    private void MeasureRest(string page)
    {
        Rest(1);
        using var process = Process.GetCurrentProcess();
        var (processor, drawn, began) = (process.TotalProcessorTime, _host.Drawn, Stopwatch.GetTimestamp());
        Rest(Quiet);
        process.Refresh();
        Figure($"frames drawn while {page} rests", _host.Drawn - drawn, "", 0);
        Figure($"processor while {page} rests", (process.TotalProcessorTime - processor) / Stopwatch.GetElapsedTime(began) * 100, "%", 2);
    }
}
