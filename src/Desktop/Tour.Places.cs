using System.Globalization;
using QuietPieces.Engine;
using QuietPieces.Base.Ui;
using QuietPieces.Game.Home;
using QuietPieces.Game.Shell;
using QuietPieces.Game.Props;
using QuietPieces.Game.Workbench;
using static QuietPieces.Game.Shell.CanvasMain;

namespace QuietPieces.Desktop;

// The places beside the table: tabs, themes, collections, the settings.
internal sealed partial class Tour
{
    /// <summary>The story's poster comes once, after the first finished puzzle.</summary>
    private const string Poster = "**/FirstSceneGuidePopup/PopupPanel/Bg/Close/Button";
    private const float EntryComes = 2.5f;
    private const int EntryFrames = 40;
    private static readonly (string Name, string Path)[] _places =
        [("theme", "category:2"), ("collection", "gallerytopic:1001|22001"), ("book", "story:22101"), ("days", "dailynew")];

    private static bool IsGiftWaiting => QuestSystem.Instance.Tasks.Any(static quest => quest.Status == RequestStatus.Complete);

    private void SeeThePlaces()
    {
        foreach (var (name, path) in _places)
        {
            var home = MgrUI.instance.GetTopSlide();
            OpenUrlRouter.DoHandleJump(path, null);
            Until(static () => Hands.Find("**/OpenUrlLoadingPage(Clone)") is not null);
            Until(static () => MgrUI.instance.PopCount == 0);
            Rest(1.5f);
            // A place of a feature that is switched off opens nothing.
            if (MgrUI.instance.GetTopSlide() == home) continue;
            Station(name);
            Repeat(static () => true, () => _hands.Key(Key.Escape), () => MgrUI.instance.GetTopSlide() == home);
        }

        foreach (var (kind, name) in new[] { (TabType.Daily, "calendar"), (TabType.Story, "chapters"), (TabType.MyArt, "puzzles") })
        {
            if (GetMenuBtn(kind) is null) continue;
            Choose(kind);
            Station(name);
        }

        Choose(TabType.Today);
        Click("**/BtnImage", static () => Hands.CanTouch("**/Top/BtnClose"));
        Rest(1);
        Station("settings");
        Click("**/Top/BtnClose", static () => Hands.CanTouch("**/BtnImage"));
    }

    /// <summary>What no player meets, each entry as it opens in the running game.</summary>
    private void SeeEverything()
    {
        string folder = Path.Combine(_folder, "debug");
        Directory.CreateDirectory(folder);
        foreach (var (i, line) in DebugMenu.Lines().ToList().Index())
        {
            DebugMenu.Visit(line);
            // On a busy machine little happens in that time.
            int there = Clock.Frame + EntryFrames;
            Rest(EntryComes);
            Until(() => Clock.Frame >= there);
            LookAround();
            string name = string.Concat($"{line.Group}, {line.Name}".Split(Path.GetInvalidFileNameChars().Concat([':', '?', '/']).ToArray()));
            File.WriteAllBytes(Path.Combine(folder, string.Create(CultureInfo.InvariantCulture, $"{i + 1:000} {name}.png")), _host.Window.Picture());
            Repeat(static () => true, () => _hands.Key(Key.Escape), static () => DebugMenu.IsListed);
            // The next one may be of the same kind.
            Until(static () => !MgrUI.instance.IsMoving);
        }

        DebugMenu.Close();
        Rest(1);
    }

    private void Choose(TabType kind)
    {
        var tab = GetMenuBtn(kind)!;
        var touch = tab.Owner.Find("Touch")!;
        Repeat(() =>
        {
            if (Hands.CanTouch(Poster)) _hands.Click(Poster);
            return Hands.Seen(touch.Name).Contains(touch);
        }, () => _hands.Click(touch), () => tab.Page is { Owner.ActiveInScene: true });
        Rest(2);
    }

    /// <summary>A speaker among the pictures lets them stand for a moment first.</summary>
    private void BackToTheHome()
    {
        HearThemOut();
        Rest(2);
        HearThemOut();
        ToTheTop();
    }

    /// <summary>The first finished picture of a day brings a gift, on its page or when the player is back. The poster comes where there is none.</summary>
    private void HearThemOut()
    {
        bool isSeen = false;
        Repeat(static () => true, () =>
        {
            if (Hands.CanTouch("**/ClaimGift(Clone)/PopupPanel/ClaimDoubleButton"))
            {
                if (!isSeen) Station("gift");
                isSeen = true;
                _hands.Click("**/ClaimGift(Clone)/PopupPanel/ClaimDoubleButton");
            }
            else if (Hands.CanTouch("**/ContinueBtn"))
            {
                _hands.Click("**/ContinueBtn");
            }
            else if (Hands.CanTouch(Poster))
            {
                Station("poster");
                _hands.Click(Poster);
            }
        }, static () => !IsGiftWaiting && MgrUI.instance.PopCount == 0 && !Hands.CanTouch(Poster) && Hands.Seen("PictureItem").Count > 0);
    }
}
