using System.Globalization;

namespace QuietPieces.Game.Props;

/// <summary>Asks before a puzzle is left that is almost done.</summary>
public sealed class ExitAlertMgr : Singleton<ExitAlertMgr>
{
    private const int HandledException = -2;
    private float _exitAlertOpenBasisValue;
    private string _type = "";
    private float _progressTargetPercentage;
    private bool _isBottomOptionClicked;

    public enum ExitType
    {
        No,
        Old,
        NoAds,
        WithAds,
        HaveRestart,
    }

    public enum ExitButtonType
    {
        Default,
        Exit,
        Cancel,
        ShowAds,
        Back,
        Restart,
    }

    public void Init()
    {
        _exitAlertOpenBasisValue = QelXMaster.GameConfigFloatValue("drawpage_exit_popup_switch");
        _type = QelXMaster.GameConfigStringValue("drawpage_exit_popup_type");
        _progressTargetPercentage = QelXMaster.GameConfigFloatValue("drawpage_exit_popup_coloring_progress");
    }

    public ExitType GetExitType(int pictureType, float percentage, int paintCount, int totalCount)
    {
        if (QelUtils.Calculate2DecimalProgress(paintCount, totalCount) < _exitAlertOpenBasisValue) return ExitType.No;
        switch (_type)
        {
            case "exit_popup_1": return ExitType.Old;
            case "exit_popup_2": return ExitType.NoAds;
            default:
                QelLog.LogFatal(HandledException, "Configuration error：drawpage_exit_popup_type parameter：" + _type, FatalLevel.Normal);
                return ExitType.No;
        }
    }

    public int GetRewardItemCount() => QelXMaster.GameConfigIntValue("drawpage_exit_popup_reward_number", 2);

    public void ShowExitAlert(ExitType exitType, PictureMeta picture, Dictionary<string, object?> eventExtra, Action? restart, Action? cancel, Action? exit, Action? background, float percentage, Action? getReward)
    {
        if (exitType is not (ExitType.Old or ExitType.NoAds)) return;
        bool plain = exitType == ExitType.Old;
        eventExtra["coloring_progress"] = percentage.ToString(CultureInfo.InvariantCulture);
        eventExtra["paint_exit_alert_ui_type"] = plain ? "exit_popup_1" : "exit_popup_2";

        ButtonBuilder Button(int text, string otherwise, ButtonStyle style, ExitButtonType type, Action? then) =>
            new ButtonBuilder().SetText(QelLanguage.GetTextWithId(text, otherwise)).SetButtonStyle(style, type, JigsawRepository.ReselectDifficultySwitch).SetOnCLick(() =>
            {
                OnCloseButtonReport(type, _isBottomOptionClicked, picture, eventExtra);
                StandardAlert.Close();
                then?.Invoke();
            });

        var builder = new StandardAlertBuilder(PageSourceType.ExitAlert)
            .SetTitleMeta(plain ? QelLanguage.GetTextWithId(103002, "Sure to exit?") : QelLanguage.GetTextWithId(103011, "Are you sure?"))
            .SetVerticalButtonBuilders([
                .. JigsawRepository.ReselectDifficultySwitch && !plain ? new[] { Button(103057, "Restart", ButtonStyle.Highlight, ExitButtonType.Restart, restart) } : [],
                Button(plain ? 103004 : 103013, "Cancel", ButtonStyle.Highlight, ExitButtonType.Cancel, cancel),
                Button(plain ? 103003 : 103014, "Exit", ButtonStyle.Normal, ExitButtonType.Exit, exit),
            ])
            .SetBottomOptionBuilder(BottomOption(picture, percentage, plain ? _Global.IsPad ? ToastPositionType.Type1 : ToastPositionType.Type2 : ToastPositionType.Default))
            .SetBackgroundMeta(new BackgroundMeta(0.7f, true, () =>
            {
                OnCloseButtonReport(ExitButtonType.Back, _isBottomOptionClicked, picture, eventExtra);
                StandardAlert.Close();
                background?.Invoke();
            }));
        if (!plain)
        {
            builder.SetContentMeta(QelLanguage.GetTextWithId(103012, "Almost done!! Are you sure you want to give up?"))
                .SetImageMeta(picture.IsPuzzle ? "ResArt/Image/PopUpAlert/imgExitJigsawAlert" : "ResArt/Image/PopUpAlert/imgExitAlert", ImagePaddingType.Top80);
        }

        builder.Build();
    }

    public static void OnCloseButtonReport(ExitButtonType type, bool bottomOptionTouched, PictureMeta picture, Dictionary<string, object?> eventExtra)
    {
        var (value, option) = type switch
        {
            ExitButtonType.Exit => ("exit", "exit"),
            ExitButtonType.Cancel => ("cancel", "cancel"),
            ExitButtonType.ShowAds => ("reward", "reward"),
            ExitButtonType.Restart => ("exit_popup", "restart"),
            _ => ("exit_popup", "cancel"),
        };
        QelAppLogUtil.LogAppAction("exit_popup", QelAppLogUtil.PLATFORM_FLURRY, "exit_popup", value);
        PaintLog.Instance.OnPaintExitAlertClose(option, bottomOptionTouched, picture, eventExtra);
    }

    /// <summary>How far it is, or a way to say that the picture is none to go on with.</summary>
    private ButtonBuilder BottomOption(PictureMeta picture, float percentage, ToastPositionType toast)
    {
        var option = new ButtonBuilder().SetButtonStyle(ButtonStyle.Bottom);
        if (picture.GetPictureType() is 0 or 1 && percentage > _progressTargetPercentage)
        {
            return option.SetText(QelLanguage.Format(103019, "You’ve completed {0} of the picture.", percentage.ToString(CultureInfo.InvariantCulture) + "%")).SetIsShowIcon(false);
        }

        return option.SetText(QelLanguage.GetTextWithId(103005, "I don’t like this picture")).SetOnCLick(() => ClickedBottomOption(picture, toast));
    }

    private void ClickedBottomOption(PictureMeta picture, ToastPositionType toast)
    {
        if (_isBottomOptionClicked)
        {
            MgrToast.ShowToast<ToastUIDoneTips02>(new BaseDataToast(103006, "We have received your feedback", positionType: toast));
            return;
        }

        MgrToast.ShowToast<ToastUIDoneTips02>(new BaseDataToast(106026, "More beautiful pictures are waiting for you!", positionType: toast));
        QelAppLogUtil.LogAppAction("exit_popup", QelAppLogUtil.PLATFORM_FLURRY, "exit_popup", "feedback");
        _isBottomOptionClicked = true;
    }
}
