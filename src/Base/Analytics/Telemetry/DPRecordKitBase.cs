namespace QuietPieces.Base.Analytics;

public static class DPConfigs
{
    /// <summary>Bytes of a slot.</summary>
    public const int kKiloBytes = 1024;

    public const int kBatchCount = 20;

    /// <summary>Slots of a kit's file.</summary>
    public const int kMaxPmRecordCount = 30000;
}

/// <summary>Keeps records in a file until a batch is together, or hands on each at once.</summary>
public abstract class DPRecordKitBase : IDPRecordKit
{
    private FileRecordQueue? _Recorder;

    public abstract string Id { get; }

    /// <summary>Empty: this kit doesn't exist.</summary>
    public abstract string Url { get; }

    public abstract string Key { get; }

    /// <summary>Records that the last run left.</summary>
    public int RecordCount { get; private set; }

    /// <summary>Records that wait now. Any thread.</summary>
    public int Waiting => _Recorder?.RecordCount ?? 0;

    public int BatchCountGet => BatchCount;

    /// <summary>Whether the key is one that this kit can seal with.</summary>
    public virtual bool HasKey => Key.Length is 16 or 24 or 32;

    protected virtual int RecordEstimateSize => DPConfigs.kKiloBytes;

    protected virtual int MaxRecordCount => DPConfigs.kMaxPmRecordCount;

    protected virtual bool ShouldRecord => true;

    /// <summary>Below 2 nothing waits.</summary>
    protected abstract int BatchCount { get; }

    protected virtual Dictionary<string, string>? RequestHeaderDict => null;

    /// <summary>On the main thread, before anybody else knows the kit. Throws where the file can't be opened.</summary>
    public virtual void Init()
    {
        _Recorder = new FileRecordQueue(DPUtils.GetFileRecordPath(Id), RecordEstimateSize, MaxRecordCount);
        RecordCount = _Recorder.RecordCount;
    }

    public void AddRecord(Dictionary<string, object?> eDictionary, OnBatchUploadCallback callback)
    {
        if (!ShouldRecord || _Recorder is null || Url.Length == 0) return;
        try
        {
            if (BatchCount < 2) callback(Url, Key, RequestHeaderDict, BuildUploadContent(eDictionary));
            else BatchRecord(_Recorder, callback, RecordJson.WriteShort(eDictionary));
        }
        catch (Exception e)
        {
            InvalidCatchReporter.Instance.SaveRecord("temp_error DPRecordKitBase.AddRecord", e);
        }
    }

    public void UploadImmediately(OnBatchUploadCallback callback)
    {
        if (!ShouldRecord || _Recorder is null || Url.Length == 0) return;
        try
        {
            if (_Recorder.RecordCount is > 0 and var count) Send(_Recorder, count, callback);
        }
        catch (Exception e)
        {
            InvalidCatchReporter.Instance.SaveRecord("temp_error DPRecordKitBase.UploadImmediately", e);
        }
    }

    internal void Close() => _Recorder?.Dispose();

    protected virtual string BuildUploadBatch(List<string> records) => throw new NotSupportedException("Not support batch");

    protected virtual string BuildUploadContent(Dictionary<string, object?> eDictionary) => RecordJson.Write(eDictionary);

    private void BatchRecord(FileRecordQueue queue, OnBatchUploadCallback callback, string content)
    {
        int before = queue.RecordCount;
        queue.WriteRecord(new DPRecordItem(Clock.UtcNow.ToEsString(), content).Write());
        if (before + 1 >= BatchCount) Send(queue, BatchCount, callback);
    }

    /// <summary>From here on the uploader looks after them.</summary>
    private void Send(FileRecordQueue queue, int count, OnBatchUploadCallback callback)
    {
        if (queue.FetchRecord(count, remove: true) is { } records) callback(Url, Key, RequestHeaderDict, BuildUploadBatch(records));
    }
}
