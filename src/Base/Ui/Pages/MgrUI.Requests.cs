namespace QuietPieces.Base.Ui;

public sealed partial class MgrUI
{
    private const int InvalidRequest = 1700;
    private readonly List<PendingRecord> _pendingRecords = [];

    /// <summary>False where nothing will come of it.</summary>
    public bool Push(Type type, Action? callback = null, params object[] param) => show(type, true, callback, param);

    public bool Push<T>(Action? callback = null, params object[] param) where T : BaseUI => show(typeof(T), true, callback, param);

    public bool Pop(Type type, Action? callback = null, params object[] param) => show(type, false, callback, param);

    public bool Pop<T>(Action? callback = null, params object[] param) where T : BaseUI => show(typeof(T), false, callback, param);

    /// <summary>This very page, never the next one of its kind.</summary>
    public bool Pop(BaseUI page, Action? callback)
    {
        if (!inited) return false;
        if (!IsGone(page)) return NewPendingRecord(new PendingRecord(page, false, callback, []));
        ReportInvalidStatus("already destroy-" + page.GetType().Name);
        InvokeEvent(callback, null);
        return false;
    }

    /// <summary>The slides directly below the top one go first, without a motion; then the top one leaves and uncovers the next.</summary>
    public bool Pop(int count)
    {
        if (listSlide.Count == 0) return false;
        BaseUI[] slides = [.. listSlide];
        for (int i = slides.Length - 2; i >= 0 && slides.Length - 1 - i < count; i--) Pop(slides[i], null);
        Pop(slides[^1], null);
        return true;
    }

    public bool PopPopup(int count)
    {
        if (listPop.Count == 0) return false;
        BaseUI[] dialogs = [.. listPop];
        for (int i = dialogs.Length - 1; i >= 0 && dialogs.Length - i <= count; i--) Pop(dialogs[i], null);
        return true;
    }

    /// <summary>Closes everything above the slide of this type. False, and nothing happens, where none is open.</summary>
    public bool PopToSlide<T>(Action? completed = null) where T : BaseUI
    {
        if (!AccessibilitySlide<T>()) return false;
        var topPopup = GetTopPopup();
        if (topPopup is not null)
        {
            listPop.Remove(topPopup);
            while (GetTopPopup() is { } covered) Discard(covered);
            InvokePageEvent(topPopup, static page => page.OnDidDisappear());
            Discard(topPopup);
        }

        BaseUI? top = null;
        if (listSlide.Count > 1 && listSlide[^1] is not T)
        {
            top = listSlide[^1];
            listSlide.Remove(top);
            while (listSlide.Count > 1 && listSlide[^1] is not T) Discard(listSlide[^1]);
            // Back in its place, it leaves like any other.
            listSlide.Add(top);
        }

        if (top is not null)
        {
            Pop(top.GetType(), completed);
            return true;
        }

        ShowFront();
        InvokeEvent(completed, null);
        return true;
    }

    /// <summary>Hides a dialog at once when nothing else moves.</summary>
    public void HandlePop(PendingRecord record)
    {
        if (_recordInHanding is null) InnerShowUI(record);
        else _pendingRecords.Add(record);
    }

    private static void ReportInvalidStatus(string text) => QelLog.LogFatal(InvalidRequest, "Page show error: " + text, FatalLevel.Normal);

    private bool AccessibilitySlide<T>()
    {
        if (listSlide.Count > 0) return listSlide.Exists(static page => page is T);
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "interface exception: Rootinterface missing", FatalLevel.Normal);
        return false;
    }

    private bool show(Type type, bool visible, Action? callback, object[] param)
    {
        if (!type.IsSubclassOf(typeof(BaseUI)) || !inited) return false;
        var page = FindPage(type);
        if (visible && page is null) return NewPendingRecord(new PendingRecord(type, true, callback, param));
        if (!visible && page is not null) return NewPendingRecord(new PendingRecord(page, false, callback, param));
        if (!visible && _pendingRecords.Find(r => r.Type == type) is { } queued)
        {
            _pendingRecords.Remove(queued);
            InvokeEvent(callback, null);
            return true;
        }

        ReportInvalidStatus((visible ? "has exist-" : "already destroy-") + type.Name);
        InvokeEvent(callback, null);
        return false;
    }

    /// <summary>A page that is finished counts as gone, though its object lives until the end of the frame.</summary>
    private BaseUI? FindPage(Type type)
    {
        var pages = ListPool<BaseUI>.Get();
        Owner.GetInChildren(pages);
        var found = pages.Find(page => type.IsInstanceOfType(page) && !page.Died);
        ListPool<BaseUI>.Release(pages);
        return found;
    }

    /// <summary>The same request again is dropped, and its callback with it. That is no fault where a page goes: a link, a card and the player may all send it away.</summary>
    private bool NewPendingRecord(PendingRecord record)
    {
        if (!record.Equals(_recordInHanding) && !_pendingRecords.Contains(record))
        {
            _pendingRecords.Add(record);
            return true;
        }

        if (record.PendingVisible) Log.Error("Record same : " + record.Name);
        return false;
    }
}
