namespace QuietPieces.Game.Props;

/// <summary>What a use does to the game, and whether the game can take one now.</summary>
public class SingleStatePropUseActionModel(
    Action<PropType>? useAction, Action<PropType>? failedToUseAction, Func<PropType, bool>? canUse, Action<PropType>? beforePayment = null)
{
    /// <summary>The game keeps what the use will bring.</summary>
    public void BeforePayment(PropType type) => beforePayment?.Invoke(type);

    public void Use(PropType type) => useAction?.Invoke(type);

    public void FailedToUse(PropType type) => failedToUseAction?.Invoke(type);

    /// <summary>A fault here doesn't take the player's hint away.</summary>
    public bool CanUse(PropType type)
    {
        try
        {
            return canUse?.Invoke(type) ?? true;
        }
        catch (Exception e)
        {
            QelLog.LogError($"Can't tell whether a prop can be used: {e}");
            return true;
        }
    }
}
