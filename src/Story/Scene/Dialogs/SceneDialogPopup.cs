using System.Globalization;

namespace QuietPieces.Story;

/// <summary>A person of the scene speaks. A click shows the whole line, the next one goes on; skipping ends the talk.</summary>
public sealed partial class SceneDialogPopup : PopupBase
{
    private const string Festive = "-festive";
    private const string DialogBoxAppear = "DialogBoxAppear";
    private const string DialogBoxDisappear = "DialogBoxDisappear";
    private const string DialogBoxArrowAppear = "DialogBoxArrowAppear";
    private const string DialogBoxArrowLoop = "DialogBoxArrowLoop";
    private const int DIALOGTITLEMAXSIZE = 60;
    private static readonly Vector2 NamePlate = new(22.7f, 113);

    private SceneObject m_Background = null!, m_SkipBtn = null!, m_SkinBtnArea = null!;
    private ClipPlayer m_Animation = null!;
    private TextTween m_TextTween = null!;
    private RectTransform m_TitleBg = null!, rect_LeftPoint = null!, rect_RightPoint = null!;
    private Label m_TitleText = null!;
    private Image m_DialogNextImage = null!, m_RoleImage = null!, m_SkipImage = null!, m_mask = null!;
    private HorizontalLayout layoutGroup = null!;
    private bool _isSetUp, m_CanSkipTextTween, _closes;
    private string _avatar = "", _position = "";
    private string? _onceKey;
    private int currentDialog_id = -1;
    private long _lineStart;
    private Routine? _steps;

    protected override bool IsOverrideCover => true;

    private static DialogData Dialog => DataManager.Instance.GetCurrentDialog()!;

    private static int SceneId => DataManager.Instance.GetCurrentScene()!.SceneRawMeta.Id;

    private static IConfigProvider Config => MainStoryRepository.ConfigProvider;

    public override void Show(object[]? param, Action<object[]?>? closeCallback, Action<object[]?>? showCallback = null)
    {
        _onceKey = param is [string key] ? key : null;
        SetUp();
        MgrInput.Get(m_SkinBtnArea).onClick = _ => Skip();
        MgrInput.Get(m_Background).onClick = _ => OnBackgroundClick();
        base.Show(param, closeCallback, showCallback);
        // Where another talk has just ended it is dark already.
        Tween.Kill(m_mask);
        m_mask.FadeTo(Config.ClientGameConfigFloatValue("story_script_mask_transparency", 0.5f), 0.45f).Delay(0.5f);
        if (m_Animation.Play(DialogBoxAppear) is null) OnCompletedShowAnim();
    }

    /// <summary>Ends the talk at once, whatever is still to be said. False: it is ending already.</summary>
    public bool Skip()
    {
        if (_closes) return false;
        StoryLog.Action("story_scene_script_skip_click", ("story_current_scene", SceneId), ("dialog_id", currentDialog_id),
            ("script_id", Dialog.ScriptId));
        Close();
        return true;
    }

    public void OnCompletedShowAnim()
    {
        if (_closes) return;
        m_CanSkipTextTween = true;
        ShowRow();
    }

    public void OnResetSceneScale()
    {
        if (DataManager.Instance.CurrentSceneView is SceneView view && !view.ResumeScene()) return;
        Tween.Kill(m_mask);
        m_mask.FadeTo(0, 0.2f);
    }

    public void OnCompletedHideAnim()
    {
        RemoveTaps();
        MainStoryPopups.Hide<SceneDialogPopup>();
    }

    protected override void PlayEnterAnimation() { }

    private void SetUp()
    {
        FindParts();
        (m_CanSkipTextTween, _closes) = (false, false);
        m_SkipBtn.Active = false;
        m_DialogNextImage.SetAlpha(0);
        int speed = Config.ClientGameConfigIntValue("story_script_speed", 22);
        m_TextTween.Init(Config.ClientGameConfigIntValue("story_dialog_text_wordsize", 42), speed > 0 ? 1f / speed : 0);
        int size = Math.Min(Config.ClientGameConfigIntValue("story_dialog_title_wordsize", 36), DIALOGTITLEMAXSIZE);
        m_TitleText.FontSize = size;
        layoutGroup.Padding = layoutGroup.Padding with { Top = size / 2 - 18, Bottom = size / 2 - 8 };
        var row = Dialog.CurrentStoryDialog!;
        currentDialog_id = row.Id;
        m_TitleText.Text = QelLanguage.GetTextWithId(row.Title);
        ShowSpeaker(row);
    }

    private void FindParts()
    {
        if (_isSetUp) return;
        _isSetUp = true;
        m_Background = Owner.Find("background")!;
        m_SkipBtn = Owner.Find("Top/btn_Skip")!;
        m_SkinBtnArea = m_SkipBtn.Find("btn_SkipArea")!;
        m_SkipImage = m_SkipBtn.Get<Image>()!;
        m_TitleBg = Owner.Find("Bottom/uiDialogBg/uiDialogName")!.Transform;
        layoutGroup = m_TitleBg.Owner.Get<HorizontalLayout>()!;
        m_TitleText = m_TitleBg.Owner.Find("txt_Title")!.Get<Label>()!;
        m_TextTween = Owner.Find("Bottom/uiDialogBg/uiDialogBg/txt_Contain")!.Get<TextTween>()!;
        m_DialogNextImage = Owner.Find("Bottom/uiDialogBg/iconDialogNext")!.Get<Image>()!;
        m_RoleImage = Owner.Find("Bottom/imgPortrait/LeftPoint/imgWomanS101")!.Get<Image>()!;
        rect_LeftPoint = Owner.Find("Bottom/imgPortrait/LeftPoint")!.Transform;
        rect_RightPoint = Owner.Find("Bottom/imgPortrait/RightPoint")!.Transform;
        m_mask = Owner.Find("Mask")!.Get<Image>()!;
        m_Animation = Owner.Get<ClipPlayer>()!;
        m_Animation.On(nameof(OnCompletedShowAnim), OnCompletedShowAnim);
        m_Animation.On(nameof(OnResetSceneScale), OnResetSceneScale);
        m_Animation.On(nameof(OnCompletedHideAnim), OnCompletedHideAnim);
    }

    private void ShowRow()
    {
        var row = Dialog.CurrentStoryDialog!;
        m_Animation.Stop();
        m_DialogNextImage.SetAlpha(0);
        ShowSpeaker(row);
        _lineStart = StoryUtils.GetCurrentTimeStamp();
        m_TitleText.Text = QelLanguage.GetTextWithId(row.Title);
        m_SkipBtn.Active = row.SkipSwitch == 1;
        m_SkipImage.SetAlpha(0);
        m_SkipImage.FadeTo(1, 0.517f);
        m_TextTween.ShowText(QelLanguage.GetTextWithId(row.Text), OnLineCompleted);
    }

    private void ShowSpeaker(ConfigStoryDialogRawMeta row)
    {
        string avatar = DataManager.Instance.CurrentSceneView is SceneView { IsFestive: true } && AvatarDecoder.Ships(row.Avatar + Festive)
            ? row.Avatar + Festive : row.Avatar;
        if (avatar.Length == 0)
        {
            m_RoleImage.Owner.Active = false;
        }
        else if (avatar != _avatar || !m_RoleImage.Owner.Active)
        {
            var portrait = AvatarDecoder.DoDecode(DataManager.Instance.GetCurrentScene(), avatar);
            m_RoleImage.Owner.Active = portrait is not null;
            if (portrait is not null)
            {
                _avatar = avatar;
                m_RoleImage.Sprite = portrait;
                m_RoleImage.SetNativeSize();
            }
        }

        if (row.Position == _position) return;
        _position = row.Position;
        bool right = _position == "right";
        m_RoleImage.Owner.SetParent((right ? rect_RightPoint : rect_LeftPoint).Owner);
        (m_RoleImage.Transform.LocalScale, m_RoleImage.Transform.AnchoredPosition) = (new Vector2(right ? -1 : 1, 1), Vector2.Zero);
        m_TitleBg.AnchorMin = m_TitleBg.AnchorMax = m_TitleBg.Pivot = new Vector2(right ? 1 : 0, 0.5f);
        m_TitleBg.AnchoredPosition = NamePlate with { X = right ? -NamePlate.X : NamePlate.X };
    }

    private void OnLineCompleted(bool userClick)
    {
        currentDialog_id = Dialog.CurrentStoryDialog!.Id;
        if (userClick) LogClick(isShowAll: 0);
        _steps?.Stop();
        _steps = this.StartRoutine(AfterLine(Dialog.GetNextDialog() is not null));
    }

    /// <summary>The arrow invites to go on. A talk that plays by itself does so after its pause.</summary>
    private IEnumerator<Wait?> AfterLine(bool hasNext)
    {
        yield return Wait.Seconds(0.3f);
        m_DialogNextImage.SetAlpha(1);
        m_Animation.Play(DialogBoxArrowAppear);
        yield return Wait.Seconds(0.5f);
        m_Animation.Play(DialogBoxArrowLoop);
        if (!Dialog.IsAutoplay) yield break;
        yield return Wait.Seconds(Dialog.AutoplayInterval);
        if (hasNext) ShowRow();
        else Close();
    }

    private void OnBackgroundClick()
    {
        if (!m_CanSkipTextTween || _closes) return;
        if (!m_TextTween.IsFinished)
        {
            m_TextTween.UserClick();
            return;
        }

        _steps?.Stop();
        LogClick(isShowAll: 1);
        if (Dialog.CurrentStoryDialog is null) Close();
        else ShowRow();
    }

    private void Close()
    {
        if (_closes) return;
        _closes = true;
        // A player who leaves before this hears it all on the next visit.
        if (_onceKey is not null) MainStoryRepository.PrefsApi.SetInt(_onceKey, 1);
        _steps?.Stop();
        m_TextTween.ClearText();
        RemoveTaps();
        m_SkipBtn.Active = false;
        if (m_Animation.Play(DialogBoxDisappear) is not null) return;
        OnResetSceneScale();
        OnCompletedHideAnim();
    }

    private void RemoveTaps() => MgrInput.Get(m_SkinBtnArea).onClick = MgrInput.Get(m_Background).onClick = null;

    private void LogClick(int isShowAll) => StoryLog.Action("story_dialog_click", ("story_current_scene", SceneId),
        ("script_id", Dialog.ScriptId), ("dialog_id", currentDialog_id), ("is_show_all", isShowAll),
        ("dialog_show_time", (StoryUtils.GetCurrentTimeStamp() - _lineStart).ToString(CultureInfo.InvariantCulture)));
}
