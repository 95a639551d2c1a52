namespace QuietPieces.Game.Props;

/// <summary>Decides when a hint floats by. Off.</summary>
public static class FloatPropTimer
{
    public static void InitFloatPropDynamicSwitch() { }

    public static void UpdateFloatPropDynamicSwitch() { }
}
