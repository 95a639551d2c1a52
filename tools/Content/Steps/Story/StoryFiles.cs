using System.Globalization;
using System.Text;

namespace QuietPieces.Content;

/// <summary>What a scene needs to open: its layers, its people, its pictures, and a puzzle for each thing in it.</summary>
internal static class StoryFiles
{
    /// <summary>The backgrounds with all that stands beside them in a wide window.</summary>
    public static readonly string[] Wide = ["b0-wide", "a0-wide"];

    private const int FirstPuzzle = 900_000;

    public static int ActionId(StoryScene scene, StoryItem item) => scene.Id * 10 + item.Number;

    public static string PuzzleId(StoryScene scene, StoryItem item) =>
        (FirstPuzzle + ActionId(scene, item)).ToString(CultureInfo.InvariantCulture);

    public static string? LayerFile(StoryScene scene, string layer) =>
        new[] { ".jpg", ".png" }.Select(e => scene.At("layers", layer + e)).FirstOrDefault(File.Exists);

    /// <summary>The paths of all files below content/, for the index.</summary>
    public static List<string> Add(Workshop shop, List<StoryScene> scenes)
    {
        var files = new List<string>();
        void Ship(string path, string key, Func<byte[]> make)
        {
            files.Add(path);
            shop.Add("content/" + path, key, make);
        }

        foreach (var scene in scenes)
        {
            string id = scene.Row["id"];
            string[] layers = [.. scene.Layers.Where(static l => !l.Name.StartsWith('p')).Select(static l => l.Name).Concat(Wide)
                .Select(name => LayerFile(scene, name)).OfType<string>()];
            string[] people = [.. Directory.GetFiles(scene.At("puppets"), "*.png").Order(StringComparer.Ordinal)];
            Ship($"story/{id}_a", string.Concat(layers.Select(shop.HashOf)),
                () => Bundle(id, layers.Select(static f => (Path.GetFileName(f), File.ReadAllBytes(f)))));
            string list = scene.At("puppets", "puppets.json");
            Ship($"story/{id}_scene_a", shop.HashOfAll(scene.At("puppets")),
                () => Bundle(id, [($"{id}_scene.json", File.ReadAllBytes(list)), .. PuppetSheet.Make(people)]));
            string icon = scene.At("entrance.png");
            Ship($"story/{id}_entrance_a", shop.HashOf(icon),
                () => Bundle(id, [($"{id}_entrance.json", Entrance(icon)), .. PuppetSheet.Make([icon])]));
            Ship($"story/{id}_pdata.json", shop.HashOf(scene.At("pdata.json")), () => File.ReadAllBytes(scene.At("pdata.json")));
            string[] pictures = [.. StoryPictures.Names.Select(name => $"story/{id}_{name}.png")];
            files.AddRange(pictures);
            shop.Add([.. pictures.Select(static p => "content/" + p)], StoryPictures.Key(shop, scene), () => StoryPictures.Make(scene));
            foreach (string portrait in Directory.GetFiles(scene.At("avatars"), "*.png"))
            {
                shop.Copy($"MainStory/Sprites/story_{id}_{Path.GetFileName(portrait)}", portrait);
            }

            foreach (var item in scene.Items)
            {
                string puzzle = PuzzleId(scene, item), picture = scene.PuzzleOf(item);
                string[] paths = [$"ab/{puzzle}_a", $"data/{puzzle}_pdata_36.json"];
                files.AddRange(paths);
                shop.Add([.. paths.Select(static p => "content/" + p)], $"{shop.HashOf(picture)} {puzzle}",
                    () => StoryPuzzle.Make(picture, puzzle));
            }
        }

        return files;
    }

    private static byte[] Bundle(string id, IEnumerable<(string, byte[])> entries) =>
        PictureFiles.Scrambled(id, PictureFiles.Zip([.. entries]));

    /// <summary>One picture that sways slowly around its middle, described as the people of a scene are.</summary>
    private static byte[] Entrance(string icon)
    {
        using var codec = SKCodec.Create(icon);
        float x = codec.Info.Width / 2f, y = codec.Info.Height / 2f;
        return Encoding.UTF8.GetBytes($$$$$"""
            {"people":[{"name":"entrance","above":0,"x":{{{{{x}}}}},"y":{{{{{y}}}}},
            "parts":[{"name":"icon","parent":"","order":0,"pivot":[0,0],"at":[{{{{{-x}}}}},{{{{{-y}}}}}],"files":{"plain":"entrance.png"}}],
            "poses":{"dongzuo0":{"loop":true,"seconds":4.8,"keys":{"icon":[{"t":0},{"t":1.2,"turn":2.4},{"t":2.4},{"t":3.6,"turn":-2.4},{"t":4.8}]}}}}]}
            """);
    }
}
