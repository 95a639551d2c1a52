using System.Diagnostics.CodeAnalysis;

namespace QuietPieces.Engine;

/// <summary>Anything that can be destroyed: scene objects, components, textures, materials, clips. A destroyed one equals null.</summary>
public abstract class EngineObject
{
    private static int _lastId;

    public virtual string Name { get; set; } = "";

    /// <summary>Unique in a run; later objects have higher numbers.</summary>
    public int Id { get; } = Interlocked.Increment(ref _lastId);

    internal bool IsDestroyed { get; private protected set; }

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        bool noA = a is null || a.IsDestroyed, noB = b is null || b.IsDestroyed;
        return noA || noB ? noA && noB : ReferenceEquals(a, b);
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public sealed override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public sealed override int GetHashCode() => Id;

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class Life
{
    /// <summary>Not null and not destroyed. For interfaces, type parameters and "?.", which don't see destruction.</summary>
    public static bool Alive([NotNullWhen(true)] this object? x) => x is EngineObject e ? !e.IsDestroyed : x is not null;
}
