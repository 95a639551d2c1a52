namespace QuietPieces.Story;

/// <summary>The fireworks around a finished scene. The card's clip sets them off.</summary>
public sealed class SceneFinishAniControl : Component
{
    public const string Appear = "SceneFinishAppear";
    private Particles? _finishFirework1, _finishFirework2, _finishFirework3, _storyFinishStay, _storyFinishTick;

    public void PlayFinishFirework1Particle() => Play(_finishFirework1);

    public void PlayFinishFirework2Particle() => Play(_finishFirework2);

    public void PlayFinishFirework3Particle() => Play(_finishFirework3);

    public void PlayStoryFinishStayParticle() => Play(_storyFinishStay);

    public void PlayStoryFinishTickParticle() => Play(_storyFinishTick);

    protected override void OnAwake()
    {
        _finishFirework1 = Find("FinishFirework1");
        _finishFirework2 = Find("FinishFirework2");
        _finishFirework3 = Find("FinishFirework3");
        _storyFinishStay = Find("StoryFinishStay");
        _storyFinishTick = Find("SceneImageBg/StoryFinishTick");
        var clips = Owner.Get<ClipPlayer>()!;
        clips.On(nameof(PlayFinishFirework1Particle), PlayFinishFirework1Particle);
        clips.On(nameof(PlayFinishFirework2Particle), PlayFinishFirework2Particle);
        clips.On(nameof(PlayFinishFirework3Particle), PlayFinishFirework3Particle);
        clips.On(nameof(PlayStoryFinishStayParticle), PlayStoryFinishStayParticle);
        clips.On(nameof(PlayStoryFinishTickParticle), PlayStoryFinishTickParticle);

        Particles? Find(string path)
        {
            var found = Owner.Find("Content/" + path)?.Get<Particles>();
            found?.Pause();
            return found;
        }
    }

    protected override void OnEnable() => Owner.Get<ClipPlayer>()!.Play(Appear);

    private static void Play(Particles? particles)
    {
        if (particles is null) return;
        particles.Owner.Active = true;
        particles.Play();
    }
}
