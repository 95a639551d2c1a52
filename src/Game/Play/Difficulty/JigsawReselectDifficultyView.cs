using System.Globalization;

namespace QuietPieces.Game.Play;

/// <summary>Tells whether a click goes on with the game or begins another one.</summary>
public sealed class JigsawReselectDifficultyView : Component
{
    private const float Fade = 0.1f;
    private const float Bump = 0.133f;
    [Setting] public Label progressText = null!;
    [Setting] public Label startButtonText = null!;
    [Setting] public Image difficultyImage = null!;
    [Setting] public Image difficultyImageInprogress = null!;
    [Setting] public List<SceneObject> inProgressToShow = [];
    [Setting] public List<SceneObject> newDifficultyToShow = [];
    private bool _toastFlag;

    public void Refresh(JigsawDifficulty difficulty, JigsawPictureMeta record)
    {
        bool same = (int)difficulty == record.Difficult;
        inProgressToShow.ForEach(o => o.Active = same);
        newDifficultyToShow.ForEach(o => o.Active = !same);
        bool changes = MathF.Abs(difficultyImageInprogress.Color.A - (same ? 1 : 0)) > 0.01f;
        Tween.Kill(difficultyImageInprogress);
        Tween.Kill(difficultyImage);
        difficultyImageInprogress.FadeTo(same ? 1 : 0, Fade);
        difficultyImage.FadeTo(same ? 0 : 1, Fade);
        if (changes)
        {
            Tween.Kill(difficultyImage.Transform);
            new Sequence().Append(difficultyImage.Transform.ScaleTo(0.88f, Bump)).Append(difficultyImage.Transform.ScaleTo(1, Bump)).BindTo(difficultyImage.Transform);
        }

        progressText.Text = same ? record.PictureMeta.GetProgress().ToString(CultureInfo.InvariantCulture) + "%" : "";
        startButtonText.Text = same ? QelLanguage.GetTextWithId(830002, "Continue") : QelLanguage.GetTextWithId(700014, "Start Now");
        // Another cut of as many pieces is a game beside the begun one.
        if (((JigsawDifficultyInfo)difficulty).PieceCount != record.PieceCount) ShowToast();
    }

    public void ShowToast() => MgrToast.ShowToast<ToastBottomError>(
        new BaseDataToast(1100004, "Attention! Changing the difficulty level will cause you to lose your current progress"));

    public void ShowToastOnce()
    {
        if (_toastFlag) return;
        _toastFlag = true;
        ShowToast();
    }
}
