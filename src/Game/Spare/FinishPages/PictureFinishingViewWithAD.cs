namespace QuietPieces.Game.Spare;

/// <summary>How the page with the advert stands on each kind of screen. All hangs from the top, but for the logo.</summary>
public sealed record FinishingViewWithADStyle(Vector2 BackPanelPos, Vector2 ContinueBtnPos, Vector2 BgSizeDelta, Vector2 LogoPos)
{
    public static readonly FinishingViewWithADStyle PhoneStyle = new(new(0, -40), new(0, -938), new(1080, 620), new(0, 297));
    public static readonly FinishingViewWithADStyle LongScreenStyle = new(new(0, -180), new(0, -1220), new(1080, 760), new(0, 297));
    public static readonly FinishingViewWithADStyle PadStyle = new(new(0, -71), new(-6, -1283), new(1536, 856), new(0, 172));
    private const float PadHeight = 2048, LongHeight = 2340;

    public static FinishingViewWithADStyle Current => _Global.IsPad ? PadStyle : _Global.IsLongScreen() ? LongScreenStyle : PhoneStyle;

    public static float Scale => _Global.IsPad ? Screen.Height / PadHeight : _Global.IsLongScreen() ? Screen.Height / LongHeight : 1;
}

/// <summary>Right after the last piece, with the lower part left to an advert. Leads on to the themes of the picture, too.</summary>
public sealed partial class PictureFinishingViewWithAD : BaseUI
{
    private const float AfterCategory = 0.3f, ThenCloses = 1;
    private const int PaintedSide = 1024;
    private readonly FinishingViewWithADStyle _style = FinishingViewWithADStyle.Current;
    private PictureFinishedBuilder _builder = null!;
    private PaintInfoBase _paintInfo = null!;
    private PictureMeta _pictureMeta = null!;
    private PlayHistoryBackPanel _playHistoryBackPanel = null!;
    private bool _isShown, _isClosed;

    public override PageSourceType GetPageName() => PageSourceType.Complete;

    public override bool OnBackPressed() => false;

    public override void OnCreated()
    {
        base.OnCreated();
        _builder = Given<PictureFinishedBuilder>();
        _paintInfo = _builder.GetPaintInfo();
        _pictureMeta = _paintInfo.PictureMeta;
        PaintLog.Instance.InitData(_paintInfo);
        _playHistoryBackPanel = Part<PlayHistoryBackPanel>("ShowAnimationPanel/PlayHistoryBackPanelTag2/PlayHistoryBackPanelTag1");
        Place();
        ShowTags(CategoryPicsMgr.Instance.GetCategoryRawMetas(_pictureMeta.GetCategoryArray()));
        var action = _builder.GetPictureFinishedAction();
        OnButton("ShowAnimationPanel/ContinueBtn", ContinueButtonAction);
        OnButton("PlayHistoryPanel/PlayHistoryTopImage/SaveBtn/Button", () =>
            PictureFinishViewHelper.OnClickSave(_paintInfo, PicturePopupType.Finishing, action?.LogClickSaveExtendDic(), GetTexture2D));
        OnButton("PlayHistoryPanel/PlayHistoryTopImage/ShareBtn/Button", () =>
            PictureFinishViewHelper.OnClickShare(_paintInfo, PicturePopupType.Finishing, action?.LogClickShareExtendDic(), GetTexture2D));
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        if (_isShown) return;
        _isShown = true;
        _playHistoryBackPanel.Init(_builder, CorePlayHelper.GetPictureFinishViewBuilder(_pictureMeta), PicturePopupType.Finishing);
        _playHistoryBackPanel.ShowRemoveWaterFadeAnim(0.3f);
    }

    public override void OnDidAppear()
    {
        base.OnDidAppear();
        if (!RateAlertHelper.RateAlertShow()) LocalPushHandler.ShowPushAlert(LocalPushAuthPopOccasion.FinishPic);
    }

    protected override string GetPrefabPath() => Path;

    private void Place()
    {
        float scale = FinishingViewWithADStyle.Scale;
        Vector2 Below(Vector2 place) => new(place.X, place.Y * scale - _Global.SafeTop);
        Part<RectTransform>("ShowAnimationPanel/PlayHistoryBackPanelTag2").AnchoredPosition = Below(_style.BackPanelPos);
        Part<RectTransform>("ShowAnimationPanel/ContinueBtn").AnchoredPosition = Below(_style.ContinueBtnPos);
        Part<RectTransform>("ShowAnimationPanel/LogoImg").AnchoredPosition = _style.LogoPos * scale;
        Part<RectTransform>("ShowAnimationPanel/TopBg").SizeDelta =
            new Vector2(_style.BgSizeDelta.X, _style.BgSizeDelta.Y * scale + (_Global.IsPad ? _Global.SafeTop : 0));
    }

    private void OnButton(string path, Action clicked) => MgrInput.Get(Part<SceneObject>(path)).onClick = _ =>
    {
        AudioManager.Instance.PlayWithKey(AudioManager.zun_button_click_audio);
        clicked();
    };

    private Texture? GetTexture2D(PicturePopupActionButtonType button)
    {
        _playHistoryBackPanel.OnClickStopReview();
        return _builder.GetTexture() ?? _playHistoryBackPanel.GetPaintedImage(PaintedSide, PaintedSide);
    }

    private void ContinueButtonAction()
    {
        if (_isClosed) return;
        QelLog.LogTrace("PictureFinishingViewWithAD BottomContinueButtonAction");
        Close(() => PictureFinishViewHelper.ShowCompleteAd(_paintInfo));
        PictureFinishViewHelper.OnClickContinue(_paintInfo, PicturePopupType.Finishing);
    }

    private void Close(Action? then)
    {
        _isClosed = true;
        PictureFinishViewHelper.LeavePuzzle(() => MgrUI.instance.Pop(this, () =>
        {
            if (then is not null) LoadingExit.PushLoadingExitIfNeeded(then, false);
        }));
        MgrToast.Clear();
    }

    /// <summary>The theme opens over this page, which then goes.</summary>
    private void ClickTag(CmsCategoryRawMeta row)
    {
        if (_isClosed) return;
        _isClosed = true;
        QelAppLogUtil.LogAppAction("complete_tag_click", QelAppLogUtil.PLATFORM_ES, "tag_name", row.Des);
        QelAppLogUtil.ABLogFeatureAction("feature-7s8bi4gzi", "complete_tag_click", 1);
        PictureFinishViewHelper.ShowCompleteAd(_paintInfo);
        void Open() => CategoryActions.JumpToTodayCategory(row, null);
        bool isBelow = MgrUI.instance.CheckHasUI<CategoryDetailBase>(out _);
        if (isBelow && MgrUI.instance.Pop<CategoryDetailBase>()) QelCoroutineUtil.DispatchAfter(AfterCategory, Open);
        else Open();
        // Not the page's own: the theme soon covers it, and that would be the end of the call.
        Later.After(ThenCloses, () =>
        {
            if (this.Alive()) Close(null);
        });
    }
}
