/*
 * Fills a grid with samples of images, shadows, materials and an off-screen drawing. The local
 * function Next hands out the cells in order of call, and Show and Effect build on it, so the
 * order of the statements is the order on the page. Some samples are changed after they are
 * placed, and those steps need their cell to exist already.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Every kind of image, round corners, soft shadows, the effects, and a mark that is drawn off-screen.</summary>
public sealed class PicturesRoom : Room
{
    public override void Build(SceneObject page)
    {
        // This picture has to exist, as nearly all samples use it; the second one further down
        // falls back to it.
        var picture = RoomParts.Picture("1001")!;
        var sprite = new Sprite(picture);
        int place = 0;
        SceneObject Next(string name)
        {
            int i = place++;
            // Four cells to a row. The sixth call has i = 5, so its box starts at x 427, y -450.
            // The caption is 20 wider than the box and starts 10 further left, which keeps it
            // centred below.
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
        Show("Filled round", static i => (i.Kind, i.Fill, i.FillAmount) = (ImageKind.Filled, FillKind.Round, 0.7f));
        Show("Filled across", static i => (i.Kind, i.Fill, i.FillAmount) = (ImageKind.Filled, FillKind.Horizontal, 0.7f));
        Next("Sliced").With<Image>(static i => (i.Sprite, i.Kind) = (Frame(), ImageKind.Sliced));
        // At 96 pixels the picture is smaller than the 320 wide cell, so the tiles repeat.
        var small = new Sprite(picture.Resized(96, 96));
        Next("Tiled").With<Image>(i => (i.Sprite, i.Kind) = (small, ImageKind.Tiled));
        Next("Soft shadow").With<Image>(i => (i.Color, i.Radius) = (Tokens.Card, 56)).With<SoftShadow>(static s => s.Layer(new Vector2(0, -20), 52, Tokens.Ink.WithAlpha(0.25f)));
        // A radius of 160 is half the cell's 320, which turns the square into a disc.
        Next("Shadow of a disc").With<Image>(static i => (i.Color, i.Radius) = (Tokens.Teal, 160)).With<SoftShadow>(static s => s.Layer(new Vector2(0, -20), 52, Tokens.Ink.WithAlpha(0.35f)));
        Material Effect(string name, params (string Value, float Number)[] values)
        {
            var material = new Material(name);
            foreach (var (value, number) in values) material.Set(value, number);
            Next(name).With<RawImage>(i => (i.Texture, i.Material) = (picture, material));
            return material;
        }

        Effect("Rounded", ("_Radius", 0.2f));
        Effect("Grey");
        page.Find("Rounded")!.Transform.LocalRotation = -4;
        // Cosine and sine must belong to one angle, here 30 degrees; changing one alone would
        // distort the picture.
        Effect("Rotate", ("_CosAngleValue", 0.866f), ("_SinAngleValue", 0.5f));
        var hole = Effect("Hole", ("_Slider", 110));
        var covered = page.Find("Hole")!.Transform;
        // The centre of the cell goes from local to world to screen, and then half the screen is
        // taken off, so the effect gets an offset from the middle of the screen. It is worked out
        // once, here.
        var middle = Screen.ToScreen(Vector2.Transform(covered.Rect.Center, covered.LocalToWorld)) - new Vector2(Screen.Width, Screen.Height) / 2;
        hole.Set("_Center", new Vector4(middle, 0, 0));
        var two = Effect("TwoTextures");
        two.Set("_OldTex", picture);
        two.Set("_NewTex", RoomParts.Picture("1002") ?? picture);
        // The alpha runs to 1 in two seconds and back again without end; the tween is bound to the
        // page so that it doesn't outlast it.
        Tween.To(() => two.GetFloat("_NewTextureAlpha"), share => two.Set("_NewTextureAlpha", share), 1, 2).Ease(Ease.InOutSine).Loops(-1, Loop.PingPong).BindTo(page);
        var mark = new SceneObject("Mark").Size(512, 512);
        mark.Child("Picture").Stretch().With<RawImage>(i => i.Texture = picture);
        mark.Words("Quiet Pieces", 52, Color.White, Anchor.Right).Size(480, 70).At(Anchor.BottomRight, -16, 16);
        var drawn = Offscreen.Draw(mark, 512, 512);
        // Only the drawn texture is needed from here on, so the objects it was drawn from can go.
        mark.Destroy();
        Next("Drawn off-screen").With<RawImage>(i => i.Texture = drawn);
    }
    /// <summary>A ring with coloured corners, 48 pixels wide: stretched, its rim keeps its width.</summary>
    private static Sprite Frame()
    {
        const int side = 48, rim = 12;
        var pixels = new Color32[side * side];
        for (int i = 0; i < pixels.Length; i++)
        {
            // x and y tell whether the pixel lies in the rim across and down. Pixel 0 is in both
            // and becomes a corner, pixel 20 only in the upper or lower rim and becomes an edge,
            // and pixel 1176, at 24 by 24, is in neither.
            bool x = i % side is < rim or >= side - rim, y = i / side is < rim or >= side - rim;
            pixels[i] = x && y ? Tokens.Coral : x || y ? Tokens.Gold : Tokens.Card;
        }

        var texture = new Texture(side, side);
        texture.SetPixels(new RectInt(0, 0, side, side), pixels);
        // The border equals the rim, so slicing stretches only the 24 pixels between and leaves
        // the corners alone.
        return new Sprite(texture) { Border = Edges.All(rim) };
    }
}
