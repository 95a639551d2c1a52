using System.Text;

namespace QuietPieces.Game.Gallery;

/// <summary>
/// Writes the history as the format MS-NRBF: a header, the library, then object after object. An object names those that it holds
/// by their numbers, and they follow behind it. The first of each class also tells its members; later ones point at the first.
/// </summary>
internal sealed class PrayerHistoryWriter : IDisposable
{
    private const string Library = "Jigsaw.Runtime, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    private const string Numbers = "System.Int32, mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
    private const int LibraryId = 2;
    private const byte Int32 = 8;
    private readonly MemoryStream _file = new();
    private readonly BinaryWriter _to;
    private readonly Queue<Action> _following = [];
    private readonly Dictionary<string, int> _firstOf = [];
    private int _lastId = LibraryId;

    private PrayerHistoryWriter() => _to = new(_file, Encoding.UTF8);

    private enum Record : byte
    {
        Header = 0,
        ClassWithId = 1,
        SystemClass = 4,
        Class = 5,
        Array = 7,
        Reference = 9,
        Null = 10,
        End = 11,
        Library = 12,
        FewNulls = 13,
        ManyNulls = 14,
        Numbers = 15,
    }

    private enum Kind : byte
    {
        Number = 0,
        SystemClass = 3,
        Class = 4,
        Numbers = 7,
    }

    public static byte[] Write(PrayerHistory history)
    {
        using var writer = new PrayerHistoryWriter();
        writer.Start();
        writer.Class(1, "PrayerHistory", [new("years", Kind.SystemClass, ListOf("Year"))], () =>
            writer.List("Year", history.Years, writer.Year));
        while (writer._following.TryDequeue(out var next)) next();
        writer._to.Write((byte)Record.End);
        return writer._file.ToArray();
    }

    public void Dispose() => _to.Dispose();

    private static string ListOf(string type) => $"System.Collections.Generic.List`1[[{(type == Numbers ? type : $"{type}, {Library}")}]]";

    /// <summary>As large as a list that grew by one each time.</summary>
    private static int RoomFor(int count) => count == 0 ? 0 : Math.Max(4, (int)BitOperations.RoundUpToPowerOf2((uint)count));

    private void Start()
    {
        _to.Write((byte)Record.Header);
        foreach (int value in new[] { 1, -1, 1, 0 }) _to.Write(value);
        _to.Write((byte)Record.Library);
        _to.Write(LibraryId);
        _to.Write(Library);
    }

    private void Year(int id, PrayerHistory.Year year) =>
        Class(id, "Year", [new("year", Kind.Number), new("months", Kind.SystemClass, ListOf("Month"))], () =>
        {
            _to.Write(year.Number);
            List("Month", year.Months, Month);
        });

    private void Month(int id, PrayerHistory.Month month) =>
        Class(id, "Month", [new("month", Kind.Number), new("pieces", Kind.Number), new("days", Kind.SystemClass, ListOf(Numbers))], () =>
        {
            _to.Write(month.Number);
            _to.Write(month.Pieces);
            Reference(list => ListHead(list, Numbers, new("_items", Kind.Numbers), month.Days.Count, items =>
            {
                int room = RoomFor(month.Days.Count);
                _to.Write((byte)Record.Numbers);
                _to.Write(items);
                _to.Write(room);
                _to.Write(Int32);
                foreach (int day in month.Days) _to.Write(day);
                for (int i = month.Days.Count; i < room; i++) _to.Write(0);
            }));
        });

    private void List<T>(string type, List<T> all, Action<int, T> write) =>
        Reference(list => ListHead(list, type, new("_items", Kind.Class, type + "[]"), all.Count, items =>
        {
            int room = RoomFor(all.Count), empty = room - all.Count;
            _to.Write((byte)Record.Array);
            _to.Write(items);
            // One row of this length.
            _to.Write((byte)0);
            _to.Write(1);
            _to.Write(room);
            _to.Write((byte)Kind.Class);
            _to.Write(type);
            _to.Write(LibraryId);
            foreach (var one in all) Reference(id => write(id, one));
            if (empty == 0) return;
            _to.Write((byte)(empty == 1 ? Record.Null : empty < 256 ? Record.FewNulls : Record.ManyNulls));
            if (empty is > 1 and < 256) _to.Write((byte)empty);
            else if (empty > 1) _to.Write(empty);
        }));

    private void ListHead(int id, string type, Member items, int count, Action<int> writeItems) =>
        Class(id, ListOf(type), [items, new("_size", Kind.Number), new("_version", Kind.Number)], () =>
        {
            Reference(writeItems);
            _to.Write(count);
            _to.Write(count);
        }, isSystem: true);

    private void Reference(Action<int> write)
    {
        int id = ++_lastId;
        _to.Write((byte)Record.Reference);
        _to.Write(id);
        _following.Enqueue(() => write(id));
    }

    private void Class(int id, string name, Member[] members, Action writeValues, bool isSystem = false)
    {
        if (_firstOf.TryGetValue(name, out int first))
        {
            _to.Write((byte)Record.ClassWithId);
            _to.Write(id);
            _to.Write(first);
            writeValues();
            return;
        }

        _firstOf[name] = id;
        _to.Write((byte)(isSystem ? Record.SystemClass : Record.Class));
        _to.Write(id);
        _to.Write(name);
        _to.Write(members.Length);
        foreach (var member in members) _to.Write(member.Name);
        foreach (var member in members) _to.Write((byte)member.Kind);
        foreach (var member in members)
        {
            if (member.Type is { } type) _to.Write(type);
            else _to.Write(Int32);
            if (member.Kind == Kind.Class) _to.Write(LibraryId);
        }

        if (!isSystem) _to.Write(LibraryId);
        writeValues();
    }

    private readonly record struct Member(string Name, Kind Kind, string? Type = null);
}
