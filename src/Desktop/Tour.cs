using System.Globalization;
using QuietPieces.Game.Pictures;
using QuietPieces.Base.Core;
using QuietPieces.Game.Play;
using QuietPieces.Game.Puzzle;
using QuietPieces.Base.Ui;
using QuietPieces.Game.Gallery;
using QuietPieces.Game.Thumbnails;
using QuietPieces.Game.Workbench;

namespace QuietPieces.Desktop;

/// <summary>Walks the whole road by itself, saves a picture at every station, and measures on the way.</summary>
internal sealed partial class Tour
{
    private const float Stroke = 0.15f;

    /// <summary>A busy machine takes its time, and it isn't the tour's task to judge that.</summary>
    private const float Patience = 120;
    private const float AgainAfter = 2;
    private const int MostTries = 10;
    private readonly DesktopHost _host;
    private readonly string _folder;
    private readonly Hands _hands;
    private readonly PuzzleHand _hand;
    private readonly List<string> _met = [];
    private double _nextLook;
    private int _stations;

    public Tour(DesktopHost host, string folder)
    {
        (_host, _folder) = (host, folder);
        _hands = new Hands(Frame);
        _hand = new PuzzleHand(_hands, Rest);
        Directory.CreateDirectory(folder);
    }

    private static JigsawMetaMgr Puzzle => PuzzleHand.Puzzle!;

    /// <summary>The pictures below the banner: what lies on one of its cards comes and goes. A picture of the book leads to the next one, not back.</summary>
    private static List<SceneObject> Pictures =>
    [
        .. Hands.Seen("PictureItem").Where(static one => one.Parent?.Name != "Print"
            && one.Get<PictureItem>()?.PictureMeta is { } picture && !StoryModelControl.Instance.CheckIsStoryModelPicture(picture.GetID())),
    ];

    public void Walk()
    {
        Until(static () => Hands.Find("**/Splash(Clone)") is not null);
        Rest(0.4f);
        Station("splash");
        Until(static () => Hands.Seen("PictureItem").Count > 0);
        MeasureStart();
        WatchPages();
        Rest(1.5f);
        Station("home");
        PlayOnePart();
        PlayToTheEnd();
        SeeThePlaces();
        SeeMore();
        MeasurePlay();
        // Last, because its entries leave the game as they like.
        if (QelAppCnfManager.IsDebug) SeeEverything();
        TellWhatWasNeverShown();
    }

    private void PlayOnePart()
    {
        Choose(1, JigsawDifficulty.Count144);
        Station("difficulty");
        ClickStart();
        Rest(0.3f);
        Station("loading");
        Begin();
        int part = Puzzle.Fragment!.GetMetaIDs().Count;
        _hand.Place(part / 2, Stroke);
        Rest(0.5f);
        Station("board");
        Visit("cloth", static () => MgrUI.instance.GetTopPopup() is not null, static () => Hands.Seen("ThemeBtn").FirstOrDefault());
        for (int tries = 0; tries < MostTries && Puzzle.FinishedCount < part; tries++) _hand.Place(part - Puzzle.FinishedCount, Stroke);
        Until(static () => Hands.Find("**/JigsawStageCompleteAlert(Clone)") is { ActiveInScene: true });
        Rest(1.5f);
        Station("part");
        Until(static () => MgrUI.instance.PopCount == 0);
        Leave();
    }

    private void PlayToTheEnd()
    {
        Choose(0, JigsawDifficulty.Count36);
        ClickStart();
        Begin();
        for (int tries = 0; tries < MostTries && PuzzleHand.Puzzle is { } left && left.FinishedCount < left.PieceCount; tries++)
        {
            _hand.Place(left.PieceCount, Stroke);
        }

        Rest(0.7f);
        Station("complete");
        Until(static () => Hands.CanTouch("**/ContinueBtn"));
        Rest(1);
        Station("finish");
        BackToTheHome();
        Rest(1);
    }

    /// <summary>Of the home, in the order in which the tour met them. One that isn't in sight is looked for further down: the small screen shows few.</summary>
    private SceneObject? Picture(int number)
    {
        static string Id(SceneObject one) => one.Get<PictureItem>()!.PictureMeta!.GetID();
        var seen = Pictures;
        _met.AddRange(seen.Select(Id).Except(_met).ToArray());
        if (_met.Count > number && seen.Find(one => Id(one) == _met[number]) is { } there) return there;
        if (Clock.Real < _nextLook) return null;
        _hands.Wheel(Middle, -1);
        _nextLook = Clock.Real + 1;
        return null;
    }

    private void ToTheTop()
    {
        _hands.Wheel(Middle, Notches);
        Rest(1);
    }

    /// <summary>Opens the choice of pieces of a picture on the home.</summary>
    private void Choose(int picture, JigsawDifficulty difficulty)
    {
        Until(() => Picture(picture) is not null);
        Rest(0.5f);
        Open("**/BtnStart", () => Picture(picture));
        var wheel = Hands.Find("**/Selector")!.Get<JigsawSelectorControl>()!;
        wheel.SetDifficulty(difficulty);
        wheel.Refresh();
        Rest(1);
    }

    /// <summary>The board can be played. The very first one explains itself.</summary>
    private void Begin()
    {
        Until(static () => PuzzleHand.Puzzle is not null && MgrUI.instance.PopCount == 0);
        Rest(2);
        if (Hands.Find("**/JigsawGuideAlert(Clone)") is null) return;
        Station("guide");
        Click("**/JigsawGuideAlert(Clone)/PopupPanel/Button", static () => Hands.Find("**/JigsawGuideAlert(Clone)") is null);
        Rest(1);
    }

    private void ClickStart() => Click("**/BtnStart", static () => !Hands.CanTouch("**/BtnStart"));

    private void Leave()
    {
        Rest(1);
        Repeat(static () => PuzzleHand.Puzzle is not null, () => _hands.Key(Key.Escape), static () => Hands.Seen("PictureItem").Count > 0);
        Rest(1);
        ToTheTop();
    }

    /// <summary>Clicks on something until the other can be touched.</summary>
    private void Open(string path, Func<SceneObject?> by) =>
        Repeat(() => by() is not null, () => _hands.Click(by()!), () => Hands.CanTouch(path));

    private void Click(string path, Func<bool> done) => Repeat(() => Hands.CanTouch(path), () => _hands.Click(path), done);

    /// <summary>Again until it helps: what is done during a frame that took too long, or while a page moves, doesn't count.</summary>
    private void Repeat(Func<bool> canAct, Action act, Func<bool> done, float atMost = Patience)
    {
        double next = 0;
        Until(() =>
        {
            if (done()) return true;
            if (Clock.Real < next || !canAct()) return false;
            act();
            next = Clock.Real + AgainAfter;
            return false;
        }, atMost);
    }

    private void Rest(float seconds)
    {
        for (double end = Clock.Real + seconds; Clock.Real < end;) Frame();
    }

    private void Frame()
    {
        _host.Frame();
        _frames.Add(_host.FrameMs);
    }

    private void Until(Func<bool> test, float atMost = Patience)
    {
        for (double end = Clock.Real + atMost; !test(); Frame())
        {
            if (Clock.Real <= end) continue;
            Station("lost");
            throw new TimeoutException(string.Create(CultureInfo.InvariantCulture, $"The tour waits in vain at station {_stations}"));
        }
    }

    private void Station(string name)
    {
        LookAround();
        File.WriteAllBytes(Path.Combine(_folder, $"{++_stations:00}-{name}.png"), _host.Window.Picture());
    }
}
