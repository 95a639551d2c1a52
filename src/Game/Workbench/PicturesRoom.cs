namespace QuietPieces.Game.Workbench;

/// <summary>Every kind of image, round corners, soft shadows, the effects, and a mark that is drawn off-screen.</summary>
public sealed class PicturesRoom : Room
{
    public override void Build(SceneObject page)
    {
        var picture = PuzzleRoom.LoadPicture("1001")!;
        var sprite = new Sprite(picture);
        int place = 0;
        SceneObject Next(string name)
        {
            int i = place++;
            var box = page.Child(name).Size(320, 320).At(Anchor.TopLeft, 66 + i % 4 * 361, -40 - i / 4 * 410);
            page.Words(name, 32, Tokens.Soft).Size(340, 46).At(Anchor.TopLeft, 56 + i % 4 * 361, -368 - i / 4 * 410);
            return box;
        }

        void Show(string name, Action<Image> set) => Next(name).With<Image>(i =>
        {
            i.Sprite = sprite;
            set(i);
        });

        Show("Simple", static _ => { });
        Show("Round corners", static i => i.Radius = 70);
        Show("Tinted", static i => i.Color = Tokens.Gold);
        Show("Filled", static i => (i.Kind, i.Fill, i.FillAmount) = (ImageKind.Filled, FillKind.Round, 0.7f));
        var small = new Sprite(picture.Resized(96, 96)) { Border = Edges.All(24) };
        Next("Sliced").With<Image>(i => (i.Sprite, i.Kind) = (small, ImageKind.Sliced));
        Next("Tiled").With<Image>(i => (i.Sprite, i.Kind) = (small, ImageKind.Tiled));
        Next("Soft shadow").With<Image>(i => (i.Color, i.Radius) = (Tokens.Card, 56)).With<SoftShadow>(static s => s.Layer(new Vector2(0, -20), 52, Tokens.Ink.WithAlpha(0.25f)));
        void Effect(string name, params (string Value, float Number)[] values)
        {
            var material = new Material(name);
            foreach (var (value, number) in values) material.Set(value, number);
            Next(name).With<RawImage>(i => (i.Texture, i.Material) = (picture, material));
        }

        Effect("Rounded", ("_Radius", 0.2f));
        Effect("Grey");
        Effect("Rotate", ("_CosAngleValue", 0.866f), ("_SinAngleValue", 0.5f));
        Effect("Hole", ("_Slider", 110));
        var mark = new SceneObject("Mark").Size(512, 512);
        mark.Child("Picture").Stretch().With<RawImage>(i => i.Texture = picture);
        mark.Words("Quiet Pieces", 52, Color.White, Anchor.Right).Size(480, 70).At(Anchor.BottomRight, -16, 16);
        var drawn = Offscreen.Draw(mark, 512, 512);
        mark.Destroy();
        Next("Drawn off-screen").With<RawImage>(i => i.Texture = drawn);
    }
}
