namespace QuietPieces.Game.Core;

public sealed class StackPool<T> : ObjectPool<Stack<T>>
{
    private static readonly StackPool<T> Pool = new(3);

    public StackPool(int size) => MaxSize = size;

    public static Stack<T> Get()
    {
        lock (Pool) return Pool.Rent();
    }

    public static void Release(Stack<T> stack)
    {
        lock (Pool) Pool.Back(stack);
    }

    protected override Stack<T> Factory() => [];

    protected override void OnBackItem(Stack<T> item) => item.Clear();
}

public sealed class QueuePool<T> : ObjectPool<Queue<T>>
{
    private static readonly QueuePool<T> Pool = new(3);

    public QueuePool(int size) => MaxSize = size;

    public static Queue<T> Get()
    {
        lock (Pool) return Pool.Rent();
    }

    public static void Release(Queue<T> queue)
    {
        lock (Pool) Pool.Back(queue);
    }

    protected override Queue<T> Factory() => [];

    protected override void OnBackItem(Queue<T> item) => item.Clear();
}
