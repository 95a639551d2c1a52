/*
 * Tries out the page stack, the dialogs and the toasts from one grid of buttons. Build lays out
 * the two static tables, Dialogs and Toasts, whose actions push through MgrUI or show through
 * MgrToast. The nested pages form a chain: the first opens the second, the second the third, and
 * the third asks a question, so that going back can be tried at several depths.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Pages over one another, every dialog, every toast.</summary>
public sealed class PagesRoom : Room
{
    /// <summary>
    /// Start of the asset paths of the nested pages. RoomPage adds the class name at run time and
    /// the templates add it with nameof, so both sides stay equal when a class is renamed.
    /// </summary>
    private const string Path = "Workbench/Pages/";
    private static readonly PageSourceType Source = PageSourceType.Unknown;

    private static readonly (string Name, Action Open)[] Dialogs =
    [
        ("First page", static () => Pages.Push<FirstPage>(null)),
        ("Question", AskTwice),
        ("Tip", Tip),
        ("Error", Fault),
        ("Request", Request),
        ("Stars", static () => Pages.Push<QelRateAlertUI>(null, new QelRateAlertModel(PageSourceType.RateAlert))),
        ("Consent", static () => GdprAlert.Show("", "", static () => { })),
        ("Card", static () => new StandardAlertBuilder(Source).SetImageMeta("ResArt/Image/PopUpAlert/imgExitAlert").SetTitleMeta("Almost done").SetContentMeta("Only a few pieces are missing.")
            .SetHorizontalButtonBuilders(Close("Leave", ButtonStyle.Normal), Close("Go on", ButtonStyle.Highlight)).Build()),
    ];

    private static readonly Action[] Toasts =
    [
        Toast<ToastBottomError>, Toast<ToastCenterError>, Toast<ToastNoWifiTips>, Toast<ToastSyncDataTips>, Toast<ToastSurveyTips>, Toast<ToastUIDoneTips01>, Toast<ToastUIDoneTips01_2>,
        Toast<ToastUIDoneTips01_3>, Toast<ToastUIDoneTips02>, Toast<ToastUIDoneTips02_2>, Toast<ToastUIDrawingTips01>, Toast<ToastUIDrawingTips02>, Toast<ToastUIDrawingGuide03>,
        Toast<ToastUIDrawingGuide04>, Toast<ToastDragSwitchTips03_1>, Toast<ToastDragSwitchTips03_2>,
    ];

    private static MgrUI Pages => MgrUI.instance;

    /// <summary>
    /// The first entry opens a page filled by Build; the other three push their dialog directly.
    /// </summary>
    public override IEnumerable<(string Name, Action Open)> Entries =>
        [("Pages", () => DebugRoomPage.Open(Name, Build)), ("Tip", Tip), ("Error", Fault), ("Request", Request)];

    public override void Build(SceneObject page)
    {
        RoomWorld.BeginPages();
        // Three to a row, counted from the middle column. Index 4 gives column 0 and row 1, so it
        // sits at x 0, y -220. The eight dialogs take three rows, the last at -380, which leaves
        // the space from -620 on to the toasts.
        for (int i = 0; i < Dialogs.Length; i++) page.Button(Dialogs[i].Name, 440, 120, Dialogs[i].Open).At(Anchor.Top, (i % 3 - 1) * 480, -60 - i / 3 * 160);
        // Four to a row, with 1.5 taken off to centre an even number of columns: index 5 lands at
        // x -180, y -760.
        for (int i = 0; i < Toasts.Length; i++) page.Button($"Toast {i + 1}", 320, 100, Toasts[i], Tokens.Coral).At(Anchor.Top, (i % 4 - 1.5f) * 360, -620 - i / 4 * 140);
    }

    private static void Tip() => Pages.Push<PopupAlertTip>(
        null, new PopupAlertTipModel(Source, "A tip", "Corner pieces are the ones with two straight edges.", "Good to know", true));

    private static void Fault() => Pages.Push<PopupAlertError>(null, "Something didn't work.");

    private static void Request() => Pages.Push<PopupAdTrackingRequestAlert>(null, new PopupAdTrackingRequestAlertModel(
        Source, "May we?", "The buttons leave it open. The cross closes it.", "No", "Yes", false, null, null, null));

    /// <summary>
    /// The last argument is the action that asks again. It pushes a second PopupAlert, so the stack
    /// has to cope with two dialogs of one type in a row.
    /// </summary>
    private static void AskTwice() => Pages.Push<PopupAlert>(null, new PopupAlertModel(
        Source, "Delete it?", "The answer asks again.", "Cancel", "Delete", true, null,
        static () => Pages.Push<PopupAlert>(null, new PopupAlertModel(Source, "Really?", "This is another one.", "No", "Yes", true))));

    /// <summary>
    /// Both buttons of the card get this same click, so either answer pops the StandardAlert.
    /// </summary>
    private static ButtonBuilder Close(string text, ButtonStyle style) => new ButtonBuilder().SetText(text).SetButtonStyle(style).SetOnCLick(static () => Pages.Pop<StandardAlert>());

    /// <summary>
    /// The toast's own type name is its data, which tells apart toasts that look alike.
    /// </summary>
    private static void Toast<T>() where T : BaseToast, new() => MgrToast.ShowToast<T>(new BaseDataToast(typeof(T).Name));

    [Asset(Path + nameof(FirstPage))]
    private static SceneObject FirstTemplate() => Paper(Tokens.Gold);

    [Asset(Path + nameof(SecondPage))]
    private static SceneObject SecondTemplate() => Paper(Tokens.Teal);

    [Asset(Path + nameof(ThirdPage))]
    private static SceneObject ThirdTemplate() => Paper(Tokens.Coral);

    private static SceneObject Paper(Color color) => new SceneObject("Page").Stretch().With<Image>(i => (i.Color, i.Bleeds) = (color, true));

    /// <summary>
    /// Base of the three nested pages. A subclass supplies only Fill; the path comes from its class
    /// name, so a new page also needs a template registered under that name.
    /// </summary>
    private abstract class RoomPage : BaseUI
    {
        public override PageSourceType GetPageName() => Source;

        /// <summary>
        /// GetType gives the concrete class, so for SecondPage the path is
        /// "Workbench/Pages/SecondPage".
        /// </summary>
        protected override string GetPrefabPath() => Path + GetType().Name;

        protected override bool initUI()
        {
            // The content is added to the panel before the base class sets up the page.
            Fill(panel);
            return base.initUI();
        }

        protected abstract void Fill(SceneObject page);

        protected static void Offer(SceneObject page, string name, Action open)
        {
            page.Button(name, 520, 132, open, Tokens.Ink);
            page.Words("Escape goes back", 40, Color.White).Bottom(200);
        }
    }

    private sealed class FirstPage : RoomPage
    {
        protected override void Fill(SceneObject page) => Offer(page, "Second page", static () => Pages.Push<SecondPage>(null));
    }

    private sealed class SecondPage : RoomPage
    {
        protected override void Fill(SceneObject page) => Offer(page, "Third page", static () => Pages.Push<ThirdPage>(null));
    }

    private sealed class ThirdPage : RoomPage
    {
        protected override void Fill(SceneObject page) => Offer(page, "Ask", AskTwice);
    }
}
