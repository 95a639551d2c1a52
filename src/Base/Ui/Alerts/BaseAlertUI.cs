namespace QuietPieces.Base.Ui;

/// <summary>Base of all dialogs: they rise from below, and their buttons work only while they stand.</summary>
public abstract class BaseAlertUI : BasePopupUi
{
    protected RectTransform popupPanel = null!;
    protected float _popupPanelLocalPositionY;

    public override RectTransform? GetPopupPanel() => popupPanel;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) => [AnimationParams.DefaultPopAni(), AnimationParams.DefaultPopAni()];

    /// <summary>Derived dialogs find their panel before they call this.</summary>
    protected override bool initUI()
    {
        _popupPanelLocalPositionY = popupPanel.LocalPosition.Y;
        InitAlertPosition(popupPanel);
        // What is clicked on the box isn't meant for the page behind it.
        MgrInput.Get(popupPanel.Owner);
        return base.initUI();
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        AddButtonAction();
    }

    public override void OnWillDisappear()
    {
        RemoveButtonAction();
        base.OnWillDisappear();
    }

    protected abstract void AddButtonAction();

    protected abstract void RemoveButtonAction();

    protected Label LabelAt(string path) => panel.Find(path)!.Get<Label>()!;

    protected static void OnClick(SceneObject? button, Action? action)
    {
        if (button != null) MgrInput.Get(button).onClick = action is null ? null : _ => action();
    }

    /// <summary>The action runs when the dialog has gone. False: it was going already, and only the first answer counts.</summary>
    protected bool PopThen(Action? action) => MgrUI.instance.Pop(this, action);
}
