namespace QuietPieces.Game.Tests;

/// <summary>Where the "Picture" window goes when a piece lies below it.</summary>
public class LidPlaceTests
{
    private static readonly Rect Wide = new(0, 0, 1900, 1000), Strip = new(0, 0, 1000, 444), Narrow = new(0, 0, 600, 500);
    private static readonly Rect Middle = new(450, 170, 100, 100);

    private static readonly Dictionary<string, Case> Cases = new()
    {
        ["It stays where less than three quarters of a piece are hidden"] = new(Wide, new(300, 300, 400, 400), new(300, 300, 400, 400)) { Loose = [new(630, 400, 100, 100)] },
        ["It takes the shortest way, and leaves room for its cross"] = new(Wide, new(300, 300, 400, 400), new(138, 300, 400, 400)) { Loose = [new(560, 450, 100, 100)] },
        ["It goes further rather than over the part that is played"] =
            new(Wide, new(300, 300, 400, 400), new(682, 300, 400, 400)) { Loose = [new(560, 450, 100, 100)], Part = new(0, 0, 500, 1000) },
        ["Where it finds no place it gets smaller"] = new(Narrow, new(100, 50, 400, 400), new(22, 132, 236, 236)) { Loose = [new(250, 200, 100, 100)], Smallest = 0.5f },
        ["Where it may not, it stays"] = new(Narrow, new(100, 50, 400, 400), new(100, 50, 400, 400)) { Loose = [new(250, 200, 100, 100)] },
        ["What was just put down comes first"] =
            new(Strip, new(300, 22, 400, 400), new(28, 22, 400, 400)) { Loose = [new(150, 170, 100, 100), new(700, 170, 100, 100), new(850, 170, 100, 100)], First = [Middle] },
        ["Another piece there wouldn't be worth hiding one"] =
            new(Strip, new(300, 22, 400, 400), new(300, 22, 400, 400)) { Loose = [new(150, 170, 100, 100), new(750, 170, 100, 100), Middle] },
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItGoesWhereItHidesLeast(string name)
    {
        var (table, own, expected) = Cases[name];
        var found = JigsawPreviewPopControl.FindPlace(own, Cases[name].Smallest, Cases[name].Loose, Cases[name].First, Cases[name].Part, table.Width, WayInside);
        Assert.True(Vector2.Distance(expected.Min, found.Min) < 1 && Vector2.Distance(expected.Max, found.Max) < 1, $"{found} instead of {expected}");

        Vector2 WayInside(Rect card, Vector2 way) => Vector2.Clamp(way, table.Min - card.Min, table.Max - card.Max);
    }

    private sealed record Case(Rect Table, Rect Own, Rect Expected)
    {
        public Rect[] Loose { get; init; } = [];

        public Rect[] First { get; init; } = [];

        public Rect Part { get; init; }

        public float Smallest { get; init; } = 1;
    }
}
