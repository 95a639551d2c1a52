namespace QuietPieces.Game.Props;

/// <summary>The card of a reward: what it is, a button for the advert, and a way out.</summary>
public sealed class PopupAdRewardViewBase : Component
{
    private const float In = 0.24f, Out = 0.16f;

    public float Seconds => In;

    public SceneObject BtnConfirm => this.Part<SceneObject>("PopupPanel/Confirm");

    public SceneObject BtnCancel => this.Part<SceneObject>("PopupPanel/Cancel");

    public void SetTexts(PopupAdRewardModelBase model)
    {
        this.Part<Label>("PopupPanel/Title").Text = QelLanguage.GetTextWithId(113032, "Congratulations!");
        string more = model is DailyPictureTaskPopupModel { CurrentDailyQuest: var quest } ? $"+{quest.GetDropCount(quest.NeedWatchAds)}" : "";
        this.Part<Label>("PopupPanel/Number").Text = more;
        this.Part<Label>("PopupPanel/Confirm/Face/Text").Text = QelLanguage.GetTextWithId(113029, "Claim");
        this.Part<Label>("PopupPanel/Cancel/Text").Text = QelLanguage.GetTextWithId(109004, "No thanks");
    }

    /// <summary>Only a card that is ready makes the button bright.</summary>
    public void SetStatus(PopupAdRewardControlBase.AdStatus status) =>
        BtnConfirm.With<CanvasGroup>(g => g.Alpha = status == PopupAdRewardControlBase.AdStatus.Ready ? 1 : 0.5f);

    public void ShowPopAnimation(bool show) => MgrUITween.ShowPopup(
        Transform, this.Part<RectTransform>("PopupPanel"), 0, show, null, In, Out, Ease.OutQuart, Ease.InQuad);

    [Asset("Prefab/Currency/PopupAdRewardBasic")]
    [Asset("Prefab/Currency/PopupAdRewardProgress")]
    [Asset("Prefab/Currency/PopupAdRewardComplete")]
    private static SceneObject Coins() => Card("ResArt/Image/Emoji/coin");

    [Asset("Prefab/DailyTask/PopupDailyTaskRewardAd")]
    [Asset("Prefab/DailyTask/PopupDailyTaskRewardFree")]
    private static SceneObject Quest() => Card("ResArt/Image/Emoji/light-bulb");

    private static SceneObject Card(string icon)
    {
        var root = new SceneObject("PopupAdReward").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Dim, true)).With<CanvasGroup>();
        var card = root.Child("PopupPanel").Size(1000, 1000).CardLook(Tokens.PopupCorner);
        card.Child("Title").Size(880, 110).Top(80).Text("", Tokens.TitleText, weight: 900).Fitted();
        card.Child("Icon").Icon(icon, 260, Color.White).Top(230);
        card.Child("Number").Size(500, 100).Top(510).Text("", 84, Tokens.GoldDeep, 900);
        card.Child("Confirm").MainButton("", 700).Top(650);
        var cancel = card.Child("Cancel").Size(500, 110).Top(840).With<Empty4Raycast>();
        cancel.Child("Text").Stretch().Text("", Tokens.RowText, Tokens.Soft, 800).Fitted();
        return root.With<PopupAdRewardViewBase>();
    }
}
