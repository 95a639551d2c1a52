namespace QuietPieces.Game.CorePlay;

/// <summary>Buttons that stand in the corners of a play page.</summary>
public static class Widget
{
    /// <summary>Leads out of the page.</summary>
    public sealed class BackButton : CornerWidget
    {
        private SceneObject? _button;

        public SceneObject Button => _button ??= Owner.Find("BackBtn")!;

        public override CorePlayButtonLayoutPosition GetLayoutPosition() => CorePlayButtonLayoutPosition.TopLeft;

        public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.BackButton;
    }
}

/// <summary>A button that its corner places.</summary>
public abstract class CornerWidget : Component, ICorePlayButtonLayout
{
    public void Init() => CorePlayButtonLayoutManager.GetInstance(CorePlayButtonLayoutName.CorePlay)?.Add(this);

    public void SetParent(RectTransform parent) => Owner.SetParent(parent.Owner);

    public void SetPosition(Vector2 position) => CorePlayButtonLayoutHelper.Place(GetLayoutPosition(), Transform, position);

    public abstract CorePlayButtonLayoutPosition GetLayoutPosition();

    public abstract CorePlayButtonLayoutPositionPriority GetPriority();

    public Vector2 GetSize() => Transform.Rect.Size;

    public virtual void OnWindowChanged() { }
}

/// <summary>Leads back to the whole picture.</summary>
public sealed class LocatePanel : CornerWidget
{
    public const string Template = "Prefab/CorePlay/LocatePanel";

    public void Shown(bool show)
    {
        if (Owner.Active != show) Owner.Active = show;
    }

    public void AddClickListener(Action call) => MgrInput.Get(Owner.Find("PositionBackBtn")!).onClick += _ => call();

    public override CorePlayButtonLayoutPosition GetLayoutPosition() =>
        PropPanel.GetPropPositionType() == PropPositionType.BottomRight ? CorePlayButtonLayoutPosition.BottomLeft : CorePlayButtonLayoutPosition.BottomRight;

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.Scale;

    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = new SceneObject(nameof(LocatePanel)).Size(Tokens.PlayButton, Tokens.PlayButton).With<LocatePanel>();
        root.Child("PositionBackBtn").RoundButton("ResArt/Image/Icons/arrowsOut", Tokens.PlayButton, 48);
        return root;
    }
}

/// <summary>Music on and off, while playing.</summary>
public sealed class SoundButtonPanel : CornerWidget
{
    public const string Template = "Prefab/CorePlay/SoundButtonPanel";
    private const string Music = "zun_core_play_bgm_music";
    [Setting] public SceneObject _button = null!;

    public new void Init()
    {
        MgrInput.Get(_button).onClick = _ => ButtonClicked();
        MusicIconSwitch(AudioManager.Instance.IsPlayerMusicOn());
        Owner.Active = ConfigPM.Switch.music_switch;
        AudioManager.Instance.PlayWithKey(Music, isBgm: true);
        if (ConfigPM.Switch.music_switch) base.Init();
    }

    public void MusicIconSwitch(bool isMusicOn) =>
        (Owner.Part<SceneObject>("ImageForegroundOn").Active, Owner.Part<SceneObject>("ImageForegroundOff").Active) = (isMusicOn, !isMusicOn);

    public void ButtonClicked()
    {
        bool wasOn = AudioManager.Instance.IsPlayerMusicOn();
        AudioManager.Instance.SetMusicSwitch(!wasOn);
        if (wasOn) AudioManager.Instance.StopBGM();
        else AudioManager.Instance.PlayWithKey(Music, isBgm: true);
        MusicIconSwitch(!wasOn);
        QelAppLogUtil.LogAppAction(wasOn ? "painting_music_switch_close" : "painting_music_switch_open", QelAppLogUtil.PLATFORM_ES);
    }

    public override CorePlayButtonLayoutPosition GetLayoutPosition() => CorePlayButtonLayoutPosition.TopLeft;

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.Music;

    protected override void OnDestroy() => AudioManager.Instance.StopBGM();

    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = new SceneObject(nameof(SoundButtonPanel)).Size(Tokens.PlayButton, Tokens.PlayButton).CardLook(Tokens.PlayButton / 2).With<PressLook>();
        root.Child("ImageForegroundOff").Icon("ResArt/Image/Icons/musicOff", 48, UIColorHelper.BlackVnt1);
        root.Child("ImageForegroundOn").Icon("ResArt/Image/Icons/musicOn", 48, Tokens.Teal);
        return root.With<SoundButtonPanel>(b => b._button = root);
    }
}

/// <summary>The place of a banner. Touches on it reach nothing below.</summary>
public sealed class BannerADPanel : Component, IDrag, IPointerClick
{
    public const string Template = "Prefab/CorePlay/BannerADPanel";

    public void Init()
    {
        UpdateSize();
        VantorAdUtil.Instance.AddBannerAdStatusListener(OnStatus);
    }

    public void UpdateSize() => Transform.SizeDelta = Transform.SizeDelta with { Y = LayoutInfoHelper.BottomAdHeight(false) };

    public void Release() => VantorAdUtil.Instance.RemoveBannerAdStatusListener(OnStatus);

    public void OnDrag(PointerEvent e) { }

    public void OnPointerClick(PointerEvent e) { }

    private void OnStatus(bool shown) => UpdateSize();

    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = new SceneObject(nameof(BannerADPanel)).With<Empty4Raycast>().With<BannerADPanel>();
        var rect = root.Transform;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot, rect.AnchoredPosition, rect.SizeDelta) = (Vector2.Zero, Vector2.UnitX, new(0.5f, 0), Vector2.Zero, Vector2.Zero);
        return root;
    }
}
