namespace QuietPieces.Game.Workbench;

/// <summary>Every clip by its name, fifty at once, music, and what has ended.</summary>
public sealed class SoundRoom : Room
{
    private const int MostVoices = 50;
    private readonly List<AudioSource> _voices = [];
    private Label? _ended;
    private int _count;

    public override void Build(SceneObject page)
    {
        var clips = Assets.LoadAll<AudioClip>("ResArt/Audio");
        AudioClip[] sounds = [.. clips.Where(c => c.Length < 10)];
        for (int i = 0; i < sounds.Length; i++)
        {
            var clip = sounds[i];
            page.Button(clip.Name.Replace("jigsaw_", "").Replace("complete_bonus", "bonus").Replace("zun_", "").Replace("_audio", "").Replace('_', ' '), 460, 96, () => Play(page, clip))
                .At(Anchor.TopLeft, 60 + i % 3 * 478, -40 - i / 3 * 116);
        }

        var music = page.Child("Music").Add<AudioSource>();
        (music.Clip, music.Loop) = (clips.FirstOrDefault(c => c.Length >= 10), true);
        page.Button("Music", 460, 112, () =>
        {
            if (music.Playing) music.Pause();
            else if (music.Time > 0) music.Resume();
            else music.Play();
        }, Tokens.Gold).At(Anchor.BottomLeft, 60, 170);
        page.Button("50 at once", 460, 112, () =>
        {
            for (int i = 0; i < MostVoices; i++) Play(page, sounds[i % sounds.Length]);
        }, Tokens.Coral).At(Anchor.BottomLeft, 538, 170);
        page.Button("Silence", 460, 112, () => _voices.ForEach(v => v.Stop()), Tokens.Soft).At(Anchor.BottomLeft, 1016, 170);
        _ended = page.Words("Nothing has ended yet", 36, Tokens.Soft).Size(1400, 60).Bottom(60).Get<Label>();
    }

    private void Play(SceneObject page, AudioClip clip)
    {
        var voice = _voices.Find(v => !v.Playing);
        if (voice is null)
        {
            _voices.Add(voice = page.Child("Voice").Add<AudioSource>());
            voice.Ended += () => _ended!.Text = $"{voice.Clip!.Name} ended, {++_count} so far";
        }

        voice.Clip = clip;
        voice.Play();
    }
}
