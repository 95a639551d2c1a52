using System.Collections;
using System.Reflection;
using System.Runtime.InteropServices;

namespace QuietPieces.Base.Tables;

/// <summary>Fills rows through setters that know their type.</summary>
internal sealed class RowMembers<T>() : RowMembers(typeof(T)) where T : class, new()
{
    private readonly Dictionary<string, Filler?> _fillers = [];

    /// <summary>Fills one column of a block.</summary>
    private delegate void Filler(ReadOnlySpan<T> rows, Cells cells, int column);

    public override object Create() => new T();

    public override IList Parse(CsvText text, int start, bool needsKey, List<CsvFault> faults)
    {
        string[] names = text.Read(out int from, out int to) ? text.At(from, to).ToString().Split(',') : [];
        if (needsKey && KeyColumn is not null && !names.Contains(KeyColumn)) throw new IOException($"There is no column \"{KeyColumn}\"");
        while (text.Line < start - 1 && text.Read(out _, out _)) { }
        var fillers = Array.ConvertAll(names, FillerOf);
        var cells = new Cells(text, names.Length);
        var rows = new List<T>(Math.Max(0, text.MostLines - start));
        while (cells.Next(faults))
        {
            int first = rows.Count;
            for (int i = 0; i < cells.Rows; i++) rows.Add(new T());
            var block = CollectionsMarshal.AsSpan(rows)[first..];
            for (int column = 0; column < fillers.Length; column++) fillers[column]?.Invoke(block, cells, column);
        }

        return rows;
    }

    private Filler? FillerOf(string column)
    {
        lock (_fillers)
        {
            if (_fillers.TryGetValue(column, out var known)) return known;
            return _fillers[column] = Properties.TryGetValue(column, out var property) ? Make(property) : Fields.TryGetValue(column, out var field) ? Make(field) : null;
        }
    }

    private static Filler Make(PropertyInfo property)
    {
        if (property.PropertyType == typeof(string))
        {
            var set = property.SetMethod!.CreateDelegate<Action<T, string>>();
            return (rows, cells, column) =>
            {
                // Many cells say what the one above says.
                string last = "";
                for (int i = 0; i < rows.Length; i++)
                {
                    var cell = cells[i, column];
                    if (!cell.SequenceEqual(last)) last = cell.ToString();
                    set(rows[i], last);
                }
            };
        }

        if (property.PropertyType == typeof(int))
        {
            var set = property.SetMethod!.CreateDelegate<Action<T, int>>();
            return (rows, cells, column) =>
            {
                for (int i = 0; i < rows.Length; i++) set(rows[i], CsvParserExecutor.CustomIntParse(cells[i, column]));
            };
        }

        if (property.PropertyType == typeof(bool))
        {
            var set = property.SetMethod!.CreateDelegate<Action<T, bool>>();
            return (rows, cells, column) =>
            {
                for (int i = 0; i < rows.Length; i++) set(rows[i], CsvParserExecutor.CustomBoolParse(cells[i, column]));
            };
        }

        return (rows, cells, column) =>
        {
            for (int i = 0; i < rows.Length; i++) property.SetValue(rows[i], CsvParserExecutor.ParseValueFromStr(cells[i, column].ToString(), property.PropertyType));
        };
    }

    private static Filler Make(FieldInfo field) => (rows, cells, column) =>
    {
        for (int i = 0; i < rows.Length; i++) field.SetValue(rows[i], CsvParserExecutor.ParseValueFromStr(cells[i, column].ToString(), field.FieldType));
    };
}
