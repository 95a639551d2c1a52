namespace QuietPieces.Desktop;

internal sealed partial class DesktopPlatform
{
    private DesktopNotes? _notes;

    public bool CanNotify => DesktopNotes.AreThere;

    /// <summary>Of whoever owns the window.</summary>
    public Action ComeForward { get; set; } = delegate { };

    public void Notify(string title, string text, string picture, string payload)
    {
        if (_notes is null)
        {
            _notes = new DesktopNotes();
            _notes.Clicked += clicked => MainThread.Post(() =>
            {
                ComeForward();
                Open(clicked);
            });
        }

        _notes.Show(title, text, picture, payload).Forget();
    }

    public void WakeFor(IReadOnlyList<DateTime> moments) => Background.RunOutside(() => Reminders.Set(DataFolder, moments)).Forget();
}
