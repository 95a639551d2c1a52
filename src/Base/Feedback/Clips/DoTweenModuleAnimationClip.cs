namespace QuietPieces.Base.Feedback;

/// <summary>Plays recorded clips as tweens, so that they fit into sequences.</summary>
public static class DoTweenModuleAnimationClip
{
    /// <summary>Shared by all clips, and emptied whenever bridges are built.</summary>
    public static ShareBufferProvider DefaultShareBuffer { get; } = new(4);

    /// <summary>With a reset the objects show the beginning at once.</summary>
    public static Tween Internal_DoAnimationClip(List<PropertyBridge> bridges, float time, bool reset)
    {
        void Show(float at)
        {
            foreach (var bridge in bridges) bridge.Apply(at);
        }

        float progress = 0;
        if (reset) Show(0);
        return Tween.To(() => progress, at => Show(progress = at), time, time).Ease(Ease.Linear);
    }
}
