namespace QuietPieces.Base.Spare;

/// <summary>Gets managers ready one after another.</summary>
public sealed class QueueMgr : SingleMono<QueueMgr>
{
    private readonly List<SingleBase> mgrs = [];
    private bool begined;

    public void addMember(SingleBase singleton) => mgrs.Add(singleton);

    public void begin(Action? action) => (initComplete, inited, begined) = (action, false, true);

    protected override void OnFrame()
    {
        if (!begined || inited) return;
        if (mgrs.Count == 0)
        {
            inited = true;
            this.StartRoutine(Finish());
        }
        else if (mgrs[0].inited)
        {
            mgrs.RemoveAt(0);
        }
        else if (!mgrs[0].initing)
        {
            mgrs[0].Init(null);
        }
    }

    private IEnumerator<Wait?> Finish()
    {
        yield return null;
        (begined, inited) = (false, true);
        var action = initComplete;
        initComplete = null;
        action?.Invoke();
    }
}
