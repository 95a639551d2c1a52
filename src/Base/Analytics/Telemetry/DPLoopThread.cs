using System.Collections.Concurrent;

namespace QuietPieces.Base.Analytics;

/// <summary>
/// Takes records for collectors, on a thread of its own. Both begin with the first kit, and a kit exists only where a build has given the
/// game an address: without one there is no thread and no file, and what is told here is forgotten at once.
/// </summary>
public sealed class DPLoopThread : QelLoopThread
{
    private const string InsertFault = "temp_error deadpool-LoopinsertRecordexecution error";
    private static readonly TimeSpan LongestEnd = TimeSpan.FromSeconds(1);
    private static DPLoopThread? _Instance;
    private readonly ConcurrentDictionary<string, IDPRecordKit> _KitDict = [];
    private DPRecordUploader? _Uploader;
    private int _open;

    static DPLoopThread() => Statics.OnReset(static () => Interlocked.Exchange(ref _Instance, null)?.Shut());

    private DPLoopThread() { }

    public static DPLoopThread Instance => LazyInitializer.EnsureInitialized(ref _Instance, static () => new DPLoopThread());

    /// <summary>So long an event may wait to be written. Where there are kits, a watcher looks after the frames far more often.</summary>
    protected override int LooksEvery => 250;

    public IReadOnlyDictionary<string, IDPRecordKit> KitDict => _KitDict;

    /// <summary>The newest first.</summary>
    public IReadOnlyList<UploadNote> Uploads => _Uploader?.Notes ?? [];

    /// <summary>Whether all that was told is written down.</summary>
    public bool IsIdle => _open == 0;

    /// <summary>Whether one is on its way.</summary>
    public bool IsUploading => _Uploader is { IsUploading: true };

    /// <summary>Failed uploads that wait for another try.</summary>
    public int Waiting => _Uploader?.Waiting ?? 0;

    /// <summary>Main thread, when the addresses are known and the player has agreed.</summary>
    public void Init()
    {
        foreach (DPRecordKitBase kit in new DPRecordKitBase[] { new PmRecordKit(), new DevErrorKit(), new GEDeviceInfoKit(), new GEAdLogKit() }) Open(kit);
    }

    /// <summary>Nothing happens without an address. A kit that can't work is off, with one report, and the others run.</summary>
    public void Open(DPRecordKitBase kit)
    {
        if (kit.Url.Length == 0 || HasKit(kit.Id)) return;
        if (!kit.HasKey)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DPLogger, $"{kit.Id} is off: its key must have 16, 24 or 32 letters", FatalLevel.Serious);
            return;
        }

        try
        {
            kit.Init();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_DPLogger, $"{kit.Id} is off: its file can't be opened", e, null, FatalLevel.Serious);
            return;
        }

        AddKit(kit);
    }

    /// <summary>Main thread. An id is taken once.</summary>
    public void AddKit(IDPRecordKit kit)
    {
        if (!_KitDict.TryAdd(kit.Id, kit)) throw new ArgumentException($"There is a kit {kit.Id} already");
        if (_Uploader is not null) return;
        _Uploader = new DPRecordUploader();
        Stores.Closing += End;
        Start();
    }

    public bool HasKit(string id) => _KitDict.ContainsKey(id);

    /// <summary>Any thread. The record belongs to the worker from here on.</summary>
    public void AddRecordMsg(string moduleName, Dictionary<string, object?> eDictionary) =>
        Post(moduleName, InsertFault, (kit, callback) => kit.AddRecord(eDictionary, callback));

    /// <summary>The same for what is told all the time: the worker makes the record itself, when it next looks.</summary>
    public void AddRecordLater(string moduleName, Func<Dictionary<string, object?>> make) =>
        Post(moduleName, InsertFault, (kit, callback) => kit.AddRecord(make(), callback), hasTime: true);

    public void UploadImmediately(string moduleName) =>
        Post(moduleName, "temp_error deadpool-Loop UploadImmediately", static (kit, callback) => kit.UploadImmediately(callback));

    /// <summary>Main thread, when the tables are there.</summary>
    public void TakeSettings()
    {
        if (_Uploader is not null) _Uploader.OnMainThread = QelXMaster.GameConfigBoolValue("dp_record_upload_on_main_thread");
    }

    private static void Guarded(string key, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            InvalidCatchReporter.Instance.SaveRecord(key, e);
        }
    }

    /// <summary>Behind each step there is time for an upload that failed before.</summary>
    private void Post(string id, string fault, Action<IDPRecordKit, OnBatchUploadCallback> step, bool hasTime = false)
    {
        if (_handler is not { } handler || !_KitDict.TryGetValue(id, out var kit)) return;
        Interlocked.Increment(ref _open);
        if (hasTime) handler.PostWithTime(Run);
        else handler.Post(Run);

        void Run()
        {
            Guarded(fault, () => step(kit, (url, key, headers, content) =>
            {
                if (url.Length > 0 && key.Length > 0 && content.Length > 0) _Uploader!.UploadItem(url, key, headers, content, id).Forget();
            }));
            UploadNext();
            Interlocked.Decrement(ref _open);
        }
    }

    /// <summary>One after the other, until none is left or one fails again.</summary>
    private void UploadNext() => Guarded("temp_error deadpool-LoopinsertUploadexecution error", () => _Uploader!.TryUploadNext((success, _) =>
    {
        if (success) _handler?.Post(UploadNext);
    }).Forget());

    /// <summary>The game ends: what was told is written down, and no upload is waited for.</summary>
    private void End()
    {
        _Uploader?.End();
        var written = new ManualResetEventSlim();
        _handler?.Post(written.Set);
        written.Wait(LongestEnd);
        Shut();
    }

    private void Shut()
    {
        Exit();
        Join(LongestEnd);
        _Uploader?.Dispose();
        foreach (var kit in _KitDict.Values.OfType<DPRecordKitBase>()) kit.Close();
        _KitDict.Clear();
    }
}
