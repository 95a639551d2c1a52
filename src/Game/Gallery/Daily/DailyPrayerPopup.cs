namespace QuietPieces.Game.Gallery;

/// <summary>Tells that today's goal is reached, and how many days it makes this month. Its button leads to the calendar.</summary>
public sealed class DailyPrayerPopup : BaseAlertUI
{
    private const string PopupPath = "Prefab/uGUI/DailyPrayer/DailyPrayerAlert";
    private Action? _closeAction;
    private int _prayedTime;

    public override PageSourceType GetDefaultPageName() => PageSourceType.PopupJigsawDailyPrayer;

    protected override string GetPrefabPath() => PopupPath;

    protected override bool initData()
    {
        (_closeAction, _prayedTime) = (Given<Action>(), Given<int>());
        return base.initData();
    }

    protected override bool initUI()
    {
        popupPanel = panel.Find("Alert")!.Transform;
        LabelAt("Alert/Content").Text = string.Format(
            QelLanguage.GetTextWithId(124003, "Days of prayer this month: <color=#D8B16C><b>{0}</b></color>. God is with you."),
            _prayedTime);
        return base.initUI();
    }

    protected override void AddButtonAction() => OnClick(panel.Find("Alert/ConfirmButton"), Close);

    protected override void RemoveButtonAction() => OnClick(panel.Find("Alert/ConfirmButton"), null);

    [Asset(PopupPath)]
    private static SceneObject Template()
    {
        var root = AlertTemplates.Dim("DailyPrayerAlert", out var box);
        box.Name = "Alert";
        box.Size(860, 760);
        box.Child("Flame").Size(128, 192).At(Anchor.Top, 0, -72)
            .With<RawImage>(static i => (i.Texture, i.RaycastTarget) = (PrayerCandles.Mark, false));
        box.Child("Content").Size(700, 200).At(Anchor.Top, 0, -300).Text("", Tokens.RowText, weight: 800).Fitted(lines: true);
        box.Child("ConfirmButton").MainButton(QelLanguage.GetTextWithId(103010, "OK"), 480).At(Anchor.Bottom, 0, 70);
        return root;
    }

    private void Close()
    {
        var fields = new Dictionary<string, object?> { ["prayer_days"] = _prayedTime, ["month"] = Clock.Now.Month };
        QelAppLogUtil.LogAppAction("bible_prayer_popup_click", QelAppLogUtil.PLATFORM_ES, fields);
        PopThen(_closeAction);
    }
}
