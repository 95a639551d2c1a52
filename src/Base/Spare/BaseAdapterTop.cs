namespace QuietPieces.Base.Spare;

/// <summary>Places a small thing in the upper corner of a play page, beside the hint button where there is one.</summary>
public class BaseAdapterTop : Component
{
    private const float HintRoom = 177;
    private const float PadTop = -135;
    private static readonly Vector2 _topGameObjectSize = new(114, 122);

    protected override void OnFirstFrame()
    {
        Transform.SizeDelta = _topGameObjectSize;
        var place = Transform.AnchoredPosition;
        if (QelXMaster.GameConfigBoolValue("jigsaw_reward_switch")) place.X -= HintRoom;
        if (_Global.IsPad) place.Y = PadTop;
        if (_Global.SafeTopOriginal > 0) place.Y = -_topGameObjectSize.Y / 2 - _Global.SafeTopOriginal;
        Transform.AnchoredPosition = place;
    }
}
