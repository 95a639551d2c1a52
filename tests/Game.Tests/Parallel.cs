using System.Net;
using System.Net.Http;
using System.Runtime.CompilerServices;

// The game keeps its state in static fields, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace QuietPieces.Game.Tests;

internal static class Strict
{
    [ModuleInitializer]
    internal static void Begin()
    {
        // The tests' servers are on this computer, where no proxy leads.
        HttpClient.DefaultProxy = new WebProxy();
        // A list that breaks its promise fails the test that shows it.
        LayoutManager.ChecksLengths = true;
        // Linux moves and deletes files that are open. Windows doesn't, and a player there would lose what the game holds on to.
        if (OperatingSystem.IsLinux()) PatientFiles.Refuse = RefuseWhereOpen;
    }

    private static void RefuseWhereOpen(string path)
    {
        path = Path.GetFullPath(path);
        foreach (string handle in Directory.GetFiles("/proc/self/fd"))
        {
            if (new FileInfo(handle).LinkTarget is not { } open || (open != path && !open.StartsWith(path + "/", StringComparison.Ordinal))) continue;
            string fault = $"{open} is open, so Windows changes nothing there";
            // Whoever reads a picture is done in an instant. A database stays open until somebody closes it.
            throw open.EndsWith(".db", StringComparison.Ordinal) ? new InvalidOperationException(fault) : new IOException(fault);
        }
    }
}
