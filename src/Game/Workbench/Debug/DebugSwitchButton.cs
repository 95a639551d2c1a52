namespace QuietPieces.Game.Workbench;

/// <summary>A round button that can be dragged anywhere. A click opens a grid of more of them, on the side where there is room.</summary>
public sealed partial class DebugSwitchButton : Component, IPointerDown, IPointerClick, IBeginDrag, IDrag, IEndDrag
{
    private const string PosX = "DebugSwitchButtonPosX", PosY = "DebugSwitchButtonPosY", StateKey = "DebugButtonsState";
    private const float Width = 200, Height = 100;
    private const int Columns = 2;

    [Setting] public SceneObject settings = null!, dumpAll = null!, eventButton = null!, showAdButton = null!, jiraReport = null!;
    [Setting] public SceneObject configButton = null!, adTestButton = null!, alertButton = null!, toastButton = null!, audioButton = null!;
    [Setting] public RectTransform allButtons = null!;
    private SceneObject showAlertButton = null!, showToastButton = null!;
    private Vector2 _offsetPos;

    private SceneObject[] Buttons => [settings, dumpAll, eventButton, audioButton, configButton, showAdButton, adTestButton, jiraReport, alertButton, toastButton];

    public static void Create() =>
        Build(new SceneObject("DebugSwitch").Stretch().With<Canvas>(static c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", Order)).With<Raycaster>());

    public void OnPointerDown(PointerEvent e) => _offsetPos = Local(e) - Transform.LocalPosition;

    public void OnPointerClick(PointerEvent e)
    {
        if (!e.Dragging) ShowGrid(!allButtons.Owner.Active);
    }

    public void OnBeginDrag(PointerEvent e) { }

    public void OnDrag(PointerEvent e) => Transform.LocalPosition = Local(e) - _offsetPos;

    public void OnEndDrag(PointerEvent e)
    {
        SetSwitchButtonPos();
        SetAllButtonsPosOffset();
        ShowGrid(false);
        QelPreferences.SetInt(StateKey, 0);
    }

    /// <summary>The nearest place inside of the screen, which is kept.</summary>
    public void SetSwitchButtonPos()
    {
        var place = Transform.AnchoredPosition = Inside(Transform.AnchoredPosition);
        QelPreferences.SetFloat(PosX, place.X);
        QelPreferences.SetFloat(PosY, place.Y);
    }

    /// <summary>Exactly on a middle line it stays as it was.</summary>
    public void SetAllButtonsPosOffset()
    {
        var (x, y) = (Transform.AnchoredPosition.X, Transform.AnchoredPosition.Y);
        float middle = x + Width / 2 - _Global.CanvasWidth / 2, above = y + _Global.CanvasHeight / 2;
        if (middle == 0 || above == 0) return;
        bool right = middle > 0, lower = above < 0;
        allButtons.AnchoredPosition = new Vector2(right ? -60 - Columns * CellWidth : CellWidth + 20, lower ? 3 * CellHeight : -Gap);
        Arrange(right, lower);
    }

    protected override void OnFirstFrame()
    {
        var place = Transform.AnchoredPosition;
        // The place may come from a larger screen.
        Transform.AnchoredPosition = Inside(new Vector2(QelPreferences.GetFloat(PosX, place.X), QelPreferences.GetFloat(PosY, place.Y)));
        Arrange(right: false, lower: false);
        SetAllButtonsPosOffset();
        (showAlertButton, showToastButton) = (alertButton.Part<SceneObject>("DebugShowAlertUI"), toastButton.Part<SceneObject>("DebugShowToastUI"));
        Bind(settings, DebugMenu.Open);
        Bind(dumpAll, DebugDump.Show);
        Bind(eventButton, static () => MgrUI.instance.Push<DebugEventUi>());
        Bind(audioButton, static () => MgrUI.instance.Push<DebugAudioUi>());
        Bind(configButton, static () => MgrUI.instance.Push<DebugMockUI>());
        Bind(showAdButton, static () => DebugRoomPage.Open("Adverts", AdvertsView.Build));
        Bind(adTestButton, static () => DebugRoomPage.Open("Triggers", new TriggersRoom().Build));
        Bind(jiraReport, Report);
        foreach (var (button, panel) in new[] { (alertButton, showAlertButton), (toastButton, showToastButton) })
        {
            // It outlives the grid.
            panel.SetParent(Owner.Parent);
            Bind(button, () => panel.At(Anchor.Center).Show());
        }
    }

    private static Vector2 Inside(Vector2 place) =>
        new(Math.Clamp(place.X, 0, _Global.CanvasWidth - Width), Math.Clamp(place.Y, Height - _Global.CanvasHeight, 0));

    private Vector2 Local(PointerEvent e) => Screen.ToLocal(Owner.Parent!.Transform, e.Position, out var place) ? place : Transform.LocalPosition;

    private void Bind(SceneObject button, Action open) => MgrInput.Get(button).onClick = _ =>
    {
        ShowGrid(false);
        // The list would lie above what is opened.
        if (DebugMenu.IsListed) DebugMenu.Close();
        open();
    };

    private void ShowGrid(bool show) => allButtons.Owner.Active = show;

    /// <summary>The picture shows the moment, and nothing of these tools.</summary>
    private void Report()
    {
        Owner.Parent!.Active = false;
        var picture = JiraReporter.TakeScreenShot();
        Owner.Parent.Active = true;
        MgrUI.instance.Push<JiraReporterUI>(null, picture);
    }
}
