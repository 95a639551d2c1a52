namespace QuietPieces.Base.Ui;

public static partial class ExtensionTool
{
    /// <summary>A bridge for every curve that finds its target, in the order of the curves.</summary>
    public static List<PropertyBridge> GetPropertyBridges(this DoTweenClip clip, RectTransform root)
    {
        DoTweenModuleAnimationClip.DefaultShareBuffer.Clear();
        var bridges = new List<PropertyBridge>(clip.Curves.Length);
        foreach (var curve in clip.Curves)
        {
            if (PropertyBridge.TryGetPropertyBridge(root, curve, DoTweenModuleAnimationClip.DefaultShareBuffer, out var bridge)) bridges.Add(bridge!);
        }

        return bridges;
    }

    /// <summary>Plays a clip from where the objects stand now: at refTime its places are the present ones.</summary>
    public static Tween DoAnimationClipRelative(this RectTransform root, DoTweenClip clip, float refTime)
    {
        var bridges = clip.GetPropertyBridges(root);
        foreach (var bridge in bridges)
        {
            if (bridge is PropertyBridge.AnchoredPosition or PropertyBridge.LocalPosition) bridge.OffSet = bridge.Value - bridge.Curve.At(refTime);
        }

        return DoTweenModuleAnimationClip.Internal_DoAnimationClip(bridges, clip.Duration, reset: true);
    }
}
