namespace QuietPieces.Game.Finish;

public abstract partial class BasePicturePage
{
    /// <summary>Tells how far the pictures of the day are. When they are done, the page waits a moment with its way on.</summary>
    protected sealed class DailyTaskToastHandle
    {
        private const float Blocking = 3;

        public bool IsBlocking { get; private set; }

        public void ShowToast(SceneObject page)
        {
            if (!QuestSystem.IsEnable()) return;
            if (QuestSystem.Instance.FindCurrentActiveDailyPictureCountRequest() is { Status: RequestStatus.Complete })
            {
                IsBlocking = true;
                Later.After(Blocking, () => IsBlocking = false, page);
            }

            QuestSystem.ShowDailyRequestProgressToast();
        }
    }
}
