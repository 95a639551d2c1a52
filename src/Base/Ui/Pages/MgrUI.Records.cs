using System.Diagnostics.CodeAnalysis;

namespace QuietPieces.Base.Ui;

public sealed partial class MgrUI
{
    /// <summary>Beyond the length of its own animation, in game time.</summary>
    private const float Patience = 1;
    private PendingRecord? _recordInHanding;
    private Action? _finishing;
    private double _deadline;

    protected override void OnFrame()
    {
        if (_recordInHanding is { } record)
        {
            if (IsGone(record.BaseUi)) EndAnyway(record, "its page is gone");
            else if (Clock.Time > _deadline) EndAnyway(record, "its animation never ended");
        }
        else if (_pendingRecords.Count > 0)
        {
            var next = _pendingRecords[0];
            _pendingRecords.RemoveAt(0);
            InnerShowUI(next);
        }
    }

    private static bool IsGone([NotNullWhen(false)] BaseUI? page) => page == null || page.Died;

    private static BaseUI? GetPrevious(List<BaseUI> pages, BaseUI anchor)
    {
        int at = pages.IndexOf(anchor);
        if (at > 0) return pages[at - 1];
        // Hiding the only page uncovers nothing.
        return pages.Count == 0 || pages[^1] == anchor ? null : pages[^1];
    }

    private void InnerShowUI(PendingRecord record)
    {
        _recordInHanding = record;
        _deadline = Clock.Time + Patience;
        // A page is never made only to be hidden.
        if (!record.PendingVisible && (IsGone(record.BaseUi) || !listAll.Contains(record.BaseUi!)))
        {
            OnTransitionOver(record);
            return;
        }

        try
        {
            var page = record.InstanceUi(Owner);
            if (page.Transition)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "MgrUI is in transition, ignored", new() { ["PageName"] = page.GetPageName().ToString() }, FatalLevel.Unnoticeable);
            }

            bool pop = page.getUiType() == UIType.UITypePop;
            if (!pop && listSlide.Contains(page) && page != GetTopSlide())
            {
                // A covered slide isn't seen to go.
                Discard(page);
                OnTransitionOver(record);
                return;
            }

            page.show(record.PendingVisible, silent: !record.PendingVisible && page != (pop ? GetTopPopup() : GetTopSlide()));
            Start(record, page, pop);
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "MgrUI Exception", e, null, FatalLevel.Normal);
            Abandon(record);
        }
    }

    private void Start(PendingRecord record, BaseUI page, bool pop)
    {
        var change = GetChange(page, pop);
        var (enter, exit, _) = change;
        if (exit is not null)
        {
            // A dialog covers a page without making it disappear.
            if (!pop || exit == page) InvokePageEvent(exit, static p => p.OnWillDisappear());
            if (exit == page) Forget(page);
            var name = exit.GetPageName();
            exit.GetPanel()?.Broadcast<IPageDismissed>(x => x.OnPreDismiss(name));
        }

        if (enter is not null)
        {
            if (!pop || enter == page) InvokePageEvent(enter, static p => p.OnWillAppear());
            if (enter == page)
            {
                (pop ? listPop : listSlide).Add(page);
                listAll.Add(page);
            }

            if (enter.GetPanel() is { } panel && panel.Parent is { } parent) panel.SiblingIndex = parent.Children.Count - 1;
        }

        IEnumerator<Wait?> Animate()
        {
            yield return null;
            if (record != _recordInHanding) yield break;
            try
            {
                ShowUIAni(record, change);
            }
            catch (Exception e)
            {
                QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "MgrUI Exception", e, null, FatalLevel.Normal);
                Abandon(record);
            }
        }

        QelCoroutineUtil.StartCoroutine(Animate());
    }

    private void Forget(BaseUI page)
    {
        listPop.Remove(page);
        listSlide.Remove(page);
        listAll.Remove(page);
    }

    /// <summary>Closed without a motion.</summary>
    private void Discard(BaseUI page)
    {
        Forget(page);
        InvokePageEvent(page, static p => p.LeaveNavigation());
        DestroyUi(page);
    }

    private void DestroyUi(BaseUI page)
    {
        if (IsGone(page)) return;
        // Below a page that was left by two quick clicks the next one is left as well, but nothing of the home is opened.
        if (page.getUiType() == UIType.UITypePop || listSlide.Count <= 1) MgrInput.DropDoubleClick();
        InvokePageEvent(page, static p => p.OnFinished());
        page.GetPanel()?.Destroy();
        page.Destroy();
    }

    /// <summary>A page that couldn't come goes, and the one below it is as it was.</summary>
    private void Abandon(PendingRecord record)
    {
        if (record != _recordInHanding) return;
        if (record.BaseUi is { } page) Discard(page);
        StopMotions();
        if ((GetTopPopup() ?? GetTopSlide()) is { } below) InvokePageEvent(below, static p => p.StayOpen());
        OnTransitionOver(record);
    }

    private void EndAnyway(PendingRecord record, string reason)
    {
        QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, $"The change of {record.Name} was ended: {reason}", FatalLevel.Normal);
        StopMotions();
        // One that can't come any more mustn't send the others away.
        bool canCome = !IsGone(record.BaseUi) && record.BaseUi!.GetPanel() != null;
        if (canCome || !record.PendingVisible) _finishing?.Invoke();
        if (record == _recordInHanding) Abandon(record);
    }

    private void OnTransitionOver(PendingRecord record)
    {
        // Late completions of what was ended already.
        if (record != _recordInHanding) return;
        // The pages do the same, but one that failed may not have come to it.
        _uiSlide.SetClickAble(true);
        _uiPopup.SetClickAble(true);
        LetPagesBleed(false);
        ShowFront();
        InvokeEvent(record.Callback, null);
        EPageShow.Raise(record);
        (_recordInHanding, _finishing) = (null, null);
    }

    /// <summary>A page's fault is reported, and the change goes on.</summary>
    private static void InvokePageEvent(BaseUI page, Action<BaseUI> pageEvent)
    {
        if (page == null) return;
        try
        {
            pageEvent(page);
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "BaseUI Exception", e, null, FatalLevel.Normal);
        }
    }

    private static void InvokeEvent(Action? action, Action<Exception>? onError)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "MgrUI Exception", e, null, FatalLevel.Normal);
            onError?.Invoke(e);
        }
    }
}
