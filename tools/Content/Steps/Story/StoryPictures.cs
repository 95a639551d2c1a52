using System.Text.Json;
using QuietPieces.Story;

namespace QuietPieces.Content;

/// <summary>
/// What cards and lists show of a place that isn't open, drawn from the layers as the game draws them: neglected, and whole, where everybody
/// celebrates without end. Both also as wide ones.
/// </summary>
internal static class StoryPictures
{
    private const int Width = 1284, Height = 1536, Quality = 90;
    private const string AtRest = "dongzuo1", Dance = "dongzuo4";
    private static readonly SKSamplingOptions AsItIs = new(SKFilterMode.Nearest);

    public static readonly string[] Poses = [AtRest, Dance];

    public static readonly string[] Names = ["before", "after", "complete", "before_tab", "after_tab"];

    public static string Key(Workshop shop, StoryScene scene) =>
        $"{shop.HashOfAll(scene.At("layers"))} {shop.HashOfAll(scene.At("puppets"))} {shop.HashOf(scene.At("pdata.json"))} "
        + $"{scene.CardTop} {scene.Row["overcast"]}";

    public static SKBitmap Neglected(StoryScene scene) => Draw(scene, "b");

    public static byte[][] Make(StoryScene scene)
    {
        using SKBitmap before = Neglected(scene), after = Draw(scene, "a");
        float high = (float)before.Width * PlacePicture.Height / PlacePicture.Width;
        var wide = new SKRect(0, scene.CardTop, before.Width, scene.CardTop + high);
        // The plain card of a finished place asks for "after", the one with the like for "complete".
        byte[] whole = Whole(after);
        return [Whole(before), whole, whole, Wide(before), Wide(after)];

        static byte[] Whole(SKBitmap place) => Jpeg(place, new SKRect(0, 0, place.Width, place.Height), Width, Height);
        byte[] Wide(SKBitmap place) => Jpeg(place, wide, PlacePicture.Width, PlacePicture.Height);
    }

    private static byte[] Jpeg(SKBitmap place, SKRect part, int width, int height)
    {
        using var small = PictureFiles.Scaled(place, part, width, height);
        return PictureFiles.Jpeg(small, Quality);
    }

    /// <param name="side">"b" for all that is broken, "a" for all that is whole.</param>
    private static SKBitmap Draw(StoryScene scene, string side)
    {
        var ground = scene.Layers.First(l => l.Name == side + "0");
        var place = new SKBitmap(new SKImageInfo(ground.Width, ground.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        using var canvas = new SKCanvas(place);
        using (var wide = SKBitmap.Decode(StoryFiles.LayerFile(scene, ground.Name + "-wide")))
        {
            canvas.DrawBitmap(wide, (ground.Width - wide.Width) / 2, 0, AsItIs, null);
        }

        // What is broken stands in the light of its neglected place. People keep their colours.
        using var light = side == "b" && SKColor.TryParse(scene.Row["overcast"], out var overcast)
            ? SKColorFilter.CreateBlendMode(overcast, SKBlendMode.Modulate) : null;
        using var paint = new SKPaint { ColorFilter = light };
        var people = JsonSerializer.Deserialize<PuppetList>(File.ReadAllBytes(scene.At("puppets", "puppets.json")))!.People;
        foreach (var item in scene.Items.Select(i => (i.Number, Layer: scene.Layers.First(l => l.Name == $"{side}{i.Number}")))
            .OrderBy(static i => i.Layer.Order))
        {
            using (var thing = SKBitmap.Decode(StoryFiles.LayerFile(scene, item.Layer.Name)))
            {
                canvas.DrawBitmap(thing, item.Layer.X, item.Layer.Y, AsItIs, paint);
            }

            foreach (var person in people.Where(p => p.Above == item.Number)) Draw(canvas, scene, person, celebrates: side == "a");
        }

        return place;
    }

    /// <summary>As the pose begins.</summary>
    private static void Draw(SKCanvas canvas, StoryScene scene, PuppetPerson person, bool celebrates)
    {
        string[] faces = celebrates ? ["festive-laugh", "festive", "laugh", "plain"] : ["plain"];
        var keys = person.Poses[celebrates ? Dance : AtRest].Keys;
        foreach (var part in person.Parts.OrderBy(static p => p.Order))
        {
            var matrix = Matrix3x2.Identity;
            for (var at = part; at is not null; at = Array.Find(person.Parts, p => p.Name == at.Parent))
            {
                var stance = keys.TryGetValue(at.Name, out var moves) ? PuppetStance.Of(moves[0]) : PuppetStance.None;
                matrix *= stance.Around(new Vector2(at.Pivot[0], at.Pivot[1]));
            }

            matrix *= Matrix3x2.CreateTranslation(person.X, person.Y);
            using var file = SKBitmap.Decode(scene.At("puppets", part.Files[faces.First(part.Files.ContainsKey)]));
            using var picture = SKImage.FromBitmap(file);
            canvas.Save();
            canvas.Concat(new SKMatrix(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1));
            canvas.DrawImage(picture, part.At[0], part.At[1], new SKSamplingOptions(SKFilterMode.Linear), null);
            canvas.Restore();
        }
    }
}
