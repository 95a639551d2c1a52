namespace QuietPieces.Game.Gallery;

/// <summary>How many pictures of a collection are finished, at the top of its page.</summary>
public sealed class CategoryDetailProgress : Component
{
    /// <summary>The collection knows its listeners only as long as they are held elsewhere.</summary>
    private readonly SafeListListener.SafeListener _completeCountListener;
    private TodayItemMeta? _itemMeta;
    private Image _progressFg = null!;
    private Label _progressText = null!;

    public CategoryDetailProgress() => _completeCountListener = _ => UpdateProgress();

    public void Init(TodayItemMeta itemMeta)
    {
        var root = Owner.Find("progress")!;
        _progressFg = root.Find("progress_fg")!.Get<Image>()!;
        _progressText = root.Find("progress_text")!.Get<Label>()!;
        root.Active = true;
        root.Transform.AnchoredPosition = _Global.IsPad ? new Vector2(-60, -40) : new Vector2(-40, -_Global.SafeTop - 40);
        _itemMeta?.RemoveCompleteCountListener(_completeCountListener);
        _itemMeta = itemMeta;
        itemMeta.AddCompleteCountListener(_completeCountListener);
        UpdateProgress();
    }

    protected override void OnEnable()
    {
        if (_itemMeta is not null) UpdateProgress();
    }

    protected override void OnDestroy() => _itemMeta?.RemoveCompleteCountListener(_completeCountListener);

    private void UpdateProgress()
    {
        int finished = _itemMeta!.GetCompleteCount(), total = _itemMeta.GetDisplayPics().Count;
        _progressFg.FillAmount = total == 0 ? 0 : (float)finished / total;
        _progressText.Text = $"{finished}/{total}";
    }
}
