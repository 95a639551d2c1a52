namespace QuietPieces.Story;

/// <summary>Something that moves until it is told to stop.</summary>
public interface IAnimator
{
    void PlayAnim();

    void StopAnim();
}
