using System.Globalization;

namespace QuietPieces.Story;

/// <summary>Something in a scene that can be repaired: first shown, then paid for, then whole.</summary>
public sealed class SceneActionData
{
    private const int Reset = 0, Paid = 1, Repaired = 2, Shown = 4;
    private bool _hasFinish, _hasUnlocked, _hasDisplayed;

    /// <summary>Without a saved row its puzzle tells how far it is, and that is saved. A row that knows nothing of a payment may be an old one.</summary>
    public SceneActionData(ConfigStoryActionRawMeta actionRawMeta, IReadOnlyDictionary<string, SceneItemUserMeta> itemUserMetas)
    {
        (ID, SceneId, PsdId) = (actionRawMeta.Id, actionRawMeta.Scene, actionRawMeta.PsdId);
        Order = actionRawMeta.Order;
        // A price below nothing would pay the player.
        StarCount = Math.Max(0, actionRawMeta.StarCount);
        TextId = actionRawMeta.TextId;
        RelatedPicId = actionRawMeta.RelatedPicId ?? "";
        Difficulty = actionRawMeta.Difficulty;
        UnLockCondition = actionRawMeta.UnLockCondition;
        RepairAnimType = actionRawMeta.RepairAnimType ?? "";
        IconName = actionRawMeta.ActionIcon ?? "";
        ActionCompleteScript = actionRawMeta.ActionCompleteScript;
        foreach (string part in (actionRawMeta.PreAction ?? "").Split('|'))
        {
            if (int.TryParse(part, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int id)) PreItemsID.Add(id);
        }

        var saved = itemUserMetas.GetValueOrDefault(ID.ToString(CultureInfo.InvariantCulture));
        if (saved is not null) Restore(saved.Status);
        if (saved is null or { Status: Shown }) Import();
    }

    public int ID { get; }

    public int SceneId { get; }

    /// <summary>Its place in the scene, once the scene is built.</summary>
    public int Order { get; set; }

    /// <summary>The number of its layers.</summary>
    public int PsdId { get; }

    public int StarCount { get; }

    public int TextId { get; }

    /// <summary>Its puzzle; empty for none.</summary>
    public string RelatedPicId { get; }

    public int Difficulty { get; }

    public int UnLockCondition { get; }

    public string RepairAnimType { get; }

    public string IconName { get; }

    public int ActionCompleteScript { get; }

    public List<int> PreItemsID { get; } = [];

    /// <summary>What has to be whole before, as far as the scene has it.</summary>
    public List<SceneActionData> PreItems { get; private set; } = [];

    /// <summary>The game knows its puzzle.</summary>
    public bool HasRelatedPic { get; set; } = true;

    public int ItemId => ID - SceneId * 10;

    public bool IsFinish => _hasFinish;

    /// <summary>Paid for.</summary>
    public bool HasUnlocked => _hasUnlocked;

    public bool HasDisplayed => _hasDisplayed;

    private string PaidKey => $"StoryActionPaid_{ID}";

    public void Displayed()
    {
        if (_hasUnlocked || _hasDisplayed) return;
        _hasDisplayed = true;
        Save(Shown);
    }

    public void Unlock()
    {
        if (_hasUnlocked) return;
        _hasUnlocked = true;
        Save(Paid);
        // Also beside the golden pieces: a power cut may take the row, and not the payment.
        MainStoryRepository.PrefsApi.SetInt(PaidKey, 1);
    }

    public void FinishComponent()
    {
        if (_hasFinish) return;
        _hasFinish = true;
        Save(Repaired);
    }

    public void ResetComponent()
    {
        _hasFinish = _hasUnlocked = _hasDisplayed = false;
        Save(Reset);
        MainStoryRepository.PrefsApi.SetInt(PaidKey, 0);
    }

    public void SetPreItems(SceneActionData[] cloneComponents) =>
        PreItems = [.. cloneComponents.Where(item => PreItemsID.Contains(item.ID))];

    public bool PreItemsAllFinished() => PreItems.TrueForAll(static item => item._hasFinish);

    /// <summary>What is paid for stays on offer, also where an update has put something else before it.</summary>
    public bool ReadyToPlay() => !_hasFinish && (_hasUnlocked || PreItemsAllFinished());

    private void Restore(int status)
    {
        _hasFinish = (status & Repaired) != 0;
        _hasUnlocked = _hasFinish || (status & Paid) != 0;
        _hasDisplayed = _hasUnlocked || (status & Shown) != 0;
    }

    private void Import()
    {
        bool finished, unlocked = false;
        if (MainStoryRepository.ItemFixGame is { } game) game.GetPictureStatus(this, out finished, out unlocked);
        else finished = MainStoryRepository.CheckSceneItemFinished(ID);
        if (finished) FinishComponent();
        else if (unlocked || MainStoryRepository.PrefsApi.GetInt(PaidKey, 0) == 1) Unlock();
    }

    private void Save(int status) => MainStoryRepository.DataBaseApi.InsertOrReplace(new SceneItemUserMeta
    {
        ID = ID.ToString(CultureInfo.InvariantCulture), Status = status, ModifyTime = StoryUtils.GetCurrentTimeStamp(),
    });
}
