namespace QuietPieces.Game.Workbench;

/// <summary>A line of the list: what it says, and what a click does.</summary>
public sealed record RoomLine(RoomGroup Group, string Name, Action Open);

/// <summary>All lines below their headings, and a field that filters them while one types.</summary>
internal sealed class RoomList : Component
{
    private const float RowHeight = 96, Gap = 12, HeadingHeight = 84, FieldTop = 172;
    private readonly List<(RoomLine Line, SceneObject Row)> _rows = [];
    private readonly Dictionary<RoomGroup, SceneObject> _headings = [];
    private SceneObject _content = null!;
    private TextField _field = null!;

    public static RoomList Build(SceneObject parent, string title, IEnumerable<RoomLine> lines)
    {
        var page = parent.Child("List").Stretch();
        var list = page.Add<RoomList>();
        var view = page.Child("Rows").Stretch(new Edges(0, 0, 0, FieldTop + RowHeight + 24));
        list._content = view.ScrollContent<ScrollRectFaster>(vertical: true);
        page.Child("Title").Wide(Tokens.PageMargin, 100).Text(title, Tokens.SectionText, weight: 800, align: Anchor.Left);
        page.Find("Title")!.Transform.AnchoredPosition = new Vector2(0, -44);
        var field = page.Child("Filter").Wide(Tokens.PageMargin, RowHeight);
        field.Transform.AnchoredPosition = new Vector2(0, -FieldTop);
        list._field = field.TextField("Type to filter").Get<TextField>()!;
        foreach (var line in lines) list.AddLine(line);
        list._field.Changed += list.Filter;
        list._field.Entered += list.OpenFirst;
        list.Filter("");
        return list;
    }

    /// <summary>Developers know what they look for.</summary>
    public void Begin() => _field.Begin();

    private static bool Fits(RoomLine line, string[] words)
    {
        string said = $"{line.Group} {line.Name}";
        return Array.TrueForAll(words, word => said.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    private void AddLine(RoomLine line)
    {
        if (!_headings.ContainsKey(line.Group))
        {
            var heading = _headings[line.Group] = _content.Child(line.Group.ToString()).Wide(Tokens.PageMargin, HeadingHeight);
            heading.Text(line.Group.ToString(), Tokens.RowText, Tokens.Teal, 900, Anchor.BottomLeft);
        }

        var row = _content.Child(line.Name).Wide(Tokens.PageMargin, RowHeight).Fill(Tokens.Card, 28).With<RoomButton>(b => b.Clicked = line.Open);
        row.Child("Text").Stretch(new Edges(32, 0, 32, 0)).Text(Label.Literal(line.Name), Tokens.BodyText, align: Anchor.Left).Fitted();
        _rows.Add((line, row));
    }

    private void Filter(string typed)
    {
        string[] words = typed.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float y = 0;
        foreach (var (group, heading) in _headings)
        {
            heading.Active = false;
            foreach (var (line, row) in _rows)
            {
                if (line.Group != group) continue;
                row.Active = Fits(line, words);
                if (!row.Active) continue;
                if (!heading.Active)
                {
                    heading.Active = true;
                    Place(heading, HeadingHeight);
                }

                Place(row, RowHeight);
            }
        }

        _content.Transform.SizeDelta = new Vector2(0, y + Tokens.PageMargin);
        _content.Transform.AnchoredPosition = Vector2.Zero;

        void Place(SceneObject o, float height)
        {
            o.Transform.AnchoredPosition = new Vector2(0, -y);
            y += height + Gap;
        }
    }

    private void OpenFirst()
    {
        foreach (var (line, row) in _rows)
        {
            if (!row.Active) continue;
            line.Open();
            return;
        }
    }
}
