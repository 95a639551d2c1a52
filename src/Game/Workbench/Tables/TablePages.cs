namespace QuietPieces.Game.Workbench;

/// <summary>What the pages of the table editor are built of: one column, rows 96 high.</summary>
internal static class TablePages
{
    public const float RowHeight = 96;
    public const float Gap = 24;
    private const float ToastSeconds = 3;

    public static void Tell(string text) => MgrToast.ShowToast<ToastBottomError>(new BaseDataToast(text, ToastSeconds));

    /// <summary>Paper with a title and a cross.</summary>
    public static SceneObject Page(string name, string title)
    {
        var root = new SceneObject(name).Stretch();
        root.Child("Background").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Paper, true));
        root.Row("Title", 50, 100).Text(title, Tokens.SectionText, weight: 800, align: Anchor.Left);
        return root;
    }

    public static SceneObject CloseAt(this SceneObject parent) => parent.Child("CloseButton").RoundButton("ResArt/Image/Icons/x").With<MgrInput>().At(Anchor.TopRight, -Tokens.PageMargin, -44);

    /// <summary>As wide as the page, so far below its top.</summary>
    public static SceneObject Row(this SceneObject parent, string name, float top, float height = RowHeight)
    {
        var row = parent.Child(name).Wide(Tokens.PageMargin, height);
        row.Transform.AnchoredPosition = new Vector2(0, -top);
        return row;
    }

    /// <summary>Says in small letters what the row below is for.</summary>
    public static void Caption(this SceneObject parent, string text, float top) => parent.Row("Caption", top, 44).Text(text, Tokens.CaptionText, Tokens.Soft, align: Anchor.Left);

    /// <summary>One of several buttons that share a row.</summary>
    public static void ShareButton(this SceneObject row, string name, string text, int place, int of, Color? color = null)
    {
        var button = row.Child(name).Fill(color ?? Tokens.Teal, RowHeight / 2).With<PressLook>().With<MgrInput>();
        var r = button.Transform;
        (r.AnchorMin, r.AnchorMax) = (new Vector2((float)place / of, 0), new Vector2((place + 1f) / of, 1));
        (r.OffsetMin, r.OffsetMax) = (new Vector2(place == 0 ? 0 : Gap / 2, 0), new Vector2(place == of - 1 ? 0 : -Gap / 2, 0));
        button.Child("Text").Stretch(Edges.All(16)).Text(text, Tokens.BodyText, Color.White, 800).Fitted();
    }
}
