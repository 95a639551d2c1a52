using Xunit.Abstractions;

[assembly: TestCollectionOrderer("QuietPieces.Game.Tests.ResetFirst", "Game.Tests")]

namespace QuietPieces.Game.Tests;

/// <summary>What a game leaves behind can only be seen where none was played before. <see cref="Dealt"/> has an order of its own.</summary>
internal sealed class ResetFirst : ITestCollectionOrderer
{
    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        testCollections.OrderByDescending(static one => one.DisplayName.Contains(typeof(ResetTests).FullName!, StringComparison.Ordinal));
}
