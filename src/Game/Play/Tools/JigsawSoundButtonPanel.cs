namespace QuietPieces.Game.Play;

/// <summary>Music on and off, while playing.</summary>
public sealed class JigsawSoundButtonPanel : AdapterSafeTop, IPaintLifeCallback
{
    private const string Music = "zun_core_play_bgm_music";

    public new void Init()
    {
        PaintLifeBroadcast.Instance.AddLifeCallback(this);
        SetBtnDown(AudioManager.Instance.IsPlayerMusicOn());
        Owner.Active = ConfigPM.Switch.music_switch;
        AudioManager.Instance.PlayJigsawBGM(Music, AudioPlayOpportunity.CorePlay);
        if (Owner.Active) AddToCorner();
    }

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.Music;

    public void OnPageCreate(PaintInfoBase paintInfo) { }

    public void OnPageStart(PaintInfoBase paintInfo) { }

    public void OnPageStop(PaintInfoBase paintInfo)
    {
        if (AudioManager.Instance.ShouldOpportunityPlay(AudioPlayOpportunity.CorePlay)) AudioManager.Instance.StopBGM();
    }

    public void OnPageDestroy(PaintInfoBase paintInfo) { }

    protected override void OnDestroy() => PaintLifeBroadcast.Instance.RemoveLifeCallback(this);

    protected override bool SetIsClickChangeColor() => false;

    protected override void OnClick(bool onDown)
    {
        PieceSounds.PlayEffect("jigsaw_origin_pic_click_audio", true);
        AudioManager.Instance.SetMusicSwitch(onDown);
        if (onDown) AudioManager.Instance.PlayWithKey(Music, isBgm: true);
        else AudioManager.Instance.StopBGM();
        QelAppLogUtil.LogAppAction("set_music_switch", QelAppLogUtil.PLATFORM_ES, "type", onDown ? "music_switch_open" : "music_switch_close");
    }
}
