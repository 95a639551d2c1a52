namespace QuietPieces.Game.Workbench;

/// <summary>A thousand mixed rows with a carousel and strips among them, and a wheel that snaps.</summary>
public sealed class ListsRoom : Room
{
    private const float WheelHeight = 260;

    public override void Build(SceneObject page)
    {
        BuildWheel(page);
        BuildList(page).Forget();
    }

    private static async Task BuildList(SceneObject page)
    {
        await ListsRoomPictures.Read();
        if (page == null) return;
        var view = page.Child("List").Stretch(new Edges(0, WheelHeight, 0, 0));
        var content = view.ScrollContent<ScrollRectFaster>(vertical: true);
        var scroll = view.Get<ScrollRectFaster>()!;
        var list = view.Add<RecycleView>();
        var rows = view.Add<ListsRoomRows>();
        rows.Scroll = scroll;
        list.Init(scroll, rows, 40, 60);

        var top = page.Child("RecycleBtnToTop").RoundButton("ResArt/Image/Icons/arrowUp").At(Anchor.BottomRight, -60, WheelHeight + 20);
        top.Add<RecycleBtnToTop>().Init(scroll, list, content.Transform, WheelHeight + 60, WheelHeight + 20);
    }

    private static void BuildWheel(SceneObject page)
    {
        var strip = page.Child("Wheel").Stretch().Fill(Tokens.Card);
        (strip.Transform.AnchorMax, strip.Transform.Pivot) = (new Vector2(1, 0), new Vector2(0.5f, 0));
        (strip.Transform.SizeDelta, strip.Transform.AnchoredPosition) = (new Vector2(0, WheelHeight), Vector2.Zero);
        var chosen = strip.Child("Chosen").Size(600, 60).Top(20).Text("", Tokens.BodyText, Tokens.Soft).Get<Label>()!;
        var template = new SceneObject("Number").Size(200, 120).With<NumberView>(v => v.selectSize = new Vector2(200, 120)).Text("", 90, weight: 900);
        template.Active = false;
        var wheel = strip.Add<NumberWheel>();
        (wheel.template, wheel.content) = (template, strip.Child("Content").At(Anchor.Center, 0, -30).Transform);
        foreach (int pieces in new[] { 16, 36, 64, 100, 144, 196, 256, 324, 400, 900 }) wheel.Models.Add(new Number(pieces));
        wheel.ETargetModelChange.Subscribe(n => chosen.Text = $"{n.Pieces} pieces");
    }

    private sealed class Number(int pieces) : ScrollSelectorModel
    {
        public int Pieces => pieces;
    }

    private sealed class NumberWheel : ScrollSelectorControl<Number>
    {
        protected override void OnFirstFrame()
        {
            base.OnFirstFrame();
            SetLocation(Views[2].Location);
        }
    }

    private sealed class NumberView : ScrollSelectorView<Number>
    {
        private Label Text => Owner.Get<Label>()!;

        public override void BindModel(Number mode) => Text.Text = mode.Pieces.ToString();

        public override void OnSelectChange(bool isSelect)
        {
            base.OnSelectChange(isSelect);
            Text.Color = isSelect ? Tokens.Teal : Tokens.Ink;
        }

        public override void Refresh(float focus)
        {
            float near = Math.Clamp(focus, 0, 1);
            Transform.LocalScale = new Vector2(0.45f + 0.55f * near * near);
            Text.Color = Text.Color.WithAlpha(0.25f + 0.75f * near);
        }
    }
}
