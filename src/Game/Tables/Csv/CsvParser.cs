using System.Globalization;
using System.Reflection;
using System.Text.Json.Serialization;

namespace QuietPieces.Game.Tables;

public interface IPrimaryKey
{
    /// <summary>A text or a number; the two never meet.</summary>
    object GetKey();
}

/// <summary>A line that is no row: where it stands, and why.</summary>
public readonly record struct CsvFault(int Line, string Text);

/// <summary>
/// Reads tables: names on the first line, data from the fourth. No quoting: every comma parts two cells, and a line with another number of cells is skipped.
/// </summary>
public static class QelCSVUtil
{
    public const int DataStart = 3;

    /// <summary>Columns by their declared names, of one row type.</summary>
    public static IReadOnlyDictionary<string, PropertyInfo> Columns(Type rowType) => Maps.Of(rowType).ByColumn;

    public static List<T> ModelListWithPath<T>(string path, int start = DataStart) where T : new() =>
        [.. ModelListWithPath(path, start, typeof(T), Path.GetFileName(path)).Cast<T>()];

    public static List<object> ModelListWithPath(string path, int start, Type rowType, string fileName)
    {
        var faults = new List<CsvFault>();
        var rows = Parse(File.ReadAllLines(path), start, rowType, faults);
        foreach (var fault in faults) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_XMaster, $"Error --- {fileName} line {fault.Line + 1}: {fault.Text}", FatalLevel.Normal);
        return rows;
    }

    public static List<object> Parse(string[] lines, int start, Type rowType, List<CsvFault> faults)
    {
        var rows = new List<object>();
        if (lines.Length <= start) return rows;
        var map = Maps.Of(rowType);
        string[] names = lines[0].TrimStart('\uFEFF').Split(',');
        var setters = names.Select(map.Setter).ToArray();
        var bounds = new Range[names.Length + 1];
        for (int i = start; i < lines.Length; i++)
        {
            var line = lines[i].AsSpan();
            if (line.Length == 0 && names.Length > 1) continue;
            int cells = line.Split(bounds, ',');
            if (cells != names.Length)
            {
                faults.Add(new CsvFault(i, $"{lines[i].Count(',') + 1} cells, the header has {names.Length}"));
                continue;
            }

            object row = map.Create();
            for (int c = 0; c < cells; c++) setters[c]?.Invoke(row, line[bounds[c]]);
            rows.Add(row);
        }

        return rows;
    }

    private static int Count(this string text, char c) => text.AsSpan().Count(c);

    /// <summary>Every digit counts, a minus anywhere makes it negative, all else is skipped.</summary>
    internal static int CustomIntParse(ReadOnlySpan<char> cell)
    {
        int value = 0;
        bool negative = false;
        foreach (char c in cell)
        {
            if (char.IsAsciiDigit(c)) value = unchecked(value * 10 + c - '0');
            else negative |= c == '-';
        }

        return negative ? -value : value;
    }

    internal static bool CustomBoolParse(ReadOnlySpan<char> cell) => cell.Length > 0 && cell[0] is 'T' or 't' or 'Y' or 'y' or '1';

    private delegate void Setter(object row, ReadOnlySpan<char> cell);

    private sealed class Maps
    {
        private static readonly Dictionary<Type, Maps> Known = [];
        private readonly Dictionary<string, Setter> _setters = [];
        private readonly ConstructorInvoker _create;

        private Maps(Type rowType)
        {
            _create = ConstructorInvoker.Create(rowType.GetConstructor(Type.EmptyTypes)!);
            foreach (var property in rowType.GetProperties(BindingFlags.Instance | BindingFlags.Public))
            {
                if (property.SetMethod is null || property.IsDefined(typeof(JsonIgnoreAttribute))) continue;
                string column = property.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? property.Name;
                ByColumn[column] = property;
                _setters[column] = (Setter)typeof(Maps).GetMethod(nameof(Make), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(rowType).Invoke(null, [property])!;
            }
        }

        public Dictionary<string, PropertyInfo> ByColumn { get; } = [];

        public static Maps Of(Type rowType)
        {
            lock (Known) return Known.TryGetValue(rowType, out var map) ? map : Known[rowType] = new Maps(rowType);
        }

        public object Create() => _create.Invoke()!;

        public Setter? Setter(string column) => _setters.GetValueOrDefault(column);

        private static Setter Make<TRow>(PropertyInfo property) where TRow : class
        {
            if (property.PropertyType == typeof(string))
            {
                var set = property.SetMethod!.CreateDelegate<Action<TRow, string>>();
                return (row, cell) => set((TRow)row, cell.ToString());
            }

            if (property.PropertyType == typeof(int))
            {
                var set = property.SetMethod!.CreateDelegate<Action<TRow, int>>();
                return (row, cell) => set((TRow)row, CustomIntParse(cell));
            }

            if (property.PropertyType == typeof(bool))
            {
                var set = property.SetMethod!.CreateDelegate<Action<TRow, bool>>();
                return (row, cell) => set((TRow)row, CustomBoolParse(cell));
            }

            if (property.PropertyType == typeof(float))
            {
                var set = property.SetMethod!.CreateDelegate<Action<TRow, float>>();
                return (row, cell) => set((TRow)row, float.TryParse(cell, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : 0);
            }

            throw new NotSupportedException($"data type not supported：{property.PropertyType.FullName}");
        }
    }
}
