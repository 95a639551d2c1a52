namespace QuietPieces.Story;

/// <summary>How many golden pieces the player has. While some fly away it shows those that are still there.</summary>
public sealed class StarView : Component
{
    public const string PlayChange = "PlayChange";
    private static StarView? _instance;

    [Setting] public Label text = null!;
    [Setting] public StateAnimator animator = null!;

    /// <summary>The golden piece beside the count: from here they fly.</summary>
    [Setting] public Image icon = null!;

    static StarView() => Statics.OnReset(static () => _instance = null);

    /// <summary>The last one made.</summary>
    public static StarView? Current() => _instance;

    public void SetStarCount(int count) => text.Text = count.ToString(System.Globalization.CultureInfo.InvariantCulture);

    public void OnStarCountChanged(int count) => SetStarCount(count);

    public void PlayChangeAnimation() => animator.Fire(PlayChange);

    protected override void OnAwake()
    {
        StarDataControl.OnStarCountChanged += OnStarCountChanged;
        StarDataControl.OnStarViewCountChanged += OnStarCountChanged;
        text.Wrap = false;
        _instance = this;
    }

    protected override void OnDestroy()
    {
        StarDataControl.OnStarCountChanged -= OnStarCountChanged;
        StarDataControl.OnStarViewCountChanged -= OnStarCountChanged;
        if (_instance == this) _instance = null;
    }
}
