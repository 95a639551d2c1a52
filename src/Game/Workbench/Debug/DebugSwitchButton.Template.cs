namespace QuietPieces.Game.Workbench;

public sealed partial class DebugSwitchButton
{
    /// <summary>Above pages, dialogs and toasts, below the house card.</summary>
    private const int Order = 880;

    /// <summary>Two columns have room on either side of the button, on a phone, too.</summary>
    private const float CellWidth = 190, CellHeight = 100, Gap = 12;

    /// <summary>As wide as the margin of a page, where nothing else lies.</summary>
    private const float Face = 72;

    private static void Build(SceneObject root)
    {
        var button = root.Child("SwitchButton").Size(Width, Height).At(Anchor.TopLeft, 0, -(_Global.CanvasHeight - Height) / 2);
        button.Child("Face").Size(Face, Face).At(Anchor.Left, 2).Fill(Tokens.Ink.WithAlpha(0.72f), Face / 2)
            .Child("Icon").Icon("ResArt/Image/Icons/gear", 44, Color.White);
        var grid = button.Child("Buttons").Size(Columns * CellWidth + Gap, 4 * CellHeight).At(Anchor.TopLeft).Hide();
        button.With<DebugSwitchButton>(b =>
        {
            b.allButtons = grid.Transform;
            (b.settings, b.dumpAll, b.eventButton, b.audioButton) = (Cell(grid, "Everything"), Cell(grid, "Log"), Cell(grid, "Events"), Cell(grid, "Sounds"));
            (b.configButton, b.showAdButton, b.adTestButton) = (Cell(grid, "Tables"), Cell(grid, "Adverts"), Cell(grid, "Triggers"));
            (b.jiraReport, b.alertButton, b.toastButton) = (Cell(grid, "Report"), Cell(grid, "Alerts"), Cell(grid, "Toasts"));
            Panel(b.alertButton, "DebugShowAlertUI").With<DebugShowAlertUi>();
            Panel(b.toastButton, "DebugShowToastUI").With<DebugShowToastUi>();
        });
    }

    private static SceneObject Cell(SceneObject grid, string name)
    {
        var cell = grid.Child(name).Size(CellWidth, CellHeight).At(Anchor.TopLeft).CardLook(28).With<PressLook>().With<MgrInput>();
        cell.Child("Text").Stretch(Edges.All(12)).Text(name, Tokens.CaptionText, weight: 800).Fitted();
        return cell;
    }

    /// <summary>As large as the screen, so that a list has room to open. A click beside it and Escape close it.</summary>
    private static SceneObject Panel(SceneObject button, string name)
    {
        const float width = 760, height = 300;
        var panel = button.Child(name).Size(_Global.CanvasWidth, _Global.CanvasHeight).At(Anchor.Center)
            .With<Canvas>(static c => (c.OverrideSorting, c.Layer, c.Order) = (true, "Top", Order + 1)).With<Raycaster>();
        panel.Child("Behind").Stretch().With<Empty4Raycast>(static e => e.Bleeds = true).With<MgrInput>().Part<MgrInput>().onClick = _ => panel.Hide();
        panel.Child("Card").Size(width, height).At(Anchor.Center).CardLook();
        panel.Child("Dropdown").Size(width - 80, TablePages.RowHeight).At(Anchor.Center, 0, 64).DropDown();
        panel.Child("EnterBtn").Size(width - 80, TablePages.RowHeight).At(Anchor.Center, 0, -64).Fill(Tokens.Teal, TablePages.RowHeight / 2).With<PressLook>().With<MgrInput>()
            .Child("Text").Stretch().Text("Show", Tokens.BodyText, Color.White, 800);
        return panel.With<ClosesWithEscape>(c => c.Close = () => panel.Hide()).Hide();
    }

    private void Arrange(bool right, bool lower)
    {
        foreach (var (i, button) in Buttons.Index())
        {
            int column = i % Columns, row = i / Columns;
            float x = (right ? Columns - 1 - column : column) * (CellWidth + Gap);
            // Upwards they begin beside the button itself.
            button.Transform.AnchoredPosition = new Vector2(x, lower ? row * (CellHeight + Gap) - 3 * CellHeight : -row * (CellHeight + Gap));
        }
    }
}
