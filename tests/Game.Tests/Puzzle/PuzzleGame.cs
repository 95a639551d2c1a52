namespace QuietPieces.Game.Tests;

/// <summary>A puzzle on its bare page, headless. It can be closed, and the whole game can quit, be killed and start again.</summary>
internal sealed class PuzzleGame : IDisposable
{
    private readonly string _folder = Path.Combine(Path.GetTempPath(), "quiet-pieces-test", Guid.NewGuid().ToString("N"));
    private readonly bool _rotate;

    public PuzzleGame(JigsawDifficulty difficulty, bool rotate = false, ScreenProfile? profile = null, int seed = 1)
    {
        (Difficulty, _rotate) = (difficulty, rotate);
        Host = new HeadlessHost(new() { Start = Open, DataDir = _folder, Profile = profile ?? ScreenProfile.Tablet, Seed = seed });
    }

    public HeadlessHost Host { get; }

    public JigsawDifficulty Difficulty { get; set; }

    public JigsawSlide Page { get; private set; } = null!;

    public JigsawMetaMgr Mgr { get; private set; } = null!;

    public JigsawPictureMeta Record { get; private set; } = null!;

    public string File(string name) => Path.Combine(_folder, "files", "puzzle", "7", name);

    public JigsawItemMeta Piece(int id) => Mgr.FindItemMeta(id)!;

    /// <summary>Where the piece is shown now.</summary>
    public Vector2 OnScreen(int id) => Piece(id).Pen!.Container.Panel2ScreenPos(Piece(id).Pen!.LocalPos);

    public void Close()
    {
        Page.Close();
        Host.Step();
    }

    public void Open()
    {
        if (EventSystem.Current == null) new SceneObject("Events").Add<EventSystem>();
        Workbench.PuzzleRoom.LoadSettings();
        Record = new JigsawPictureMeta(Workbench.PuzzleRoom.PictureOf("7"));
        Record.SetPictureDifficulty((int)Difficulty);
        if (Record.RotateMode != _rotate) Record.RotateMode = _rotate;
        var resource = new JigsawResource(Record).SetTexture(new Texture(64, 64));
        Mgr = new JigsawMetaMgr(Record, resource);
        resource.SetJigsawMgr(Mgr);
        Page = JigsawSlide.Open(resource);
    }

    /// <summary>Out of the tray, and dropped at this place of the board.</summary>
    public void Put(int id, Vector2 place)
    {
        var piece = Piece(id);
        piece.SetLocationStatus(JigsawItemMeta.LocationState.PanelNotFinished);
        Drop(id, place);
    }

    public void Drop(int id, Vector2 place)
    {
        Piece(id).SetPanelPos(place);
        Mgr.Refresh(Piece(id));
    }

    /// <summary>Where every piece is, how it is turned and who it is joined with.</summary>
    public string Describe() => string.Join("\n", Enumerable.Range(0, Mgr.PieceCount).Select(id =>
    {
        var piece = Piece(id);
        string place = piece.LocationStatus == JigsawItemMeta.LocationState.PanelNotFinished ? $"{piece.PanelPos.X:0} {piece.PanelPos.Y:0} with {string.Join(",", piece.GetLinkedMetas().Select(m => m.ID).Order())}" : "";
        return $"{id} {piece.LocationStatus} {(piece.Finished ? 0 : piece.DirectIndex)} {piece.Order} {place}";
    }));

    public void Dispose()
    {
        Host.Dispose();
        if (Directory.Exists(_folder)) Directory.Delete(_folder, recursive: true);
    }
}
