using System.Reflection;
using System.Text;

namespace QuietPieces.Base.Tables;

/// <summary>An enumeration whose values are objects with a name of their own. The name is what reports carry.</summary>
public abstract class QelEnumeration : IComparable
{
    private readonly string _name;

    protected QelEnumeration(string name, int level) => (_name, Level) = (ToUnderlineNaming(name), level);

    public string Name => Parent is { } parent ? $"{parent._name}_{_name}" : _name;

    public int Level { get; }

    public QelEnumeration? Parent { get; set; }

    /// <summary>"JigsawSelDifference" is jigsaw_sel_difference.</summary>
    public static string ToUnderlineNaming(string name)
    {
        if (name.Length <= 1 || !name.AsSpan(1).ContainsAnyInRange('A', 'Z')) return name.ToLowerInvariant();
        var text = new StringBuilder(name[..1].ToLowerInvariant());
        for (int i = 1; i < name.Length; i++)
        {
            if (char.IsUpper(name[i]) && (char.IsLower(name[i - 1]) || (i + 1 < name.Length && char.IsLower(name[i + 1])))) text.Append('_');
            text.Append(char.ToLowerInvariant(name[i]));
        }

        return text.ToString();
    }

    /// <summary>The values in their order.</summary>
    public static IEnumerable<T> GetAll<T>() where T : QelEnumeration =>
        typeof(T).GetFields(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly).Select(f => f.GetValue(null)).OfType<T>();

    public override bool Equals(object? obj) => obj is QelEnumeration other && other.GetType() == GetType() && other.Name == Name;

    public override int GetHashCode() => Name.GetHashCode();

    public override string ToString() => Name;

    public int CompareTo(object? obj) => string.CompareOrdinal(Name, ((QelEnumeration)obj!).Name);
}
