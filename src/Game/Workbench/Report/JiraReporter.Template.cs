namespace QuietPieces.Game.Workbench;

public sealed partial class JiraReporter
{
    internal const string Path = "Prefab/Debug/JiraPanel";
    private const float PictureHeight = 420, TextHeight = 220, FieldShare = 0.4f, Step = TablePages.RowHeight + 14;

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = TablePages.Page("JiraPanel", "Report");
        var form = root.Add<JiraReporter>();
        form.closeButton = root.CloseAt().Part<MgrInput>();
        float y = 176;
        form.screenImage = root.Child("ScreenImage").Size(PictureHeight, PictureHeight).Top(y).With<RawImage>(static i => i.RaycastTarget = false).Part<RawImage>();
        y += PictureHeight + 24;
        form.jiraTitle = Next("Summary").TextField("What is it about?").Part<TextField>();
        form.jiraContent = root.Row("Description", y, TextHeight).TextField("What happened, and what did you expect?", 4000, lines: true).Part<TextField>();
        y += TextHeight + 14;
        (form.jiraPriority, form.jiraPriorityInputField) = Choice("Priority");
        (form.jiraAffectsVersion, form.jiraAffectsVersionInputField) = Choice("Version");
        (form.jiraFixVersion, form.jiraFixVersionInputField) = Choice("Fix version");
        (form.jiraAssignee, form.jiraAssigneeInputField) = Choice("Assignee");
        (form.jiraReporter, form.jiraReporterInputField) = Choice("Reporter");
        var last = Next("Send");
        last.Child("Caption").Size(300, TablePages.RowHeight).At(Anchor.Left).Text("With the picture", Tokens.BodyText, Tokens.Soft, align: Anchor.Left).Fitted();
        ToggleController.Build(last.Child("ToggleArea").Size(132, 72).At(Anchor.Left, 320).Child("Toggle")).With(out form.useScreenShot);
        form.reportButton = last.Child("Report").Size(420, TablePages.RowHeight).At(Anchor.Right).Fill(Tokens.Teal, TablePages.RowHeight / 2).With<PressLook>().With<MgrInput>().Part<MgrInput>();
        form.reportButton.Owner.Child("Text").Stretch().Text("Write it", Tokens.BodyText, Color.White, 800);
        form.jiraKey = root.Row("Key", y, 48).Text("", Tokens.BodyText, Tokens.Teal, 800, Anchor.Left).Part<Label>();
        form.responseText = root.Row("Response", y + 50, 130).Text("", Tokens.CaptionText, Tokens.Soft, align: Anchor.TopLeft).Fitted(lines: true).Part<Label>();
        return root;

        SceneObject Next(string name)
        {
            var row = root.Row(name, y);
            y += Step;
            return row;
        }

        (DropDown, TextField) Choice(string name)
        {
            var row = Next(name);
            row.Child("Caption").Size(280, TablePages.RowHeight).At(Anchor.Left).Text(name, Tokens.BodyText, Tokens.Soft, align: Anchor.Left).Fitted();
            var area = row.Child("Area").Stretch(new Edges(300, 0, 0, 0));
            var field = area.Child("Field").Stretch().TextField("").Part<TextField>();
            var list = area.Child("List").Stretch();
            (list.Transform.AnchorMin, list.Transform.OffsetMin) = (new Vector2(FieldShare, 0), new Vector2(16, 0));
            return (list.DropDown().Hide().Part<DropDown>(), field);
        }
    }
}
