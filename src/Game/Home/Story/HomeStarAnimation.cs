namespace QuietPieces.Game.Home;

/// <summary>A star that flies to a place on the home and bursts there.</summary>
public sealed class HomeStarAnimation : Component
{
    public const string Template = "MainStory/Prefab/Entrance/HomeStarAnimation";
    private const float Moves = 0.7f, Bursts = 0.35f, Side = 120;
    private Action? _animationMoveFinishedCallback;

    /// <param name="starPoint">In world units.</param>
    public void PlayAnimation(Vector2 starPoint, Action? moveFinished)
    {
        _animationMoveFinishedCallback = moveFinished;
        new Sequence().Append(Transform.WorldMoveTo(starPoint, Moves).Ease(Ease.InOutQuad)).Join(Transform.RotateTo(360, Moves))
            .Call(AnimationMoveFinished)
            .Append(Transform.ScaleTo(1.6f, Bursts)).Join(Owner.Part<Image>().FadeTo(0, Bursts))
            .OnComplete(AnimationFinished).BindTo(Owner);
    }

    private void AnimationMoveFinished() => _animationMoveFinishedCallback?.Invoke();

    private void AnimationFinished()
    {
        if (Owner != null) Owner.Destroy();
        StarDataControl.SetAddStar(false);
    }

    [Asset(Template)]
    private static SceneObject Build() => new SceneObject(nameof(HomeStarAnimation)).Icon("ResArt/Image/Icons/starFill", Side, Tokens.Gold)
        .With<HomeStarAnimation>();
}

/// <summary>Pictures with which a page of the story is dressed, set in a template.</summary>
public sealed class SkinSceneBinder : Component
{
    [Setting] public SkinScene? skinScene;
    [Setting] public Sprite? iconPicDone, iconMiniGameBroom, iconStoryBoxMini, imgProgressBg1, imgProgressSlot;
    [Setting] public Sprite? imgProgressFill, iconStoryStar, backBtnBg, handFinger, handPalm;
}
