/*
 * Keeps the detail area in step with the event list and raises the chosen event. On the first
 * frame it hooks up the buttons and the list; from then on each change of target runs through
 * Refresh, which stores the event and its data type. OnClickTriggerEvent relies on that stored
 * state and on the text typed at that moment.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Shows the event in the middle of the list, and raises it.</summary>
public sealed class DebugEventUiController : Component
{
    [Setting] public DebugEventSelector selector = null!;
    [Setting] public TextField inputField = null!;
    [Setting] public Label eventName = null!;
    [Setting] public Label unSupportText = null!;
    [Setting] public MgrInput raise = null!;
    [Setting] public MgrInput back = null!;
    private bool _ableRaise;
    private bool _ableParam;
    private ShareEvent? _selectedEvent;
    private Type? _eventParamType;

    public void OnClickTriggerEvent()
    {
        if (!_ableRaise || _selectedEvent is null) return;
        // An event with a data type gets the typed text converted to that type; one without is
        // raised bare.
        if (_ableParam) _selectedEvent.RaiseAny(QelXMaster.GetValueWithStr(inputField.Text, _eventParamType, null));
        else _selectedEvent.Raise();
    }

    public void OnClickBack() => MgrUI.instance.Pop<DebugEventUi>();

    protected override void OnFirstFrame()
    {
        raise.onClick = _ => OnClickTriggerEvent();
        back.onClick = _ => OnClickBack();
        selector.ETargetModelChange.Subscribe(model => Refresh(model.SEvent));
        // The list may have chosen before anybody listened.
        Refresh(selector.Models.ElementAtOrDefault(selector.TargetIndex)?.SEvent);
    }

    /// <summary>
    /// Null means that nothing is chosen, as with an empty list: the field is hidden and raising is
    /// blocked by _ableRaise, though the last event and its labels stay.
    /// </summary>
    private void Refresh(ShareEvent? chosen)
    {
        (_ableRaise, _eventParamType) = (chosen is not null, chosen?.GetDataType());
        _ableParam = _eventParamType is not null;
        inputField.Owner.Active = _ableParam;
        if (chosen is null) return;
        _selectedEvent = chosen;
        eventName.Text = Label.Literal(chosen.Name);
        unSupportText.Text = Label.Literal(_eventParamType is { } type ? $"Event Param Type: {type.Name}" : "Event Do not Support Param");
    }
}
