namespace QuietPieces.Game.Play;

// Who is new and stuck gets a word about the picture: at most once on a page, and a few times a day.
public sealed partial class JigsawShowPicMgr
{
    private const int NewForDays = 7;
    private bool _guideSwitch;
    private bool _hasUsed;
    private int _loginDaysRelative;
    private int _hintShowCount;

    /// <summary>Seconds without a piece that came home, while the player could look for one.</summary>
    private float _curInterval;

    /// <summary>A hint was offered since then. The count begins anew with the next piece.</summary>
    private bool _hasHelp;

    protected override void OnFrame()
    {
        if (!_guideSwitch || _loginDaysRelative > NewForDays || _hasUsed || _hintShowCount > 0) return;
        var limits = GuideHintConditionControl.Instance;
        if (limits.CurrentGuideTimes >= limits.ConfigGuideTimes) return;
        // Who reads a dialog isn't stuck, nor who is trying a piece.
        if (!Turns.IsPuzzleInFront) CountAnew();
        else if (FloatPropBase.IsFloatPropShowing()) _hasHelp = true;
        else if (!Input.Held) _curInterval += Clock.Delta;
        if (_hasHelp || _curInterval < limits.ConfigGuideInterval || !Turns.MayComeToTable) return;
        CountAnew();
        _hintShowCount++;
        ToolHint.Show(Transform, QelLanguage.GetTextWithId(103056, "Having trouble? Check the original image to get help!"), HintStyle.AtLeftBottom);
        limits.AddCurrentGuideTimes();
        QelAppLogUtil.LogAppAction("origin_pic_guide", QelAppLogUtil.PLATFORM_ES);
    }

    private void InitGuide(bool isShown)
    {
        (_hasUsed, _loginDaysRelative) = (isShown, QelFAppInfo.GetLoginDaysRelative());
        _guideSwitch = GuideHintConditionControl.Instance.ConfigGuideTimes >= 1;
        if (!_guideSwitch) return;
        JigsawItemMeta.EItemFinish.Subscribe(CountAnew);
    }

    private void StopGuide()
    {
        if (!_guideSwitch) return;
        _hasUsed = true;
        MgrToast.HideToast<ToastCommonHint>();
    }

    private void ReleaseGuide()
    {
        if (!_guideSwitch) return;
        JigsawItemMeta.EItemFinish.UnSubscribe(CountAnew);
        if (_hintShowCount > 0) MgrToast.HideToast<ToastCommonHint>();
    }

    private void CountAnew() => (_curInterval, _hasHelp) = (0, false);

    /// <summary>How often, and after how much quiet.</summary>
    public sealed class GuideHintConditionControl : Singleton<GuideHintConditionControl>
    {
        private const string GuideTimes = "JigsawShowPicMgr_GuideTimes";

        /// <summary>A day.</summary>
        public int ConfigGuideTimes { get; private set; }

        public float ConfigGuideInterval { get; private set; }

        public float ConfigGuideDuration { get; private set; }

        public int CurrentGuideTimes { get; private set; }

        public void Init()
        {
            ConfigGuideTimes = QelXMaster.GameConfigIntValue("origin_pic_guide_times", 3);
            ConfigGuideInterval = QelXMaster.GameConfigIntValue("origin_pic_guide_interval", 5000) / 1000f;
            ConfigGuideDuration = QelXMaster.GameConfigIntValue("origin_pic_guide_duration", 2500) / 1000f;
            CurrentGuideTimes = QelPreferences.GetInt(GuideTimes);
            TimeManager.Instance.Register(OnDayChange, sticky: true);
        }

        public void AddCurrentGuideTimes() => Keep(CurrentGuideTimes + 1);

        public void OnDayChange(int day) => Keep(0);

        private void Keep(int times)
        {
            CurrentGuideTimes = times;
            QelPreferences.SetInt(GuideTimes, times);
        }
    }
}
