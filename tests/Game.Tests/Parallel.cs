using System.Runtime.CompilerServices;

// The game keeps its state in static fields, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace QuietPieces.Game.Tests;

internal static class Strict
{
    /// <summary>A list that breaks its promise fails the test that shows it.</summary>
    [ModuleInitializer]
    internal static void Begin() => LayoutManager.ChecksLengths = true;
}
