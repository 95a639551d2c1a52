namespace QuietPieces.Game.Puzzle;

/// <summary>What a puzzle is played with: the picture, its colours, its record and the running puzzle.</summary>
public sealed class JigsawResource : IResource, IColorRender
{
    private const int Domain = 1801;
    private const float KeepSeconds = 2;
    private Lazy<PieceOutlines>? _outlines;

    public JigsawResource(JigsawPictureMeta picture) => (JigsawPictureMeta, DataReport) = (picture, picture.DataReport);

    public JigsawPictureMeta JigsawPictureMeta { get; }

    public Texture? DisplayTexture { get; private set; }

    /// <summary>The picture as a drawing, for the ground of a story's board.</summary>
    public Texture? Sketch { get; set; }

    /// <summary>The cut picture. Null until it is baked, and for a finished one that is only shown.</summary>
    public PieceSheet? Sheet { get; private set; }

    public JigsawImageData? JigsawImageData { get; set; }

    public JigsawMetaMgr? JigsawMgr { get; private set; }

    public JigsawDataReport DataReport { get; }

    /// <summary>The pages after the puzzle go on showing the picture, and free it themselves.</summary>
    public bool IsTextureKept { get; set; }

    private IJigsawShapeInfo Shape => ((JigsawDifficultyInfo)(JigsawDifficulty)JigsawPictureMeta.Difficult).GetPictureInfo();

    public JigsawResource SetTexture(Texture? texture)
    {
        if (texture == null)
        {
            QelLog.LogFatal(Domain, "set texture, original texture is null", FatalLevel.Normal);
            throw new InvalidDataException("The picture is missing");
        }

        DisplayTexture = texture;
        texture.Name = "DisplayTexture";
        return this;
    }

    public JigsawResource SetJigsawMgr(JigsawMetaMgr mgr)
    {
        JigsawMgr = mgr;
        DataReport.SetJigsawMgr(mgr);
        return this;
    }

    /// <summary>The picture will be cut: its pieces' outlines are read while it is still being decoded.</summary>
    public void ExpectBaking()
    {
        var shape = Shape;
        var outlines = _outlines = new(() => new PieceOutlines(shape));
        Background.Run(() => { _ = outlines.Value; });
    }

    /// <summary>It won't be cut after all. Outlines are large, so they don't wait for a collection.</summary>
    public void ExpectNoBaking()
    {
        if (_outlines is not { } unused) return;
        _outlines = null;
        Background.Run(() => unused.Value.Dispose());
    }

    /// <summary>Cuts the picture, off the main thread. For play only, and best behind the loading page.</summary>
    public async Task BakeAsync()
    {
        if (DisplayTexture is not { } picture || Sheet is not null) return;
        var outlines = _outlines;
        _outlines = null;
        var sheet = await PieceSheet.BakeAsync(picture, Shape, outlines);
        if (DisplayTexture == null || Sheet is not null) sheet.Dispose();
        else Sheet = sheet;
    }

    /// <summary>The play page reads what it needs by name.</summary>
    public object? GetResource() => null;

    public bool Ready() => true;

    public Color MainColorWithBubbleAnimation() => (JigsawImageData ?? JigsawImageData.Default).GetColor(0);

    public Color SecondColorWithBubbleAnimation() => (JigsawImageData ?? JigsawImageData.Default).GetColor(1);

    /// <summary>The picture stays a little longer: the page that shows it may still be leaving.</summary>
    public void Release()
    {
        ExpectNoBaking();
        if (JigsawMgr is { PuzzlePage: null } neverPlayed)
        {
            // It holds the saved game, and comes back here when it lets go.
            JigsawMgr = null;
            neverPlayed.Release();
            return;
        }

        // Reports keep the last picture until the next one opens; its puzzle may go.
        DataReport.SetJigsawMgr(null);
        JigsawMgr = null;
        JigsawImageData = null;
        var (texture, sketch, sheet) = (DisplayTexture, Sketch, Sheet);
        (Sketch, Sheet) = (null, null);
        QelCoroutineUtil.DispatchAfter(KeepSeconds, () =>
        {
            sheet?.Dispose();
            sketch?.Dispose();
            if (texture != null && !IsTextureKept) texture.Dispose();
        });
    }
}
