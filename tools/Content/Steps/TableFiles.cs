using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using QuietPieces.Base.Core;
using QuietPieces.Base.Tables;

namespace QuietPieces.Content;

/// <summary>The tables: completed, read with the game's own reader, and packed with their indexes.</summary>
internal static class TableFiles
{
    private static readonly string[] Countries = ["us", "ca", "au", "jp", "gb", "ru", "br", "in", "id", "mx", "co", "cl"];

    private const string Presents = "888";

    public static void Add(Workshop shop, List<Picture> pictures, List<StoryScene> scenes, List<string> bundles)
    {
        var config = Read("Config");
        var cms = Read("CMS");
        var local = Read("LocalCSV");
        cms["cms_picture"] = Table("ID,Enable,Tag,Pic_Dir,Pic_Type,Pic_Mark,star_reward,title", pictures.OrderBy(p => p.Id, StringComparer.Ordinal)
            .Select(p => $"{p.Id},T,{string.Join('|', p.Categories)},{p.Dir},3,{MarkOf(p.Id, cms)},1,{p.Title.Replace(',', '^')}"));
        Languages.Join(shop.Faults, cms);
        Languages.CheckSurveys(shop.Faults);
        Languages.CheckLetters(shop.Faults);
        StoryTables.Fill(scenes, config, cms);
        config["config_region"] = Fill(config["config_region"], Countries, "other");
        cms["cms_category"] = WithPictures(cms["cms_category"], pictures);
        cms["cms_picture_send"] = Table("picture_id,update_date", pictures.Where(p => p.Sent.Length > 0)
            .OrderBy(p => p.Sent, StringComparer.Ordinal).ThenByDescending(p => p.Order).Select(p => $"{p.Id},{p.Sent}"));
        cms["cms_jigsaw_daily_pic"] = Table("data,pic_list_1,pic_list_2,pic_list_3", DailyPictures.Calendar(pictures));
        cms["cms_dailypic_lifetime"] = Table("WeekId,LifeTime,TopicId1,TopicId2,TopicId3,TopicId4", DailyPictures.Weeks(cms["cms_topic"]));
        cms["cms_picture_order"] = Table("id,order0", pictures.OrderBy(p => p.Id, StringComparer.Ordinal).Select(p => $"{p.Id},{10000 - p.Order}"));
        local["res_asset_bundle"] = Table("bundle_id,name,path,dependencies,location,hash", bundles.Select(static (b, i) => $"{i + 1},{b.Split('_')[0]},jigsaw,,0,{b.Split('_')[1]}"));
        local["similarity"] = Table("PicId,SimList", Similar(pictures));
        if (cms.TryGetValue("cms_push_daily_new", out string? reminders)) cms["cms_push_daily_new"] = GoOn(reminders);
        CheckFeed(shop, config["config_region"], pictures);
        CheckFiles(shop, local["res_resource"]);
        Covers.Check(shop, cms);
        Check(shop, "Config", config, RowTypes.Config);
        Check(shop, "CMS", cms, RowTypes.Cms);
        Check(shop, "LocalCSV", local, RowTypes.Local);
        string version = File.ReadAllText(Sources.At("tables", "version")).Trim();
        Pack(shop, "LocalCSV", [("", local)], version);
        Pack(shop, "RemoteCSV", [("Config/", config), ("CMS/", cms)], version);
    }

    private static Dictionary<string, string> Read(string folder) =>
        Directory.GetFiles(Sources.At("tables", folder), "*.csv")
            .ToDictionary(f => Path.GetFileNameWithoutExtension(f), f => LinesOf(File.ReadAllText(f, Encoding.UTF8)));

    /// <summary>Every editor ends lines in its own way.</summary>
    private static string LinesOf(string text) => text.TrimStart('\uFEFF').Replace("\r\n", "\n").Replace('\r', '\n');

    private static string Table(string names, IEnumerable<string> rows)
    {
        string empty = new(',', names.Count(c => c == ','));
        return $"{names}\n{empty}\n{empty}\n{string.Concat(rows.Select(r => r + "\n"))}";
    }

    /// <summary>An empty or missing cell takes what one column says.</summary>
    private static string Fill(string table, string[] columns, string from)
    {
        string[] lines = table.TrimEnd('\n').Split('\n'), names = lines[0].Split(',');
        int source = Array.IndexOf(names, from);
        string[] all = [names[0], from, .. columns.Where(c => c != from)];
        return string.Concat(lines.Select((line, i) =>
        {
            string[] cells = line.Split(',');
            // A line with another number of cells is for the check to name.
            if (cells.Length != names.Length) return line + "\n";
            string Of(string column)
            {
                int at = Array.IndexOf(names, column);
                if (i == 0) return column;
                return at >= 0 && cells[at].Length > 0 ? cells[at] : i < QelCSVUtil.DataStart ? "" : cells[source];
            }

            return string.Join(',', all.Select(Of)) + "\n";
        }));
    }

    /// <summary>The badges of presents and of the storybook.</summary>
    private static int MarkOf(string picture, Dictionary<string, string> cms)
    {
        const int present = 6, story = 7;
        bool IsIn(string table, int column) => cms[table].Split('\n').Any(line => line.Split(',').ElementAtOrDefault(column) == picture);
        return IsIn("cms_bonus_pics", 1) ? present : IsIn("cms_story_content", 0) ? story : 0;
    }

    private static string WithPictures(string table, List<Picture> pictures)
    {
        string[] lines = table.TrimEnd('\n').Split('\n');
        return string.Concat(lines.Select((line, i) =>
        {
            string last = i switch
            {
                0 => "Tag_pic_id_list",
                < QelCSVUtil.DataStart => "",
                // What is no number is for the check to name.
                _ => int.TryParse(line.Split(',')[0], CultureInfo.InvariantCulture, out int id) ? string.Join('|', pictures.Where(p => p.Categories.Contains(id)).OrderBy(p => p.Order).Select(p => p.Id)) : "",
            };
            return $"{line},{last}\n";
        }));
    }

    /// <summary>First what shares most themes, then on from the picture itself, so that each leads to others. The game keeps back what hasn't come out.</summary>
    private static IEnumerable<string> Similar(List<Picture> pictures)
    {
        // Whole rows of two, three or six. Of fewer, hardly any might be out.
        const int most = 18;
        static int Shared(Picture one, Picture other) => one.Categories.Intersect(other.Categories).Count();
        return from p in pictures
               let like = pictures.Where(o => o != p && Shared(p, o) > 0).OrderByDescending(o => Shared(p, o)).ThenBy(o => o.Order < p.Order).ThenBy(static o => o.Order).Take(most)
               where like.Any()
               select $"{p.Id},{string.Join('|', like.Select(static o => o.Id))}";
    }

    /// <summary>Reminders for five years: after its last day the list begins anew. Who stays away has five days planned, and hears one of them.</summary>
    private static string GoOn(string reminders)
    {
        const int last = 5 * 365, apart = 5;
        string[] lines = reminders.TrimEnd('\n').Split('\n'), names = lines[0].Split(',');
        int id = Array.IndexOf(names, "push_id"), date = Array.IndexOf(names, "push_date");
        // A list without these columns is for the check to name.
        if (id < 0 || date < 0) return reminders;
        int DayOf(string[] row) => int.TryParse(row[date], out int day) ? day : 0;
        var own = lines.Skip(QelCSVUtil.DataStart).Select(static line => line.Split(',')).Where(row => row.Length == names.Length && DayOf(row) > 0).ToList();
        if (own.Count == 0) return reminders;
        int first = own.Max(DayOf) + apart;
        var more = Enumerable.Range(0, Math.Max(0, (last - first) / apart + 1)).Select(i =>
        {
            string[] row = [.. own[i % own.Count]];
            (row[id], row[date]) = ($"d{first + i * apart}", $"{first + i * apart}");
            return string.Join(',', row);
        });
        return string.Join('\n', [.. lines, .. more]) + "\n";
    }

    /// <summary>A category in the home's list needs two rows of pictures. That of the presents fills with time.</summary>
    private static void CheckFeed(Workshop shop, string table, List<Picture> pictures)
    {
        const int fewest = 6;
        string[] lines = table.Split('\n');
        int at = Array.FindIndex(lines, static l => l.StartsWith("today_tag_order,", StringComparison.Ordinal));
        if (at < 0) return;
        foreach (string category in lines[at].Split(',').Skip(1).SelectMany(static c => c.Split('|')).Distinct().Where(static c => c != Presents))
        {
            if (category.Length == 0) continue;
            var own = pictures.FindAll(p => p.Categories.Any(c => c.ToString(CultureInfo.InvariantCulture) == category));
            void Fault(string text) => shop.Faults.Add(Sources.At("tables", "Config", "config_region.csv"), at + 1, "QP13", $"category {category} of today_tag_order {text}");
            if (own.Count < fewest) Fault($"has {own.Count} pictures and needs {fewest}");
            else if (!own.Exists(static p => DailyPictures.TryDay(p.Sent, out var day) && day != default && day <= QelFAppInfo.Release))
                Fault("would be empty until its first picture comes out: give one that is there from the start 2020/01/01 as \"sent\"");
        }
    }

    private static void CheckFiles(Workshop shop, string table)
    {
        string[] lines = table.TrimEnd('\n').Split('\n'), names = lines[0].Split(',');
        int name = Array.IndexOf(names, "name"), path = Array.IndexOf(names, "path");
        for (int i = QelCSVUtil.DataStart; i < lines.Length; i++)
        {
            string[] cells = lines[i].Split(',');
            if (cells.Length == names.Length && cells[path].StartsWith("ResArt/", StringComparison.Ordinal) && !shop.Ships($"{cells[path]}/{cells[name]}"))
            {
                shop.Faults.Add(Sources.At("tables", "LocalCSV", "res_resource.csv"), i + 1, "QP09", $"no file ships as {cells[path]}/{cells[name]}");
            }
        }
    }

    /// <summary>Whatever the game would skip or misread stops the build.</summary>
    private static void Check(Workshop shop, string folder, Dictionary<string, string> tables, IReadOnlyDictionary<string, Type> known)
    {
        foreach (string name in known.Keys.Except(tables.Keys)) shop.Faults.Add(Sources.At("tables", folder, name + ".csv"), 1, "QP07",
            "the game reads this table: it needs at least its line of names");
        foreach (var (name, text) in tables)
        {
            string file = Sources.At("tables", folder, name + ".csv");
            if (!known.TryGetValue(name, out var type))
            {
                shop.Faults.Add(file, 1, "QP07", "the game knows no such table");
                continue;
            }

            if (text.TrimStart(',', '\n').Length == 0)
            {
                shop.Faults.Add(file, 1, "QP07", "the table is empty: it needs at least its line of names");
                continue;
            }

            string[] lines = text.TrimEnd('\n').Split('\n'), names = lines[0].Split(',');
            foreach (string column in names)
            {
                if (column is not ("default" or "remark") && !QelCSVUtil.Columns(type).ContainsKey(column)) shop.Faults.Add(file, 1, "QP05", $"no row has a column \"{column}\"");
            }

            var faults = new List<CsvFault>();
            var rows = QelCSVUtil.Parse(text, QelCSVUtil.DataStart, type, faults);
            foreach (var fault in faults) shop.Faults.Add(file, fault.Line + 1, "QP04", fault.Text);
            for (int i = QelCSVUtil.DataStart; i < lines.Length; i++)
            {
                foreach (var (column, cell) in names.Zip(lines[i].Split(',')))
                {
                    if (QelCSVUtil.GetPropertyInfo(type, column) is { } property && !IsClean(cell, property.PropertyType)) shop.Faults.Add(file, i + 1, "QP08",
                        $"\"{cell}\" is no clean value for {column}");
                }
            }

            var keys = new HashSet<object>();
            for (int i = 0; i < rows.Count; i++)
            {
                if (rows[i] is IPrimaryKey row && !keys.Add(row.GetKey())) shop.Faults.Add(file, i + QelCSVUtil.DataStart + 1, "QP06", $"the key \"{row.GetKey()}\" stands here again");
            }
        }
    }

    /// <summary>The game reads 1.5 as 15 where it expects a whole number, and "on" as off.</summary>
    private static bool IsClean(string cell, Type type) => cell.Length == 0 || type == typeof(string) ||
        (type == typeof(bool) ? cell is "T" or "F" : type == typeof(int) ? int.TryParse(cell, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _)
            : QelValueUtils.FloatTryParse(cell, out _));

    private static void Pack(Workshop shop, string name, (string Folder, Dictionary<string, string> Tables)[] parts, string version)
    {
        string key = version + string.Concat(parts.SelectMany(p => p.Tables.OrderBy(t => t.Key, StringComparer.Ordinal).Select(t => p.Folder + t.Key + t.Value)));
        shop.Add($"config/{name}.zip", key, () =>
        {
            var entries = new List<(string, byte[])> { (name + "/", []) };
            foreach (var (folder, tables) in parts)
            {
                if (folder.Length > 0) entries.Add(($"{name}/{folder}", []));
                var sorted = tables.OrderBy(t => t.Key, StringComparer.Ordinal).ToList();
                string sums = string.Join(',', sorted.Select(t => $"\"{t.Key}.csv\":{{\"md5\":\"{Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(t.Value)))}\"}}"));
                string index = folder == "CMS/" ? "cms_index.json" : "config_index.json";
                entries.Add(($"{name}/{folder}{index}", Encoding.UTF8.GetBytes($"{{\"Data\":{{\"version\":{version}}},\"Resource\":{{{sums}}}}}")));
                entries.AddRange(sorted.Select(t => ($"{name}/{folder}{t.Key}.csv", Encoding.UTF8.GetBytes(t.Value))));
            }

            return PictureFiles.Zip([.. entries]);
        });
    }
}
