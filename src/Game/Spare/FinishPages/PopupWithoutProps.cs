namespace QuietPieces.Game.Spare;

/// <summary>Time for a break. May be given an action for afterwards.</summary>
public sealed class PopupWithoutProps : BasePopupUi
{
    private const string Path = "Prefab/uGUI/Popup/PopupWithoutProps";

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultPopAni(), AnimationParams.DefaultPopAni()];

    public override RectTransform GetPopupPanel() => Part<RectTransform>("PopupPanel");

    public override void OnDidDisappear()
    {
        base.OnDidDisappear();
        if (_param is [Action then, ..]) then();
    }

    protected override string GetPrefabPath() => Path;

    protected override bool initUI()
    {
        MgrInput.Get(panel.Find("PopupPanel/ContinueButton")!).onClick = _ =>
        {
            AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
            MgrUI.instance.Pop(this, null);
        };
        return base.initUI();
    }

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("PopupWithoutProps").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Dim, true));
        var box = root.Child("PopupPanel").Size(960, 900).At(Anchor.Center).CardLook(Tokens.PopupCorner);
        box.Child("CenterImage").Icon("ResArt/Image/Emoji/sleeping-face", 300, Color.White).Top(90);
        box.Child("CenterText").Size(780, 170).Top(440)
            .Text(QelLanguage.GetTextWithId(5002801, "Time for a break, relax your eyes and continue."), 52, weight: 800)
            .Fitted(lines: true);
        box.Child("ContinueButton").MainButton(QelLanguage.GetTextWithId(5002802, "Continue"), 620).Bottom(70);
        return root;
    }
}
