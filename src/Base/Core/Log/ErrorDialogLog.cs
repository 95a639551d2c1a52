namespace QuietPieces.Base.Core;

/// <summary>Shows developers every failure, one after the other.</summary>
public sealed class ErrorDialogLog : QuietLog
{
    private readonly Queue<(string Msg, string Trace)> _msgQueue = [];
    private bool _hasFocus = true;

    public static ErrorDialogLog CreateDialogLog() => new();

    public override void Open()
    {
        base.Open();
        MonoHelper.Instance.MonoApplicationFocus += OnFocus;
        MonoHelper.Instance.MonoUpdate += ShowNext;
    }

    public override void Close()
    {
        base.Close();
        MonoHelper.Instance.MonoApplicationFocus -= OnFocus;
        MonoHelper.Instance.MonoUpdate -= ShowNext;
    }

    public override void LogFatal(string level, int domain, string message, Exception? e, string? extraMeta) =>
        Add($"{message}; {Environment.NewLine}{extraMeta}", e?.ToString() ?? Environment.StackTrace);

    public override void LogANR(string anrStack) => Add("ANR detected : ", anrStack);

    public override void LogException(Exception e) => Add(e.Message, e.StackTrace ?? "");

    protected override void TakeUnhandled(string message, string stack) => Add(message, stack);

    private void OnFocus(bool focused) => _hasFocus = focused;

    private void Add(string msg, string trace)
    {
        lock (_msgQueue) _msgQueue.Enqueue((msg, trace));
    }

    private void ShowNext()
    {
        (string Msg, string Trace) next;
        lock (_msgQueue)
        {
            if (!_hasFocus || !_msgQueue.TryDequeue(out next)) return;
        }

        Platform.Shell.Message("Serious error", $"reason\n{next.Msg}\n\n\nthe stack\n{next.Trace}");
    }
}
