namespace QuietPieces.Base.Ui;

/// <summary>How a page comes and goes.</summary>
public readonly record struct AnimationParams(AnimationParams.AnimationType AniType, float EnterTime, float ExitTime, Func<float, float> EnterEase, Func<float, float> ExitEase)
{
    public enum AnimationType
    {
        Wait = 0,
        Slide = 1,
        Pop = 2,
        Fade = 3,
        TransitionHorizontal = 4,
        TransitionVertical = 5,
    }

    /// <summary>Rises from below the screen, and sinks.</summary>
    public static AnimationParams DefaultSlideAni() => new(AnimationType.Slide, MgrUITween.SlideDurationShow, MgrUITween.SlideDurationHide, Ease.OutQuart, Ease.OutQuart);

    /// <summary>A dialog, with a small overshoot.</summary>
    public static AnimationParams DefaultPopAni() => new(AnimationType.Pop, 0.24f, 0.16f, Ease.OutQuart, Ease.InQuad);

    public static AnimationParams DefaultFadeAni(float enterTime, float exitTime) => new(AnimationType.Fade, enterTime, exitTime, Ease.OutQuart, Ease.OutQuart);

    public static AnimationParams DefaultTransitionAni() => new(AnimationType.TransitionHorizontal, 0.586f, 0.33f, Ease.OutQuint, Ease.OutCubic);

    public static AnimationParams DefaultWaitAni(float enterTime, float exitTime) => new(AnimationType.Wait, enterTime, exitTime, Ease.Linear, Ease.Linear);

    /// <summary>Until its completion is called.</summary>
    internal float Seconds(bool enters) => AniType == AnimationType.Pop
        ? enters ? EnterTime + 2 * MgrUITween.PopSettle : MgrUITween.PopFadeOut
        : enters ? EnterTime : ExitTime;
}
