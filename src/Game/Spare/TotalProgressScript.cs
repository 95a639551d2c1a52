using System.Globalization;

namespace QuietPieces.Game.Spare;

public enum ProgressStyle
{
    ProgressPanelSurround,
    ProgressPanelFill,
    ProgressPanelBar,
    ProgressPanelGiftBar,
}

/// <summary>How far a picture has come, with presents along the way.</summary>
public sealed partial class TotalProgressScript : Component
{
    [Setting] public Image progressBar = null!;
    [Setting] public Label progressText = null!;
    [Setting] public Image? giftImage;
    [Setting] public Particles? loopParticleTemplate, playParticleTemplate;

    /// <summary>From here on the words lie on the fill.</summary>
    [Setting] public float progressTextColorChangeThresholdPercent = 65;
    [Setting] private ProgressStyle _progressStyle;
    private readonly List<(float At, GiftIconView View)> _giftImages = [];

    public enum GiftIconType
    {
        Common,
        Gift,
        Coin,
    }

    public ProgressStyle Style => _progressStyle;

    /// <summary>As the settings want it.</summary>
    public static TotalProgressScript? ChooseProgressBarStyle(SceneObject page, SceneObject penScroll) => Create(
        QelXMaster.GameConfigIntValue("zun_color_process_ui", 1) switch
        {
            3 => ProgressStyle.ProgressPanelBar,
            4 => ProgressStyle.ProgressPanelGiftBar,
            2 => ProgressStyle.ProgressPanelFill,
            _ => ProgressStyle.ProgressPanelSurround,
        },
        page, penScroll);

    /// <summary>The bar belongs to the tray, all others to the page.</summary>
    public static TotalProgressScript? Create(ProgressStyle style, SceneObject page, SceneObject penScroll)
    {
        bool inTray = style == ProgressStyle.ProgressPanelBar;
        var panel = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(Folder + style), inTray ? penScroll : page);
        if (panel is null) return null;
        panel.SiblingIndex = inTray ? penScroll.Find("Viewport")?.SiblingIndex ?? 0 : penScroll.SiblingIndex;
        return panel.Get<TotalProgressScript>();
    }

    public void Init()
    {
        Owner.Get<QelMultiScreen>()?.Refresh();
        progressText.Color = UIColorHelper.BlackVnt1;
        UpdateLocation();
        _giftImages.Clear();
    }

    public void UpdateLocation()
    {
        switch (_progressStyle)
        {
            case ProgressStyle.ProgressPanelGiftBar:
                if (CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay) is not { } layout) return;
                var screen = Owner.Part<QelMultiScreen>();
                var data = screen.ReadData(QelMultiScreen.ReadRectProfileValue());
                screen.OverrideRect(data with { Position = new(0, layout.GetTopCenterY() + data.DesignRect.Height / 2) });
                break;
            case ProgressStyle.ProgressPanelBar:
                Transform.AnchoredPosition = Vector2.Zero;
                break;
            default:
                float top = _Global.SafeTopOriginal;
                Transform.AnchoredPosition = new(0, top > 0 ? Transform.Rect.Height / 2 - top - 57 : _Global.IsPad ? -80 : -70);
                break;
        }
    }

    public void SetProgress(int progressCount, int total)
    {
        if (!Owner.ActiveInScene) return;
        progressBar.FillAmount = (float)progressCount / total;
        float percentage = QelUtils.Calculate2DecimalProgress(progressCount, total);
        progressText.Text = percentage.ToString(CultureInfo.InvariantCulture) + (_progressStyle == ProgressStyle.ProgressPanelGiftBar ? "%" : "<size=24>%</size>");
        if (_progressStyle == ProgressStyle.ProgressPanelFill)
            progressText.Color = percentage >= progressTextColorChangeThresholdPercent ? Color.White : UIColorHelper.BlackVnt1;
    }

    /// <summary>One at each of these parts of the way.</summary>
    public void InitGiftImage(float[] progresses, GiftIconType type)
    {
        if (giftImage is null) return;
        bool bar = _progressStyle == ProgressStyle.ProgressPanelBar;
        string sprite = "ResArt/Image/Common/iconGiftBoxSmall";
        float y = giftImage.Transform.AnchoredPosition.Y;
        if (bar) (sprite, y) = type switch
        {
            GiftIconType.Common => ("ResArt/Image/Other/iconProgressMark", 84.5f),
            GiftIconType.Gift or GiftIconType.Coin => ("ResArt/Image/Other/imgGift", 97.5f),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
        foreach (var (_, view) in _giftImages) view.Icon.Owner.Destroy();
        _giftImages.Clear();
        foreach (float at in progresses)
        {
            var icon = giftImage.Owner.Clone(bar ? Owner : progressBar.Owner).Part<Image>();
            icon.Sprite = StaticResourceLoader.Load<Sprite>(sprite);
            if (bar) icon.SetNativeSize();
            icon.Transform.AnchoredPosition = new(bar ? _Global.CanvasWidth * (at - 0.5f) : progressBar.Transform.Rect.Width * at, y);
            var view = new GiftIconView(icon);
            view.CreateParticle(loopParticleTemplate, playParticleTemplate);
            icon.Owner.Active = true;
            _giftImages.Add((at, view));
        }
    }

    /// <summary>What was passed is gone.</summary>
    public void SetGiftImageVisible(float progress)
    {
        foreach (var (at, view) in _giftImages) view.SetVisible(progress < at, isFade: false);
    }

    public void ShowIconAnim(int index, Action? callback)
    {
        if (_progressStyle != ProgressStyle.ProgressPanelGiftBar)
        {
            callback?.Invoke();
            return;
        }

        var view = _giftImages[index].View;
        DailyPictureProgressToastView.TweenIconImage(view.Icon.Transform).BindTo(view.Icon).OnComplete(() => callback?.Invoke());
        view.Emit();
    }

    public void Hide(int index, bool isFade) => _giftImages[index].View.SetVisible(false, isFade);

    protected override void OnDestroy() => this.StopRoutines();

    public sealed class GiftIconView(Image icon)
    {
        private const float Seconds = 0.3f;
        private Particles? _loopParticle, _playParticle;
        private Tween? _fade;

        public Image Icon { get; } = icon;

        public void SetVisible(bool isVisible, bool isFade)
        {
            _fade?.Kill();
            if (!isFade)
            {
                Icon.Owner.Active = isVisible;
                Icon.SetAlpha(1);
                return;
            }

            if (isVisible)
            {
                Icon.Owner.Active = true;
                Icon.SetAlpha(0);
                _fade = Icon.FadeTo(1, Seconds).Ease(Ease.InCubic);
            }
            else
            {
                Stop();
                _fade = Icon.FadeTo(0, Seconds).Ease(Ease.OutCubic).OnComplete(() => Icon.Owner.Active = false);
            }
        }

        public void Emit()
        {
            _playParticle?.Play();
            _loopParticle?.Play();
        }

        public void Stop()
        {
            _playParticle?.Stop();
            _loopParticle?.Stop();
        }

        public void CreateParticle(Particles? loopParticle, Particles? playParticle) => (_loopParticle, _playParticle) = (Own(loopParticle), Own(playParticle));

        private Particles? Own(Particles? template) => template is null ? null : template.Owner.Clone(Icon.Owner).Show().Get<Particles>();
    }
}
