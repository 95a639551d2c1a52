namespace QuietPieces.Game.Puzzle;

/// <summary>A piece that a search has reached, and how many steps it took.</summary>
public readonly record struct BreadthData(int Id, int Depth);

// Searches over neighbouring pieces. They share their queue: one search at a time.
public static partial class JigsawUtility
{
    private static readonly Queue<BreadthData> WorkQueue = [];
    private static readonly HashSet<int> WorkSet = [];

    /// <summary>Appends the grid neighbours that are included and not excluded.</summary>
    public static void GetNearID(int id, int rows, ICollection<int> excluded, ICollection<int> included, List<int> output)
    {
        var (x, y) = ID2Index2D(id, rows);
        foreach (var direction in DefaultIndex2Directs)
        {
            var cell = new Cell(x + direction.X, y + direction.Y);
            int near = Index2D2ID(cell, rows);
            if (IndexLegal(cell, rows) && !excluded.Contains(near) && included.Contains(near)) output.Add(near);
        }
    }

    /// <summary>Visits every reachable id once, nearest first, until the test says stop.</summary>
    public static void BreadthFirstSearch(Func<BreadthData, bool> stop, int first, Func<int, IEnumerable<int>> next)
    {
        WorkQueue.Clear();
        WorkSet.Clear();
        WorkSet.Add(first);
        WorkQueue.Enqueue(new(first, 0));
        while (WorkQueue.TryDequeue(out var here) && !stop(here))
        {
            foreach (int id in next(here.Id))
            {
                if (WorkSet.Add(id)) WorkQueue.Enqueue(new(id, here.Depth + 1));
            }
        }
    }

    /// <summary>The ids at exactly this many steps.</summary>
    public static int[] GetNearWithDistance(int id, int distance, Func<int, IEnumerable<int>> next)
    {
        var found = new List<int>();
        BreadthFirstSearch(here =>
        {
            if (here.Depth == distance) found.Add(here.Id);
            return here.Depth > distance;
        }, id, next);
        return [.. found];
    }
}
