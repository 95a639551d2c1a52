namespace QuietPieces.Game.Play;

/// <summary>Tells whether a click goes on with a begun game or begins another one.</summary>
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
    private bool _isWarning;

    public void Refresh(JigsawDifficulty difficulty, BegunGames begun)
    {
        bool goesOn = begun.Has(difficulty);
        inProgressToShow.ForEach(o => o.Active = goesOn);
        newDifficultyToShow.ForEach(o => o.Active = !goesOn);
        bool changes = MathF.Abs(difficultyImageInprogress.Color.A - (goesOn ? 1 : 0)) > 0.01f;
        Tween.Kill(difficultyImageInprogress);
        Tween.Kill(difficultyImage);
        difficultyImageInprogress.FadeTo(goesOn ? 1 : 0, Fade);
        difficultyImage.FadeTo(goesOn ? 0 : 1, Fade);
        if (changes)
        {
            Tween.Kill(difficultyImage.Transform);
            new Sequence().Append(difficultyImage.Transform.ScaleTo(0.88f, Bump)).Append(difficultyImage.Transform.ScaleTo(1, Bump)).BindTo(difficultyImage.Transform);
        }

        progressText.Text = goesOn ? $"{begun.Percent(difficulty)}%" : "";
        startButtonText.Text = goesOn ? QelLanguage.GetTextWithId(830002, "Continue") : QelLanguage.GetTextWithId(700014, "Start Now");
        bool warned = _isWarning;
        _isWarning = begun.IsLostWith(difficulty);
        if (_isWarning) ShowToast();
        else if (warned) MgrToast.HideToast<ToastBottomError>();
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
