using System.Text.Json;

namespace QuietPieces.Content;

/// <summary>Reads the scenes and names whatever would leave a player before something broken.</summary>
internal static class StoryList
{
    /// <summary>
    /// A bubble stays inside a window of 3:4, and in one of 2:1, which shows least of the picture's height, below the bar and above the edge.
    /// </summary>
    private const int Left = 199, Right = 1513, Top = 415, Bottom = 1860;

    private const int FirstScene = 101;

    public static string File => Sources.At("story", "scenes.csv");

    public static List<StoryScene> Read(Faults faults)
    {
        if (!System.IO.File.Exists(File)) return [];
        var rows = QuotedCsv.Read(File, faults);
        foreach (string folder in Directory.GetDirectories(Sources.At("story")).Select(static f => Path.GetFileName(f)))
        {
            if (!rows.Exists(r => r["id"] == folder)) faults.Add(File, 1, "QP51", $"the scene {folder} has no row");
        }

        var names = new Dictionary<string, QuotedRow>();
        foreach (var person in QuotedCsv.Read(Sources.At("story", "people.csv"), faults))
        {
            if (!names.TryAdd(person["speaker"], person)) faults.Add(person.File, person.Line, "QP06", $"{person["speaker"]} stands here again");
        }

        var scenes = new List<StoryScene>();
        foreach (var row in rows)
        {
            if (rows.Find(r => r["id"] == row["id"]) != row)
            {
                faults.Add(File, row.Line, "QP06", $"{row["id"]} stands here again");
                continue;
            }

            int before = faults.Count;
            if (Scene(row, names, faults) is not { } scene) continue;
            CheckItems(scene, faults);
            CheckLayers(scene, faults);
            CheckSides(scene, faults);
            CheckPeople(scene, faults);
            if (scene.Id == FirstScene) CheckFirstPrice(scene, faults);
            // The other steps rely on what was checked here.
            if (faults.Count == before) scenes.Add(scene);
            CheckTexts(scene, faults);
        }

        return scenes;
    }

    private static StoryScene? Scene(QuotedRow row, Dictionary<string, QuotedRow> names, Faults faults)
    {
        int id = row.Number("id", faults), version = row.Number("version", faults), cardTop = row.Number("card_top", faults);
        string folder = Sources.At("story", row["id"]);
        string[] needed = ["actions.csv", "dialogs.csv", "pdata.json", "puppets/puppets.json", "entrance.png"];
        string[] missing = [.. needed.Where(f => !System.IO.File.Exists(Path.Combine(folder, f)))];
        foreach (string file in missing) faults.Add(File, row.Line, "QP52", $"{row["id"]}/{file} isn't there");
        if (id is < 101 or > 999) faults.Add(File, row.Line, "QP50", $"{row["id"]} can't be a scene's number");
        if (missing.Length > 0 || id is < 101 or > 999) return null;
        try
        {
            return new StoryScene(row, id, version, cardTop,
                [.. QuotedCsv.Read(Path.Combine(folder, "actions.csv"), faults).Select(r =>
                    new StoryItem(r, r.Number("psd_id", faults), r.Number("order", faults), r["kind"], r.Number("star_count", faults),
                        r.Number("pieces", faults)))],
                [.. QuotedCsv.Read(Path.Combine(folder, "dialogs.csv"), faults)
                    .Select(static r => new StoryLine(r, r["moment"], r["speaker"]))],
                Layers(Path.Combine(folder, "pdata.json")), People(Path.Combine(folder, "puppets", "puppets.json"))) { Names = names };
        }
        catch (Exception e) when (e is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            faults.Add(File, row.Line, "QP53", $"a list of {row["id"]} can't be read: {e.Message}");
            return null;
        }
    }

    private static List<StoryLayer> Layers(string file)
    {
        string[] lines = System.IO.File.ReadAllLines(file);
        using var json = JsonDocument.Parse(string.Join('\n', lines));
        return [.. json.RootElement.GetProperty("items").EnumerateArray().Select(item =>
        {
            string name = item.GetProperty("layer").GetString()!;
            int Of(string property) => item.GetProperty(property).GetInt32();
            return new StoryLayer(LineOf(lines, name), name, Of("order"), Of("width"), Of("height"), Of("x"), Of("y"));
        })];
    }

    private static List<StoryPerson> People(string file)
    {
        string[] lines = System.IO.File.ReadAllLines(file);
        using var json = JsonDocument.Parse(string.Join('\n', lines));
        return [.. json.RootElement.GetProperty("people").EnumerateArray().Select(person =>
        {
            string name = person.GetProperty("name").GetString()!;
            var pictures = person.GetProperty("parts").EnumerateArray().SelectMany(static p => p.GetProperty("files").EnumerateObject());
            return new StoryPerson(LineOf(lines, name), name, person.GetProperty("above").GetInt32(),
                [.. pictures.Select(static p => p.Value.GetString()!).Distinct()], [.. person.GetProperty("poses").EnumerateObject().Select(static p => p.Name)]);
        })];
    }

    private static int LineOf(string[] lines, string name) =>
        Array.FindIndex(lines, l => l.Contains($"\"{name}\"", StringComparison.Ordinal)) + 1;

    private static void CheckItems(StoryScene scene, Faults faults)
    {
        string layers = scene.At("pdata.json");
        foreach (var item in scene.Items)
        {
            void Fault(string text) => faults.Add(item.Row.File, item.Row.Line, "QP54", text);
            if (scene.Items.Find(i => i.Number == item.Number) != item) Fault($"two items have the number {item.Number}");
            if (item.Number is < 1 or > 9) Fault($"{item.Number} can't be an item's number");
            if (!StoryItem.Kinds.Contains(item.Kind)) Fault($"\"{item.Kind}\" is no kind of repair");
            if (item.Stars < 0) Fault("a repair can't pay");
            if (item.Pieces is not (16 or 36)) Fault($"an item's puzzle has 16 or 36 pieces, not {item.Pieces}");
            if (!System.IO.File.Exists(scene.PuzzleOf(item))) Fault($"its picture puzzles/{item.Number}.jpg isn't there");
            if (!System.IO.File.Exists(Sources.At("icons", item.Row["icon"] + "-fill.svg")))
            {
                Fault($"the icon {item.Row["icon"]}-fill.svg isn't there");
            }

            foreach (string layer in new[] { "b", "a", "p" })
            {
                if (!scene.Layers.Exists(l => l.Name == $"{layer}{item.Number}"))
                {
                    Fault(layer == "p" ? "the item has no point" : $"the layer {layer}{item.Number} isn't in pdata.json");
                }
            }

            if (scene.Layers.Find(l => l.Name == $"p{item.Number}") is { } point
                && (point.X is < Left or > Right || point.Y is < Top or > Bottom))
            {
                faults.Add(layers, point.Line, "QP55",
                    $"the bubble at {point.X}, {point.Y} would be cut off; x is {Left} to {Right}, y {Top} to {Bottom}");
            }
        }

        string[] moments = ["enter", "complete", "replay", .. scene.Items.Select(static i => $"repaired {i.Number}")];
        foreach (var line in scene.Lines)
        {
            if (!moments.Contains(line.Moment))
            {
                faults.Add(line.Row.File, line.Row.Line, "QP56", $"\"{line.Moment}\" is no moment of this scene");
            }

            if (!System.IO.File.Exists(scene.At("avatars", line.Speaker + ".png")))
            {
                faults.Add(line.Row.File, line.Row.Line, "QP52", $"avatars/{line.Speaker}.png isn't there");
            }

            if (!scene.Names.ContainsKey(line.Speaker)) faults.Add(line.Row.File, line.Row.Line, "QP52", $"people.csv has no {line.Speaker}");
        }
    }

    private static void CheckTexts(StoryScene scene, Faults faults)
    {
        Languages.Check(faults, scene.Row, "title");
        Languages.Check(faults, scene.Row, "complete");
        foreach (var item in scene.Items) Languages.Check(faults, item.Row, "name");
        foreach (var line in scene.Lines) Languages.Check(faults, line.Row, "text");
        foreach (var name in scene.Names.Values) Languages.Check(faults, name, "name");
    }

    private static void CheckLayers(StoryScene scene, Faults faults)
    {
        string list = scene.At("pdata.json");
        foreach (string ground in new[] { "b0", "a0" })
        {
            if (!scene.Layers.Exists(l => l.Name == ground)) faults.Add(list, 1, "QP52", $"the background {ground} isn't there");
        }

        foreach (var layer in scene.Layers.Where(static l => !l.Name.StartsWith('p')))
        {
            if (StoryFiles.LayerFile(scene, layer.Name) is not { } file)
            {
                faults.Add(list, layer.Line, "QP52", $"layers/{layer.Name} isn't there");
                continue;
            }

            using var codec = SKCodec.Create(file);
            if (codec is null) faults.Add(list, layer.Line, "QP52", $"{Path.GetFileName(file)} is no picture");
            else if ((codec.Info.Width, codec.Info.Height) != (layer.Width, layer.Height))
            {
                faults.Add(list, layer.Line, "QP57",
                    $"{Path.GetFileName(file)} has {codec.Info.Width} × {codec.Info.Height} pixels, its row {layer.Width} × {layer.Height}");
            }
        }
    }

    /// <summary>The narrow picture is the middle of the wide one.</summary>
    private static void CheckSides(StoryScene scene, Faults faults)
    {
        string list = scene.At("pdata.json");
        foreach (string ground in StoryFiles.Wide)
        {
            if (StoryFiles.LayerFile(scene, ground) is not { } file)
            {
                faults.Add(list, 1, "QP52", $"layers/{ground} isn't there: a wide window would show no more than a narrow one");
                continue;
            }

            using var codec = SKCodec.Create(file);
            var narrow = scene.Layers.Find(l => ground.StartsWith(l.Name, StringComparison.Ordinal));
            if (codec is null || codec.Info.Height != narrow?.Height || codec.Info.Width < narrow.Width)
            {
                faults.Add(list, narrow?.Line ?? 1, "QP57", $"{Path.GetFileName(file)} can't stand behind {narrow?.Name}: it is as high, and wider");
            }
        }
    }

    private static void CheckPeople(StoryScene scene, Faults faults)
    {
        string list = scene.At("puppets", "puppets.json");
        foreach (var person in scene.People)
        {
            if (!scene.Items.Exists(i => i.Number == person.Above))
            {
                faults.Add(list, person.Line, "QP58", $"{person.Name} stands above item {person.Above}, which isn't there");
            }

            foreach (string pose in StoryPictures.Poses.Except(person.Poses)) faults.Add(list, person.Line, "QP58", $"{person.Name} has no pose {pose}");
            foreach (string file in person.Pictures.Where(f => !System.IO.File.Exists(scene.At("puppets", f))))
            {
                faults.Add(list, person.Line, "QP52", $"{file} isn't there");
            }
        }
    }

    /// <summary>A new player can repair one thing at once.</summary>
    private static void CheckFirstPrice(StoryScene scene, Faults faults)
    {
        const string key = "story_star_init_count,";
        string row = System.IO.File.ReadLines(Sources.At("tables", "Config", "config_game.csv"))
            .FirstOrDefault(static l => l.StartsWith(key, StringComparison.Ordinal), key + "5");
        if (!int.TryParse(row.Split(',')[1], out int stars) || scene.Items.MinBy(static i => i.Order) is not { } first
            || first.Stars <= stars)
        {
            return;
        }

        faults.Add(first.Row.File, first.Row.Line, "QP59", $"the first repair costs {first.Stars}, and a new player has {stars}");
    }
}
