using System.Globalization;

namespace QuietPieces.Content;

/// <summary>The rows of the story's four tables, of its texts and of its puzzles.</summary>
internal static class StoryTables
{
    private const int FirstText = 5_100_000, TextsOfAScene = 1000;
    private const int Title = 1, Whole = 2, ItemNames = 10, SpeakerNames = 100, Lines = 200;
    private const int Enter = 1, Complete = 2, Replay = 3, Repaired = 10;

    public static void Fill(List<StoryScene> scenes, Dictionary<string, string> config, Dictionary<string, string> cms)
    {
        Append(config, "config_story_scene", scenes.Select(static (s, i) => new Row
        {
            ["id"] = s.Id, ["title"] = Text(s, Title), ["order"] = i + 1, ["scene_resource_url"] = $"story/v{s.Version}/",
            ["scene_complete_des"] = Text(s, Whole), ["level"] = 1,
            ["scene_enter_script"] = Script(s, "enter"), ["scene_complete_script"] = Script(s, "complete"),
            ["scene_replay_script"] = Script(s, "replay"), ["card_top"] = s.Row["card_top"],
            ["overcast"] = s.Row["overcast"],
        }));
        Append(config, "config_story_action", scenes.SelectMany(static s => s.Items.Select(i => Action(s, i))));
        Append(config, "config_story_script", scenes.SelectMany(static s => s.Lines.GroupBy(static l => l.Moment).Select(moment => new Row
        {
            ["script_id"] = Script(s, moment.Key), ["dialog_group"] = string.Join('|', moment.Select(l => Line(s, l))),
            ["autoplay_interval"] = 0,
        })));
        Append(config, "config_story_dialog", scenes.SelectMany(static s => s.Lines.Select(l => new Row
        {
            ["dialog_id"] = Line(s, l), ["dialog_order"] = s.Lines.IndexOf(l) + 1, ["dialog_avatar"] = $"story_{s.Id}_{l.Speaker}",
            ["avatar_position"] = l.Row["side"],
            ["dialog_title"] = Text(s, SpeakerNames + s.Speakers.IndexOf(l.Speaker)), ["dialog_text"] = Text(s, Lines + s.Lines.IndexOf(l)),
            ["dialog_skip_switch"] = 1,
        })));
        Append(cms, "cms_language", scenes.SelectMany(Texts));
        // In no theme and without a date: only the story shows them.
        Append(cms, "cms_picture", scenes.SelectMany(static s => s.Items.Select(i => StoryFiles.PuzzleId(s, i)).Select(static id => new Row
        {
            ["ID"] = id, ["Enable"] = "T", ["Pic_Dir"] = id + "a", ["Pic_Type"] = 3, ["Pic_Mark"] = 0, ["star_reward"] = 0,
        })));
    }

    private static Row Action(StoryScene scene, StoryItem item)
    {
        // Everything else would stand in the dirt: the clean-up comes first. What the story ends with waits for all the rest.
        var first = scene.Items.Find(static i => i.Kind == StoryItem.CleanUp);
        var before = scene.Items.Where(i => i != item && (i == first || (IsLast(item) && !IsLast(i))));
        return new Row
        {
            ["id"] = StoryFiles.ActionId(scene, item), ["scene"] = scene.Id, ["psd_id"] = item.Number, ["order"] = item.Order,
            ["star_count"] = item.Stars,
            ["text_id"] = Text(scene, ItemNames + item.Number), ["related_pic_id"] = StoryFiles.PuzzleId(scene, item),
            ["difficulty"] = item.Pieces, ["unlock_condition"] = 0,
            ["repair_animi_type"] = item.Kind, ["action_icon"] = item.Row["icon"],
            ["pre_action"] = string.Join('|', before.Select(i => StoryFiles.ActionId(scene, i))),
            ["action_complete_script"] = Script(scene, $"repaired {item.Number}"),
        };
    }

    private static bool IsLast(StoryItem item) => item.Row["comes"] == "last";

    private static IEnumerable<Row> Texts(StoryScene scene)
    {
        yield return Text(scene, Title, scene.Row.Texts("title"));
        yield return Text(scene, Whole, scene.Row.Texts("complete"));
        foreach (var item in scene.Items) yield return Text(scene, ItemNames + item.Number, item.Row.Texts("name"));
        foreach (var (i, name) in scene.Speakers.Index())
        {
            yield return Text(scene, SpeakerNames + i, scene.Names[name].Texts("name"));
        }

        foreach (var (i, line) in scene.Lines.Index()) yield return Text(scene, Lines + i, line.Row.Texts("text"));
    }

    private static int Text(StoryScene scene, int place) => FirstText + (scene.Id - 100) * TextsOfAScene + place;

    private static Row Text(StoryScene scene, int place, Dictionary<string, string> texts)
    {
        var row = new Row { ["id"] = Text(scene, place) };
        foreach (var (language, text) in texts) row[language] = text.Replace(',', '^');
        return row;
    }

    private static int Line(StoryScene scene, StoryLine line) => scene.Id * 1000 + scene.Lines.IndexOf(line) + 1;

    /// <summary>0 where nothing is said.</summary>
    private static int Script(StoryScene scene, string moment)
    {
        if (!scene.Lines.Exists(l => l.Moment == moment)) return 0;
        int place = moment switch
        {
            "enter" => Enter,
            "complete" => Complete,
            "replay" => Replay,
            _ => Repaired + int.Parse(moment.Split(' ')[^1], CultureInfo.InvariantCulture),
        };
        return scene.Id * 100 + place;
    }

    /// <summary>A table keeps its own columns and their order.</summary>
    private static void Append(Dictionary<string, string> tables, string name, IEnumerable<Row> rows)
    {
        string[] columns = tables[name].Split('\n')[0].Split(',');
        string Line(Row row) =>
            string.Join(',', columns.Select(c => Convert.ToString(row.GetValueOrDefault(c), CultureInfo.InvariantCulture)));
        tables[name] = tables[name].TrimEnd('\n') + "\n" + string.Concat(rows.Select(row => Line(row) + "\n"));
    }

    private sealed class Row : Dictionary<string, object>;
}
