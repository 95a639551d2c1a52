namespace QuietPieces.Game.Play;

/// <summary>Something that lies over the thumbnail and follows the chosen cut. It is drawn once per change, off the main thread.</summary>
public abstract class JigsawPictureMaskBase : Component
{
    private int _wanted;
    private JigsawDifficultyInfo? _shown;

    private RawImage Image => Owner.Get<RawImage>()!;

    public void SetMaskInfo(JigsawDifficultyInfo info)
    {
        if (info == _shown) return;
        _shown = info;
        Bake(info, ++_wanted).Forget();
    }

    /// <summary>On a worker. Null shows nothing.</summary>
    protected abstract Func<Texture>? Drawing(JigsawDifficultyInfo info);

    protected override void OnDestroy()
    {
        _wanted = -1;
        Image.Texture?.Dispose();
    }

    private async Task Bake(JigsawDifficultyInfo info, int number)
    {
        var drawing = Drawing(info);
        var texture = drawing is null ? null : await Background.Run(drawing);
        if (number != _wanted)
        {
            // Another cut was chosen meanwhile.
            texture?.Dispose();
            return;
        }

        var before = Image.Texture;
        (Image.Texture, Image.Enabled) = (texture, texture is not null);
        before?.Dispose();
    }
}

/// <summary>How the picture will be cut.</summary>
public sealed class JigsawPictureMaskPieceLine : JigsawPictureMaskBase
{
    protected override Func<Texture> Drawing(JigsawDifficultyInfo info) => () => CutLines.Draw(info);
}

/// <summary>Which pieces of the begun game are in their places. Before the first one, and where another game would begin, it shows nothing.</summary>
public sealed class JigsawPictureMaskPieceProgress : JigsawPictureMaskBase
{
    private BegunGames? _begun;

    public void PrepareRawPicture(BegunGames begun) => _begun = begun;

    protected override Func<Texture>? Drawing(JigsawDifficultyInfo info) =>
        _begun?.Placed(info.Difficulty) is { Count: > 0 } placed ? () => CutLines.DrawVeil(info, placed, Tokens.Card.WithAlpha(0.6f)) : null;
}
