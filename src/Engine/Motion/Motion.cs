namespace QuietPieces.Engine;

/// <summary>The step of the frame in which tweens, clips, animators and particles move.</summary>
internal static class Motion
{
    private static readonly List<IMoving> Moving = [];

    static Motion() => Statics.OnReset(Moving.Clear);

    public static void Advance()
    {
        TweenRunner.Advance();
        int count = Moving.Count;
        if (count == 0) return;
        for (int i = 0; i < count && i < Moving.Count; i++)
        {
            try
            {
                Moving[i].Move();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }

        Moving.RemoveAll(static m => !m.IsMoving);
    }

    /// <summary>Moves from now on, until it says that it rests.</summary>
    public static void Add(IMoving moving)
    {
        if (!Moving.Contains(moving)) Moving.Add(moving);
    }
}

internal interface IMoving
{
    bool IsMoving { get; }

    void Move();
}
