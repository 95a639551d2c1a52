namespace QuietPieces.Story;

// The way from a finished puzzle to the repair: one motion, without a page in between.
public sealed partial class SceneView
{
    /// <summary>When the thing itself is to be seen, counted from the start of its repair.</summary>
    private static readonly Dictionary<string, float> RisesAfter = new()
    {
        [RepairAnimMoveShow] = 0.3f, [RepairAnimBuildShow] = 0.45f, [RepairAnimBuildShowFullScreen] = 0.1f,
    };

    private FinishedPicture? _finishedPicture;

    /// <summary>The puzzle's page leaves unseen: its picture stands here now, at the same place.</summary>
    public void TakePicture(Texture picture, Rect board, float frame, float depth) =>
        _finishedPicture = FinishedPicture.Show(Owner, picture, board, frame, depth);

    private void BringPictureHome(int index, Action repair)
    {
        var picture = _finishedPicture;
        _finishedPicture = null;
        if (picture == null)
        {
            repair();
        }
        else if (RisesAfter.TryGetValue(_scene.Components[index].RepairAnimType, out float delay))
        {
            picture.Release(delay);
            repair();
        }
        else if ((AfterItem(index) ?? BeforeItem(index)) is { } thing)
        {
            picture.FlyTo(StoryUtils.GetScreenRect(thing.Transform), () =>
            {
                if (_scene.Components[index].RepairAnimType != RepairAnimDirectShow) Burst(thing.Transform.Position);
                repair();
            });
        }
        else
        {
            picture.Release(0);
            repair();
        }
    }
}
