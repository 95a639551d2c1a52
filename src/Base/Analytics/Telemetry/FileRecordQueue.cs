using System.Text;
using Microsoft.Win32.SafeHandles;

namespace QuietPieces.Base.Analytics;

/// <summary>
/// Texts that wait, oldest first, in a file that is a ring of slots behind a short header. They survive the end of the game, whatever ends it.
/// In a full ring the newest takes the place of the oldest. Any thread.
/// </summary>
public sealed class FileRecordQueue : IDisposable
{
    private readonly Lock _gate = new();
    private readonly byte[] _stringBuf;
    private SafeFileHandle? _file;
    private RecHeader _header;

    /// <summary>Throws where the file can't be opened; no other process may have it open.</summary>
    public FileRecordQueue(string fileName, int recordSize, int maxRecords)
    {
        _header = new RecHeader { Sign = 1, RecSize = checked((short)recordSize), RecMax = checked((short)maxRecords) };
        _stringBuf = new byte[recordSize];
        _file = File.OpenHandle(fileName, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        InitFile();
    }

    public int RecordCount
    {
        get
        {
            lock (_gate) return _header.RecCount;
        }
    }

    /// <summary>Throws for a text that is larger than the whole ring; nothing is written then.</summary>
    public void WriteRecord(string record)
    {
        CheckOpen("WriteRecord");
        if (SlotsOf(record) > _header.RecMax) throw new InvalidDataException("FileRecordQueue::WriteRecord: record too long");
        lock (_gate) Add(record);
    }

    /// <summary>The oldest, at most so many; null when there is none.</summary>
    public List<string>? FetchRecord(int count, bool remove)
    {
        CheckOpen("FetchRecord");
        if (count < 1) return null;
        lock (_gate)
        {
            if (_header.RecCount < 1) return null;
            var records = new List<string>(Math.Min(count, _header.RecCount));
            int at = _header.RecFirst;
            while (records.Count < count && records.Count < _header.RecCount) records.Add(Read(ref at));
            if (remove) Drop(records.Count, at);
            return records;
        }
    }

    public void RemoveRecord(int count)
    {
        CheckOpen("RemoveRecord");
        lock (_gate)
        {
            for (int i = 0; i < count; i++) RemoveOne();
            if (_header.RecCount == 0) (_header.RecFirst, _header.RecLast) = (0, 0);
            SyncHeader();
        }
    }

    public void ClearAll()
    {
        CheckOpen("ClearAll");
        lock (_gate) Empty();
    }

    public void Dispose()
    {
        lock (_gate)
        {
            _file?.Dispose();
            _file = null;
        }
    }

    /// <summary>Another layout, or one that can't be, begins anew.</summary>
    private void InitFile()
    {
        Span<byte> bytes = stackalloc byte[RecHeader.Length];
        if (RandomAccess.Read(_file!, bytes, 0) < bytes.Length)
        {
            SyncHeader();
            return;
        }

        var stored = RecHeader.FromBytes(bytes);
        if (stored.RecSize == _header.RecSize && stored.RecMax == _header.RecMax && stored.IsSound) _header = stored;
        else Empty();
    }

    private void CheckOpen(string operation)
    {
        if (_file is null) throw new InvalidOperationException($"FileRecordQueue::{operation}: file not open");
    }

    /// <summary>With the zero behind the text.</summary>
    private int SlotsOf(string record) => (Encoding.UTF8.GetByteCount(record) + _header.RecSize) / _header.RecSize;

    /// <summary>The header comes last: until then the file holds what it held before.</summary>
    private void Add(string record)
    {
        int size = _header.RecSize, slots = SlotsOf(record);
        RemoveOldRecords(slots);
        byte[] bytes = slots == 1 ? _stringBuf : new byte[slots * size];
        if (slots == 1) Array.Clear(bytes);
        Encoding.UTF8.GetBytes(record, bytes);
        short last = _header.RecLast;
        for (int i = 0; i < slots; i++)
        {
            RandomAccess.Write(_file!, bytes.AsSpan(i * size, size), PlaceOf(last));
            last = Next(last);
        }

        _header.RecLast = last;
        _header.RecCount++;
        SyncHeader();
    }

    private void RemoveOldRecords(int slots)
    {
        for (short at = _header.RecLast; slots > 0; slots--, at = Next(at))
        {
            if (at == _header.RecFirst && _header.RecCount > 0 && !RemoveOne()) return;
        }
    }

    /// <summary>False for a damaged ring, which is empty then.</summary>
    private bool RemoveOne()
    {
        if (_header.RecCount < 1) return true;
        short at = _header.RecFirst;
        while (!EndsIn(at))
        {
            at = Next(at);
            if (at != _header.RecLast) continue;
            Empty();
            InvalidCatchReporter.Instance.SaveRecord("FileRecordQueue::RemoveOne: loop record", null);
            return false;
        }

        _header.RecFirst = Next(at);
        _header.RecCount--;
        return true;
    }

    private string Read(ref int at)
    {
        int size = _header.RecSize, length = 0;
        byte[] bytes = _stringBuf;
        while (true)
        {
            if (length + size > bytes.Length) Array.Resize(ref bytes, bytes.Length * 2);
            var slot = bytes.AsSpan(length, size);
            slot.Clear();
            RandomAccess.Read(_file!, slot, PlaceOf(at));
            at = Next((short)at);
            length += size;
            if (slot[^1] == 0) break;
            if (at != _header.RecLast) continue;
            // No slot ends this text, so none behind it can be found either.
            Empty();
            throw new InvalidDataException("FileRecordQueue::FetchRecord: loop record");
        }

        return Encoding.UTF8.GetString(bytes, 0, Array.IndexOf(bytes, (byte)0, 0, length));
    }

    private void Drop(int count, int first)
    {
        _header.RecCount -= (short)count;
        _header.RecFirst = (short)first;
        if (_header.RecCount == 0) (_header.RecFirst, _header.RecLast) = (0, 0);
        SyncHeader();
    }

    private void Empty()
    {
        (_header.RecCount, _header.RecFirst, _header.RecLast) = (0, 0, 0);
        SyncHeader();
        RandomAccess.SetLength(_file!, RecHeader.Length);
    }

    /// <summary>A text holds no zero, so a slot that doesn't end with one goes on in the next.</summary>
    private bool EndsIn(short slot)
    {
        Span<byte> last = [0];
        RandomAccess.Read(_file!, last, PlaceOf(slot) + _header.RecSize - 1);
        return last[0] == 0;
    }

    private short Next(short slot) => (short)(slot + 1 == _header.RecMax ? 0 : slot + 1);

    private long PlaceOf(int slot) => RecHeader.Length + (long)slot * _header.RecSize;

    private void SyncHeader()
    {
        Span<byte> bytes = stackalloc byte[RecHeader.Length];
        _header.GetBytes(bytes);
        RandomAccess.Write(_file!, bytes, 0);
    }
}
