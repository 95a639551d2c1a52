using QuietPieces.Game.Ui;
using QuietPieces.Game.Workbench;

namespace QuietPieces.Desktop;

/// <summary>Walks the whole road by itself and saves a picture at every station.</summary>
internal sealed class Tour
{
    private readonly DesktopHost _host;
    private readonly string _folder;
    private readonly Hands _hands;
    private int _stations;

    public Tour(DesktopHost host, string folder)
    {
        (_host, _folder) = (host, folder);
        _hands = new Hands(host.Frame);
        Directory.CreateDirectory(folder);
    }

    public void Walk()
    {
        Until(static () => Hands.Find("**/Splash(Clone)") is not null);
        Rest(0.4f);
        Station("splash");
        Until(static () => Hands.Seen("PictureItem").Count > 0);
        Rest(1.5f);
        Station("home");
        Click("**/BtnImage");
        Until(static () => Hands.CanTouch("**/Top/BtnClose"));
        Rest(1);
        Station("settings");
        Click("**/Top/BtnClose");
        Play(0);
    }

    private void Play(int picture)
    {
        Until(() => Hands.Seen("PictureItem").Count > picture);
        Rest(0.5f);
        _hands.Click(Hands.Seen("PictureItem")[picture]);
        Until(static () => Hands.CanTouch("**/BtnStart"));
        Rest(1);
        Station("difficulty");
        Click("**/BtnStart");
        Rest(0.3f);
        Station("loading");
        Until(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0);
        Rest(1);
        var hand = new PuzzleHand(_hands, Rest);
        hand.Place(PuzzleHand.Puzzle!.PieceCount / 2, 0.15f);
        Rest(0.5f);
        Station("board");
        hand.Place(PuzzleHand.Puzzle.PieceCount, 0.15f);
        Rest(0.7f);
        Station("complete");
        Until(static () => Hands.CanTouch("**/ContinueBtn"));
        Rest(1);
        Station("finish");
        Click("**/ContinueBtn");
    }

    private void Click(string path)
    {
        Until(() => Hands.CanTouch(path));
        _hands.Click(path);
    }

    private void Rest(float seconds)
    {
        for (double end = Clock.Real + seconds; Clock.Real < end;) _host.Frame();
    }

    private void Until(Func<bool> test, float atMost = 30)
    {
        for (double end = Clock.Real + atMost; !test(); _host.Frame())
        {
            if (Clock.Real > end) throw new TimeoutException($"The tour waits in vain behind station {_stations}");
        }
    }

    private void Station(string name) => File.WriteAllBytes(Path.Combine(_folder, $"{++_stations:00}-{name}.png"), _host.Window.Picture());
}
