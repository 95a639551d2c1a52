namespace QuietPieces.Base.Spare;

public enum SafeAreaAdapterLocation
{
    Bottom,
    Top,
}

/// <summary>Stretches a bar into the part of the screen that a notch or a rounded corner takes.</summary>
public sealed class SafeAreaAdapter : Component
{
    [Setting] public SafeAreaAdapterLocation location;
    [Setting] public bool needReposition = true;

    protected override void OnFirstFrame()
    {
        float inset = location == SafeAreaAdapterLocation.Top ? _Global.SafeTopOriginal : _Global.SafeBottom;
        if (needReposition) Transform.LocalPosition += new Vector2(0, location == SafeAreaAdapterLocation.Top ? inset : -inset);
        Transform.SizeDelta += new Vector2(0, inset);
    }
}
