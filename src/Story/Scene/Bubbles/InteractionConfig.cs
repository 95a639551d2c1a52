namespace QuietPieces.Story;

/// <summary>How an item offers its repair.</summary>
public sealed record InteractionConfig
{
    /// <summary>A hand points at it.</summary>
    public bool GuideHand { get; init; }

    /// <summary>It glows, because the player can pay for it.</summary>
    public bool FlashImage { get; init; }

    /// <summary>The player can't pay for it yet.</summary>
    public bool BubbleGrayMode { get; init; }

    public bool ProgressIcon { get; init; }
}

/// <summary>
/// Holds a click back until the scene has done its own part: the waiting code writes down how it goes on, and the scene calls that.
/// </summary>
public sealed class ClickConditionHandler
{
    public Action<int>? ClickWaitProxy { get; set; }

    public Action? ClickGoOn { get; set; }
}

/// <summary>The same for a repair, which may have to wait for a puzzle.</summary>
public sealed class FixConditionHandler
{
    public Action<int>? FixWaitProxy { get; set; }

    public Action? FixGoOn { get; set; }
}

/// <summary>What a bubble asks its area for.</summary>
public enum InteractionBubbleTriggerType
{
    HintShown = 0,
    HintClose = 1,
    Guide = 2,
    Fix = 3,
}
