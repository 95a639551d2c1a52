namespace QuietPieces.Game.Puzzle;

// The other tray order, for those who like to find neighbours side by side. Off unless the settings ask for it.
public static partial class JigsawUtility
{
    /// <summary>Part after part, each as a chain. Settings that make no sense give a random order.</summary>
    private static int[] GenChainPenOrder(JigsawDifficulty difficulty, int[] corners, int rows)
    {
        try
        {
            int[] order = new int[rows * rows];
            int place = 0;
            foreach (int id in ((JigsawDifficultyInfo)difficulty).GetAllFragment().SelectMany(part => Sort1(part, corners, rows))) order[id] = place++;
            return order;
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, "Jigsaw sort error, use random!", e, null, FatalLevel.Normal);
            return GenRandomPenOrder(difficulty);
        }
    }

    /// <summary>One part of a tray that offers chains of neighbours, with other pieces strewn in between.</summary>
    public static List<int> Sort1(JigsawDifficultyFragment part, int[] corners, int rows)
    {
        int weight = QelXMaster.GameConfigIntValue("jigsaw_piece_connect_weights", 0);
        int[] interval = QelXMaster.GameConfigIntArrayValue("jigsaw_piece_insert_interval", [1, 3])!;
        int[] number = QelXMaster.GameConfigIntArrayValue("jigsaw_piece_insert_number", [1, 3])!;
        var (intervalMin, intervalMax, numberMin, numberMax) = (interval[0], interval[1], number[0], number[1]);

        List<int> pool = [.. part.GetMetaIDs()];
        int count = pool.Count;
        int[] ownCorners = Array.FindAll(corners, part.Contains);
        var chain = new List<int>(count) { ownCorners.Length > 0 ? Pick(ownCorners) : pool[0] };
        pool.Remove(chain[0]);

        int target = (int)(weight / 100f * count);
        var near = new List<int>();
        for (int cursor = 0; cursor >= 0 && chain.Count < target;)
        {
            near.Clear();
            GetNearID(chain[cursor], rows, [], pool, near);
            if (near.Count == 0)
            {
                cursor--;
                continue;
            }

            int next = Pick(near);
            pool.Remove(next);
            chain.Add(next);
            cursor = chain.Count - 1;
        }

        int[] rest = [.. pool];
        RandomUtils.Shuffle(rest);
        int used = 0, mark = 0;
        for (int round = 0; round < count; round++)
        {
            mark += Math.Max(0, Dice.Random.Next(intervalMin, intervalMax + 1));
            if (mark >= chain.Count) break;
            int more = Math.Clamp(Dice.Random.Next(numberMin, numberMax + 1), 0, rest.Length - used);
            chain.InsertRange(mark, rest.AsSpan(used, more).ToArray());
            used += more;
            mark += more;
        }

        chain.AddRange(rest.AsSpan(used));
        return chain;
    }

    private static int Pick(IReadOnlyList<int> ids) => ids[Dice.Random.Next(ids.Count)];
}
