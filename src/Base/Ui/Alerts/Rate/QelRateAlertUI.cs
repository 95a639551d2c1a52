namespace QuietPieces.Base.Ui;

/// <summary>Asks for one to five stars. Five lead to the store, fewer to a thank-you.</summary>
public sealed class QelRateAlertUI : ModelAlert<QelRateAlertModel>
{
    private const int starIconCont = 5;
    private const float PressSeconds = 0.08f;
    private bool isScored;

    public override PageSourceType GetDefaultPageName() => PageSourceType.RateAlert;

    protected override string GetPrefabPath() => "Prefab/uGUI/RateAlert/RateAlert";

    protected override void Fill(QelRateAlertModel model)
    {
        ShowTexts(model);
        LabelAt("PopupPanel/CancelBtn/Text").Text = LabelAt("PopupPanel/Button/CancelBtn1/Text").Text = model.GetCancelTitle();
        LabelAt("PopupPanel/Button/NextBtn/Text").Text = model.GetNextTitle();
        panel.Find("PopupPanel/Button/NextBtn")!.Get<Image>()!.Color = ThemeUtil.GetControlColor();
        var stars = panel.Get<ClipPlayer>()!;
        stars.On("StarLoopAnimation", () => panel.Find("PopupPanel/StarBG/5StarEffect")!.Get<Particles>()!.Play());
        stars.On("StarAnimationComplete", () =>
        {
            int count = QelRateAlertModel.GetStarCount();
            if (count < starIconCont) PopThen(() => GameHooks.AskWhatIsMissing(count));
        });
    }

    /// <summary>Who leaves while the stars still turn isn't led on by them.</summary>
    public override void OnWillDisappear()
    {
        panel.Get<ClipPlayer>()!.Stop();
        base.OnWillDisappear();
    }

    protected override void AddButtonAction()
    {
        if (model is null) return;
        OnClick(panel.Find("PopupPanel/CancelBtn"), Close);
        OnClick(panel.Find("PopupPanel/Button/CancelBtn1"), Close);
        OnClick(panel.Find("PopupPanel/Button/NextBtn"), () => AudioManager.Instance.PlayWithKey("zun_button_click_audio", finished: OpenStore));
        for (int i = 1; i <= starIconCont; i++)
        {
            int count = i;
            var hand = MgrInput.Get(Star(i));
            hand.onClick = _ => StarIndex(count);
            hand.onDown = star => Press(star, 0.9f);
            hand.onUp = star => Press(star, 1);
        }
    }

    protected override void RemoveButtonAction()
    {
        foreach (string button in new[] { "CancelBtn", "Button/CancelBtn1", "Button/NextBtn" }) OnClick(panel.Find("PopupPanel/" + button), null);
        for (int i = 1; i <= starIconCont; i++)
        {
            var hand = MgrInput.Get(Star(i));
            hand.onClick = hand.onDown = hand.onUp = null;
        }
    }

    private SceneObject Star(int number) => panel.Find($"PopupPanel/StarBG/Star{number}")!;

    private void ShowTexts(QelRateAlertModel model) => (LabelAt("PopupPanel/Text/Title").Text, LabelAt("PopupPanel/Text/Content").Text) = (model.GetTitle(), model.GetContent());

    private void Press(SceneObject star, float scale)
    {
        if (!isScored) star.Transform.ScaleTo(scale, PressSeconds);
    }

    /// <summary>The first choice counts.</summary>
    private void StarIndex(int count)
    {
        if (isScored) return;
        isScored = true;
        if (count == starIconCont) QelPreferences.SetInt(QelRateAlertModel.kIsCommented, 1);
        QelRateAlertModel.SetStarCount(count);
        model!.ReloadData();
        QelRateAlertLog.StarsClickLog();
        panel.Get<ClipPlayer>()!.Play($"{count}star");
        ShowTexts(model);
    }

    private void OpenStore()
    {
        QelRateAlertLog.Stars5BtnClickLog();
        if (FileAddress.IsWeb(model!.GetUrlPrivacy())) Platform.Shell.OpenAddress(model.GetUrlPrivacy());
        PopThen(null);
    }

    private void Close()
    {
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        QelRateAlertLog.AlertCancelLog();
        PopThen(null);
    }
}
