namespace QuietPieces.Base.Ui;

public static class DropDownLook
{
    internal const float RowHeight = 96;
    private const float Corner = 28;
    private const float Gap = 12;
    private const float MostRows = 9.5f;

    /// <summary>Makes this object a drop-down as large as it is.</summary>
    public static SceneObject DropDown(this SceneObject o, float size = Tokens.BodyText)
    {
        o.BoxLook();
        o.Child("Text").Stretch(new Edges(Corner, 0, 84, 0)).Text("", size, align: Anchor.Left).Fitted();
        o.Child("Arrow").Icon("ResArt/Image/Icons/caretRight", 36, Tokens.Soft).At(Anchor.Center).Transform.LocalRotation = -90;
        var arrow = o.Find("Arrow")!.Transform;
        (arrow.AnchorMin, arrow.AnchorMax, arrow.AnchoredPosition) = (new Vector2(1, 0.5f), new Vector2(1, 0.5f), new Vector2(-Corner - 18, 0));
        return o.With<DropDown>();
    }

    /// <summary>Lies on top of the whole page, so that no list around the drop-down cuts it.</summary>
    internal static DropDownList OpenList(DropDown of)
    {
        var page = of.Owner;
        while (page.Parent is { } parent && page.Get<Raycaster>() is null) page = parent;
        var behind = page.Child("DropDownList").Stretch().With<Empty4Raycast>();
        var list = behind.Add<DropDownList>();
        list.Of = of;

        Span<Vector2> corners = stackalloc Vector2[4];
        of.Transform.GetWorldCorners(corners);
        var room = behind.Transform.Rect;
        Vector2 low = Vector2.Transform(corners[0], behind.Transform.WorldToLocal), high = Vector2.Transform(corners[2], behind.Transform.WorldToLocal);
        float below = low.Y - room.Y - Gap, above = room.Top - high.Y - Gap, wanted = MathF.Min(of.Options.Count, MostRows) * RowHeight;
        bool opensBelow = below >= wanted || below >= above;
        float height = MathF.Min(wanted, (opensBelow ? below : above) - Gap);
        var card = behind.Child("Card").Size(high.X - low.X, height).CardLook(Corner);
        card.Transform.Pivot = new Vector2(0, opensBelow ? 1 : 0);
        card.Transform.LocalPosition = new Vector2(low.X, opensBelow ? low.Y - Gap : high.Y + Gap);

        var rows = card.Child("Rows").Stretch().With<RectMask>(static m => m.Radius = Corner);
        rows.ScrollContent<ScrollRectFaster>(vertical: true);
        var view = rows.Add<RecycleView>();
        view.Init(rows.Get<ScrollRectFaster>()!, list, 0, 0);
        view.ScrollToIndex(Math.Max(0, of.Selected - 1), needStopSpeed: true);
        return list;
    }

    internal static DropDownRow Row(SceneObject parent, DropDownList list)
    {
        var row = parent.Child("Option").Wide(0, RowHeight).Fill(Tokens.Card);
        row.Child("Text").Stretch(new Edges(Corner, 0, Corner, 0)).Text("", Tokens.BodyText, align: Anchor.Left).Fitted();
        var holder = row.Add<DropDownRow>();
        holder.List = list;
        return holder;
    }
}
