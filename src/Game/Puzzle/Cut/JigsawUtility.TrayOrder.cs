namespace QuietPieces.Game.Puzzle;

public static partial class JigsawUtility
{
    /// <summary>The tray of a new puzzle, by piece: a corner comes early, and border pieces lead.</summary>
    public static int[] GenSortedPenOrder(JigsawDifficulty difficulty)
    {
        int rows = GetRowCount(difficulty);
        if (rows <= 0) return GenRandomPenOrder(difficulty);
        int count = rows * rows;
        int[] corners = [0, rows - 1, count - rows, count - 1];
        if (QelXMaster.GameConfigBoolValue("jigsaw_piece_reorder_switch")) return GenChainPenOrder(difficulty, corners, rows);
        var ring = new List<int>();
        var inner = new List<int>();
        for (int id = 0; id < count; id++) (IsBorder(difficulty, id, new Cell(0, 0), new Cell(rows, rows)) ? ring : inner).Add(id);
        int corner = corners[Dice.Random.Next(4)], cornerAt = Dice.Random.Next(3) + 1, run = 0;
        ring.Remove(corner);
        var sequence = new List<int>(count);
        while (sequence.Count < count)
        {
            if (sequence.Count == cornerAt)
            {
                if (run == 2)
                {
                    // Never three of the ring in a row here: an inner piece goes between.
                    int last = sequence[^1];
                    sequence[^1] = Take(inner, Dice.Random.Next(inner.Count));
                    sequence.Add(corner);
                    sequence.Add(last);
                }
                else
                {
                    sequence.Add(corner);
                    run++;
                }

                continue;
            }

            int draw = ring.Count >= 2 * inner.Count ? Dice.Random.Next(ring.Count) : Dice.Random.Next(ring.Count + inner.Count);
            if (draw >= ring.Count)
            {
                sequence.Add(Take(inner, draw - ring.Count));
                run = 0;
            }
            else if (run <= 1 || ring.Count >= 2 * inner.Count)
            {
                sequence.Add(Take(ring, draw));
                run++;
            }
        }

        int[] order = new int[count];
        for (int i = 0; i < count; i++) order[sequence[i]] = i;
        return order;
    }

    public static int[] GenRandomPenOrder(JigsawDifficulty difficulty)
    {
        int[] order = [.. Enumerable.Range(0, ((JigsawDifficultyInfo)difficulty).PieceCount)];
        RandomUtils.Shuffle(order);
        return order;
    }

    private static int Take(List<int> from, int at)
    {
        int id = from[at];
        from.RemoveAt(at);
        return id;
    }
}
