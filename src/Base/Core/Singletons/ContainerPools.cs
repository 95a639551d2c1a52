namespace QuietPieces.Base.Core;

/// <summary>Scratch containers for code that runs every frame. They come back empty. Any thread.</summary>
public abstract class ContainerPool<TPool, TContainer> : ObjectPool<TContainer>
    where TPool : ContainerPool<TPool, TContainer>, new()
    where TContainer : new()
{
    private static readonly TPool Pool = new();

    protected ContainerPool(int size) => MaxSize = size;

    public static TContainer Get()
    {
        lock (Pool) return Pool.Rent();
    }

    public static void Release(TContainer container)
    {
        lock (Pool) Pool.Back(container);
    }

    protected override TContainer Factory() => new();
}

public sealed class ListPool<T>(int size) : ContainerPool<ListPool<T>, List<T>>(size)
{
    public ListPool() : this(256) { }

    protected override void OnBackItem(List<T> item) => item.Clear();
}

public sealed class HashSetPool<T>(int size) : ContainerPool<HashSetPool<T>, HashSet<T>>(size)
{
    public HashSetPool() : this(3) { }

    protected override void OnBackItem(HashSet<T> item) => item.Clear();
}

public sealed class StackPool<T>(int size) : ContainerPool<StackPool<T>, Stack<T>>(size)
{
    public StackPool() : this(3) { }

    protected override void OnBackItem(Stack<T> item) => item.Clear();
}

public sealed class QueuePool<T>(int size) : ContainerPool<QueuePool<T>, Queue<T>>(size)
{
    public QueuePool() : this(3) { }

    protected override void OnBackItem(Queue<T> item) => item.Clear();
}
