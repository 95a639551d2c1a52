namespace QuietPieces.Game.Workbench;

/// <summary>Buttons in a list in a page, and what each of them is told of press, drag, wheel and pinch.</summary>
public sealed class TouchRoom : Room
{
    public override void Build(SceneObject page)
    {
        var paper = page.Box("Told", 690, 1700, Tokens.Card, 56).At(Anchor.TopRight, -60, -60);
        var text = paper.Words("", 32, align: Anchor.TopLeft).Stretch(Edges.All(44)).Get<Label>()!;
        var told = new List<string>();
        void Tell(string line)
        {
            told.Insert(0, line);
            if (told.Count > 34) told.RemoveAt(34);
            text.Text = string.Join("\n", told);
        }

        page.With<Image>(i => i.Color = Color.Clear).With<Listener>(l => (l.Who, l.Tell) = ("page", Tell));
        var list = page.Box("List", 690, 1700, Tokens.Line, 56).At(Anchor.TopLeft, 60, -60).With<RectMask>(m => m.Radius = 56);
        var content = list.Child("Content");
        (content.Transform.AnchorMin, content.Transform.AnchorMax, content.Transform.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
        content.Transform.SizeDelta = new(0, 40 * 150);
        for (int i = 0; i < 40; i++)
        {
            string name = "Button " + (i + 1);
            content.Box(name, 590, 122, i % 2 == 0 ? Tokens.Teal : Tokens.Coral).Top(20 + i * 150).With<ClickListener>(l => (l.Who, l.Tell) = (name, Tell)).Words(name, 40, Color.White);
        }

        list.With<ScrollView>(s => (s.Content, s.Viewport, s.Horizontal) = (content.Transform, list.Transform, false));
    }

    /// <summary>A button: drags are not for it, so they reach the list.</summary>
    private sealed class ClickListener : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit
    {
        public string Who { get; set; } = "";

        public Action<string> Tell { get; set; } = static _ => { };

        public void OnPointerDown(PointerEvent e) => Tell(Who + ": down");

        public void OnPointerUp(PointerEvent e) => Tell(Who + ": up");

        public void OnPointerClick(PointerEvent e) => Tell(Who + ": click");

        public void OnPointerEnter(PointerEvent e) => Transform.ScaleTo(1.03f, 0.1f);

        public void OnPointerExit(PointerEvent e) => Transform.ScaleTo(1, 0.1f);
    }

    private sealed class Listener : Component, IPointerDown, IPointerUp, IBeginDrag, IEndDrag, IScroll, IPinch
    {
        public string Who { get; set; } = "";

        public Action<string> Tell { get; set; } = static _ => { };

        public void OnPointerDown(PointerEvent e) => Tell(Who + ": down");

        public void OnPointerUp(PointerEvent e) => Tell(Who + ": up");

        public void OnBeginDrag(PointerEvent e) => Tell(Who + ": drag begins");

        public void OnEndDrag(PointerEvent e) => Tell(Who + ": drag ends");

        public void OnScroll(PointerEvent e) => Tell($"{Who}: wheel {e.Scroll.Y:0.#}");

        public void OnPinch(PointerEvent e) => Tell($"{Who}: pinch {e.Zoom:0.00}");
    }
}
