namespace QuietPieces.Game.Home;

// In a wide window two chapters stand side by side, each with its picture above the words.
internal static partial class SceneListTemplates
{
    public const string Row = Folder + "SceneListRow_";

    /// <summary>Below the picture.</summary>
    public const float WordsHeight = 225;
    private const float FromEdge = 48;

    /// <summary>Between words, progress and button.</summary>
    public const float Between = 36;

    /// <summary>Two rows fill the pop-up.</summary>
    [Asset(Row + "0")]
    private static SceneObject NormalRow() => Pair(NormalItem, BesideCards, 28, 420, 420);

    /// <summary>Here they fill the page.</summary>
    [Asset(Row + "1")]
    private static SceneObject TabRow() => Pair(TabItem, Tokens.PageMargin, Tokens.ThumbnailGap, 520, 560);

    private static SceneObject Pair(Func<SceneObject> chapter, float margin, float below, float lowest, float highest)
    {
        var row = new SceneObject("SceneListRow").Row(lowest);
        SceneListItem Half(float from, Edges edges)
        {
            var cell = chapter();
            cell.SetParent(row);
            cell.Stretch(edges);
            (cell.Transform.AnchorMin, cell.Transform.AnchorMax) = (new Vector2(from, 0), new Vector2(from + 0.5f, 1));
            return PutPictureAbove(cell, below);
        }

        const float gap = Tokens.ThumbnailGap / 2;
        SceneListItem[] cells = [Half(0, new Edges(margin, 0, gap, 0)), Half(0.5f, new Edges(gap, 0, margin, 0))];
        return row.With<SceneListRow>(r => (r.Cells, r.Gap, r.LowestPicture, r.HighestPicture) = ([.. cells], below, lowest, highest));
    }

    private static SceneListItem PutPictureAbove(SceneObject cell, float gap)
    {
        var item = cell.Part<SceneListItem>();
        item.card.Owner.Stretch(new Edges(0, gap, 0, 0)).Part<SceneObject>("Frame/Window").Stretch(new Edges(0, WordsHeight, 0, 0));
        foreach (var part in (RectTransform[])[item.lockRectTransform, item.unlockParticle.Transform])
        {
            part.AnchorMin = part.AnchorMax = new Vector2(0.5f);
            part.AnchoredPosition = new Vector2(0, WordsHeight / 2);
        }

        item.doneImageGo.At(Anchor.BottomRight, -26, WordsHeight + 26);
        foreach (var (words, bottom, height) in new[] { (item.chapterText, 112, 80), (item.descriptionText, 16, 92), (item.lockText, 16, 92) })
        {
            var place = words.Transform;
            (place.AnchorMin, place.AnchorMax) = (Vector2.Zero, new Vector2(1, 0));
            (place.OffsetMin, place.OffsetMax) = (new Vector2(FromEdge, bottom), new Vector2(-FromEdge, bottom + height));
        }

        // The list ends close beside its cards, and would cut off the hand.
        item.guideHandPoint.AnchoredPosition = new Vector2(-10, -10);
        SceneObject AtEdge(SceneObject o, float inside = FromEdge) => o.At(Anchor.BottomRight, -inside, (WordsHeight - o.Transform.SizeDelta.Y) / 2);
        item.BesideWords = [AtEdge(item.helpBtn).Transform, AtEdge(item.viewBtn).Transform, AtEdge(item.progressBar.Owner).Transform];
        if (item is SceneListTabItem tab) item.BesideWords.Add(AtEdge(tab.obj_AllProgressInfo, FromEdge + item.helpBtn.Transform.SizeDelta.X + Between).Transform);
        return item;
    }
}
