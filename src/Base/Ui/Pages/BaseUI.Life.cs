namespace QuietPieces.Base.Ui;

/// <summary>What every page does on its way in and out. An override calls its base, too.</summary>
public abstract partial class BaseUI
{
    private const float LongestTransition = 0.7f;
    private const float TouchGuardSeconds = 1;
    private Routine? _ensureTouchTask;

    /// <summary>It has come, and no other page covers it.</summary>
    protected bool InNavigation { get; private set; }

    public virtual void OnCreated()
    {
        DebugLife(nameof(OnCreated));
        QelNavigationSingle.singleton().OnUICreated(this);
    }

    public virtual void OnFinished()
    {
        Died = true;
        DebugLife(nameof(OnFinished));
    }

    public virtual void OnWillAppear()
    {
        DebugLife(nameof(OnWillAppear));
        _showing = true;
        TimerMgr.Delay(LongestTransition, () => _showing = false);
        EnableMask(true);
    }

    public virtual void OnAppearAnimation() => DebugLife(nameof(OnAppearAnimation));

    public virtual void OnWillDisappear()
    {
        DebugLife(nameof(OnWillDisappear));
        _hiding = true;
        TimerMgr.Delay(LongestTransition, () => _hiding = false);
        EnableMask(true);
    }

    public virtual void OnDidAppear()
    {
        DebugLife(nameof(OnDidAppear));
        _showing = false;
        EnablePanelTouchEvent(true);
        EnableMask(false);
        QelNavigationSingle.singleton().FirePaintVisibility(GetPageName().IsPlayPage());
        InNavigation = true;
        QelNavigationSingle.singleton().OnUIStart(this);
    }

    public virtual void OnDidDisappear()
    {
        DebugLife(nameof(OnDidDisappear));
        if (getUiType() == UIType.UITypePop) EnablePanelTouchEvent(true);
        InNavigation = false;
        QelNavigationSingle.singleton().OnUIStop(this);
        _hiding = false;
    }

    /// <summary>Edges are cut only while pages move.</summary>
    protected virtual void EnableMask(bool enable)
    {
        EnableBackgroundImage(enable);
        if (panel.Get<RectMask>() is { } mask) mask.Enabled = enable;
    }

    /// <summary>A resting page needs no paper of its own: the window is paper already. Below a pop-up lies another page.</summary>
    protected virtual void EnableBackgroundImage(bool enable)
    {
        if (getUiType() == UIType.UITypeSlide && panel.Get<Image>() is { } image && image.Color == Tokens.Paper) image.Enabled = enable;
    }

    /// <summary>A page that goes unseen is no longer open, either.</summary>
    internal void LeaveNavigation()
    {
        if (!InNavigation) return;
        InNavigation = false;
        QelNavigationSingle.singleton().OnUIStop(this);
    }

    /// <summary>The page above it never came: everything as before.</summary>
    internal void StayOpen()
    {
        _hiding = false;
        EnableMask(false);
    }

    private void EnablePanelTouchEvent(bool enable)
    {
        _ensureTouchTask?.Stop();
        _ensureTouchTask = null;
        MgrUI.instance.UISlide.SetClickAble(enable);
        if (getUiType() == UIType.UITypePop) MgrUI.instance.UIPopup.SetClickAble(enable);
    }

    /// <summary>Whatever happens to this page, the screen doesn't stay frozen.</summary>
    private void StartTouchGuard()
    {
        IEnumerator<Wait?> Guard()
        {
            yield return Wait.Seconds(TouchGuardSeconds);
            EnablePanelTouchEvent(true);
        }

        _ensureTouchTask = this.StartRoutine(Guard());
    }

    private void DebugLife(string operation) => QelLog.LogTrace($"Life: {GetType().Name}-{operation}");
}
