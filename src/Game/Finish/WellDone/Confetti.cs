namespace QuietPieces.Game.Finish;

/// <summary>A handful of paper, once.</summary>
public sealed class Confetti : Component
{
    private const int Count = 70;
    private const float BesidePicture = 230, Paper = 20;
    private static readonly Color[] Colors = [Tokens.Coral, Tokens.Gold, Tokens.Teal, Color.Parse("#8DBBD6"), Color.Parse("#DE9CB8")];

    /// <param name="empty">Between these it falls straight down, so that it comes over nothing. Without any, it flies up at both sides of the picture.</param>
    public void Throw(IReadOnlyList<(float From, float To)> empty)
    {
        // Clear pixels around it, or its edges would be jagged while it turns.
        const int width = 48, height = 30, margin = 3;
        var paper = new Texture(width + 2 * margin, height + 2 * margin);
        paper.SetPixels(new RectInt(margin, margin, width, height), [.. Enumerable.Repeat(new Color32(255, 255, 255, 255), width * height)]);
        var particles = Owner.Get<Particles>()!;
        particles.Style = new ParticleStyle
        {
            Sprite = new Sprite(paper), Life = (3.5f, 7), Speed = (20, 70), Size = (18, 40), Spin = (-160, 160), Gravity = 130, ColorOverLife = [Color.White, Color.White, Color.White.WithAlpha(0)],
        };
        var random = Dice.Random;
        var area = Transform.Rect;
        for (int i = 0; i < Count; i++)
        {
            // Beside the picture, never over it.
            float aside = MathF.Pow(random.NextSingle(), 0.6f) * BesidePicture;
            float x = i % 2 == 0 ? area.X + aside : area.Right - aside;
            if (empty.Count > 0) x = Within(empty, random.NextSingle());
            particles.Emit(1, new Vector2(x, area.Y + area.Height * (0.3f + random.NextSingle() * 0.9f)), Colors[i % Colors.Length], speed: empty.Count > 0 ? new Vector2(0, -random.Next(20, 70)) : null);
        }
    }

    protected override void OnEnable() => Screen.WindowChanged += Vanish;

    protected override void OnDisable() => Screen.WindowChanged -= Vanish;

    /// <summary>What was empty may not be any more.</summary>
    private void Vanish() => Owner.Get<Particles>()!.Clear();

    /// <summary>The same chance for every place.</summary>
    private static float Within(IReadOnlyList<(float From, float To)> empty, float share)
    {
        float left = share * empty.Sum(static lane => MathF.Max(0, lane.To - lane.From - 2 * Paper));
        foreach (var (from, to) in empty)
        {
            float room = MathF.Max(0, to - from - 2 * Paper);
            if (left <= room) return from + Paper + left;
            left -= room;
        }

        return empty[^1].To - Paper;
    }
}
