using System.Collections;
using System.Reflection;

namespace QuietPieces.Game.Tables;

/// <summary>Fills rows column by column, through setters that know their type.</summary>
internal sealed class RowMembers<T>() : RowMembers(typeof(T)) where T : class, new()
{
    private readonly Dictionary<string, Filler?> _fillers = [];

    private delegate void Filler(List<T> rows, Cells cells, int column);

    public override object Create() => new T();

    public override IList Parse(CsvLines lines, int start, List<CsvFault> faults)
    {
        if (lines.Lines.Count <= start) return new List<T>();
        string[] names = lines[0].ToString().Split(',');
        var cells = Cells.Of(lines, start, names.Length, faults);
        var rows = new List<T>(cells.Rows);
        for (int i = 0; i < cells.Rows; i++) rows.Add(new T());
        for (int column = 0; column < names.Length; column++) FillerOf(names[column])?.Invoke(rows, cells, column);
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
                for (int i = 0; i < rows.Count; i++) set(rows[i], cells[i, column].ToString());
            };
        }

        if (property.PropertyType == typeof(int))
        {
            var set = property.SetMethod!.CreateDelegate<Action<T, int>>();
            return (rows, cells, column) =>
            {
                for (int i = 0; i < rows.Count; i++) set(rows[i], CsvParserExecutor.CustomIntParse(cells[i, column]));
            };
        }

        if (property.PropertyType == typeof(bool))
        {
            var set = property.SetMethod!.CreateDelegate<Action<T, bool>>();
            return (rows, cells, column) =>
            {
                for (int i = 0; i < rows.Count; i++) set(rows[i], CsvParserExecutor.CustomBoolParse(cells[i, column]));
            };
        }

        return (rows, cells, column) =>
        {
            for (int i = 0; i < rows.Count; i++) property.SetValue(rows[i], CsvParserExecutor.ParseValueFromStr(cells[i, column].ToString(), property.PropertyType));
        };
    }

    private static Filler Make(FieldInfo field) => (rows, cells, column) =>
    {
        for (int i = 0; i < rows.Count; i++) field.SetValue(rows[i], CsvParserExecutor.ParseValueFromStr(cells[i, column].ToString(), field.FieldType));
    };
}
