namespace QuietPieces.Base.Ui;

/// <summary>Darkens what lies behind small pop-ups. It stays until the last of them has gone.</summary>
public interface IPopupFullScreenCover
{
    void Show();

    void Hide();
}

/// <summary>A pop-up that needs no page manager: it jumps in, and hands back its result when it goes.</summary>
public abstract class PopupBase : Component
{
    private Action<object[]?>? _closeCallback;

    public IPopupFullScreenCover? PopupFullScreenCover { get; set; }

    /// <summary>True: the pop-up looks after the cover itself.</summary>
    protected virtual bool IsOverrideCover => false;

    public virtual void Show(object[]? param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback = null)
    {
        ResetView();
        if (Owner.Active) Log.Error("Call show after shown: " + GetType().Name);
        else if (!IsOverrideCover) PopupFullScreenCover?.Show();
        _closeCallback = closeCallback;
        Owner.Active = true;
        PlayEnterAnimation();
        showCallback?.Invoke(param);
    }

    public virtual void Hide(object[]? result, Action<object[]?>? callback = null) => PlayEndAnimation(() =>
    {
        if (!IsOverrideCover) PopupFullScreenCover?.Hide();
        if (Owner != null) Owner.Active = false;
        MgrInput.DropDoubleClick();
        _closeCallback?.Invoke(result);
        callback?.Invoke(result);
    });

    protected virtual void PlayEnterAnimation()
    {
        Tween.Kill(Transform);
        Transform.LocalScale = new Vector2(1.03f);
        new Sequence().Append(Transform.ScaleTo(0.98f, 0.15f)).Append(Transform.ScaleTo(1, 0.07f)).BindTo(Transform);
    }

    protected virtual void PlayEndAnimation(Action finished) => finished();

    protected virtual void ResetView() { }
}

/// <summary>Counts the pop-ups that need it.</summary>
public abstract class PopupFullScreenCoverBase : Component, IPopupFullScreenCover
{
    private const float Darkness = 0.8f;
    private int _count;

    protected abstract Image? Cover { get; }

    public void Show()
    {
        _count++;
        Refresh();
    }

    public void Hide()
    {
        _count = Math.Max(0, _count - 1);
        Refresh();
    }

    protected override void OnDestroy()
    {
        if (Cover is { } cover) Tween.Kill(cover);
    }

    private void Refresh()
    {
        if (Cover is not { } cover || cover == null) return;
        Tween.Kill(cover);
        if (_count > 0)
        {
            cover.Owner.Active = true;
            cover.FadeTo(Darkness, 0.33f);
        }
        else
        {
            cover.FadeTo(0, 0.15f).OnComplete(() => cover.Owner.Active = false);
        }
    }
}

/// <summary>The cover as a picture over the page.</summary>
public sealed class PopupFullScreenCoverImage : PopupFullScreenCoverBase
{
    [Setting] public Image? image;

    protected override Image? Cover => image;
}

/// <summary>The cover as a sprite of the scene: it turns and grows with what it lies in.</summary>
public sealed class PopupFullScreenCover : PopupFullScreenCoverBase
{
    [Setting] public Image? spriteRenderer;

    protected override Image? Cover => spriteRenderer;
}
