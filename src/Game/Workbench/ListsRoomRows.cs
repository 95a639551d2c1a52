namespace QuietPieces.Game.Workbench;

/// <summary>Titles, rows of three pictures, strips and one carousel.</summary>
internal sealed class ListsRoomRows : RecycleAdapter<ViewHolder>
{
    private const int Count = 1000;
    private const float Cell = 444;

    private enum Kind
    {
        Title,
        Cells,
        Strip,
        Carousel,
    }

    public ScrollRectFaster Scroll { get; set; } = null!;

    public override object? Lengths => this;

    public override int GetItemCount() => Count;

    public override int GetItemViewType(int position) => (int)KindOf(position);

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var kind = (Kind)viewType;
        var row = parent.Child(kind.ToString()).Size(Screen.Width, 100).At(Anchor.Top).Add<Row>();
        row.Height = kind switch { Kind.Title => 120, Kind.Cells => Cell + Tokens.ThumbnailGap, Kind.Strip => 340, _ => 660 };
        row.Transform.SizeDelta = new Vector2(Screen.Width, row.Height);
        switch (kind)
        {
            case Kind.Title:
                row.Label = row.Owner.Child("Text").Stretch(new Edges(Tokens.PageMargin, 0, 0, 0)).Text("", Tokens.SectionText, weight: 900, align: Anchor.Left).Get<Label>();
                break;
            case Kind.Cells:
                for (int i = 0; i < 3; i++) row.Pictures.Add(Picture(row.Owner, Cell).At(Anchor.TopLeft, Tokens.PageMargin + i * (Cell + Tokens.ThumbnailGap)).Get<RawImage>()!);
                break;
            case Kind.Strip:
                MakeInner(row.Owner.Child("Strip").Stretch(), 300, 40, endless: false);
                break;
            default:
                MakeInner(row.Owner.Child("Carousel").Stretch(), Screen.Width, 5, endless: true);
                break;
        }

        return row;
    }

    public override void OnBindView(ViewHolder view, int position)
    {
        var row = (Row)view;
        if (row.Label is { } label) label.Text = $"Row {position}";
        for (int i = 0; i < row.Pictures.Count; i++) Show(row.Pictures[i], position * 3 + i);
    }

    private static Kind KindOf(int position) => position switch { 1 => Kind.Carousel, _ when position % 9 == 4 => Kind.Strip, _ when position % 9 is 0 or 3 => Kind.Title, _ => Kind.Cells };

    private static SceneObject Picture(SceneObject parent, float size) => parent.Child("Picture").Size(size, size).With<RawImage>(i =>
    {
        (i.Color, i.RaycastTarget) = (Tokens.Line, false);
        i.Material = new Material("Rounded");
        i.Material.Set("_Radius", Tokens.ThumbnailCorner);
    });

    private static void Show(RawImage image, int number)
    {
        var texture = ListsRoomPictures.Get(number);
        (image.Texture, image.Color) = (texture, texture is null ? Tokens.Line : Color.White);
    }

    private void MakeInner(SceneObject view, float width, int count, bool endless)
    {
        view.ScrollContent<VHScrollRect>(vertical: false);
        var strip = view.Get<VHScrollRect>()!;
        strip.parentScroll = Scroll;
        var cards = view.Add<Cards>();
        (cards.Width, cards.Count) = (width, endless ? 3 * count : count);
        var list = view.Add<RecycleView>();
        if (!endless)
        {
            list.Init(strip, cards, Tokens.PageMargin, Tokens.PageMargin);
            return;
        }

        var pages = view.Add<PageLayoutManager>();
        list.SetLayoutManager(pages);
        list.Init(strip, cards, 0, 0);
        pages.RefreshSet(true, count, true);
    }

    private sealed class Row : ViewHolder
    {
        public float Height { get; set; }

        public Label? Label { get; set; }

        public List<RawImage> Pictures { get; } = [];

        public override float GetSize(object? meta) => Height;

        public override bool ShouldDisable() => true;
    }

    private sealed class Cards : RecycleAdapter<ViewHolder>
    {
        public float Width { get; set; }

        public int Count { get; set; }

        public override int GetItemCount() => Count;

        public override ViewHolder OnCreateView(SceneObject parent, int viewType)
        {
            var card = parent.Child("Card").Size(Width, Transform.Rect.Height).At(Anchor.Left).Add<Row>();
            card.Height = Width;
            card.Pictures.Add(Picture(card.Owner, Width < 1000 ? Width - 30 : 600).Get<RawImage>()!);
            return card;
        }

        public override void OnBindView(ViewHolder view, int position) => Show(((Row)view).Pictures[0], position % 5 + 7);
    }
}
