using System.IO.Compression;
using SkiaSharp;

namespace QuietPieces.Game.Tests;

public class BuildTests
{
    [Fact]
    public void PicturesBecomePuzzlesAndOnlyWhatChangedIsMadeAnew()
    {
        using var content = new SmallContent();
        byte[] asItIs = content.Add("1001", 1200, 1200);
        content.Add("1002", 3000, 2000, x: "0.3");
        content.Add("1003", 4000, 3000);
        // As phones do it: the film of a moving photo lies behind the picture.
        File.AppendAllText(content.At("pictures/1003.jpg"), "a film");
        for (int id = 1004; id < 1008; id++) content.Add($"{id}", 1000, 1000);
        Assert.Equal(0, content.Build("first").Code);
        Assert.Equal("ZA", File.ReadAllText(content.Result("first", "content/ab/1001_a"))[..2]);
        Assert.Equal(asItIs, Open(content, "1001").Bytes);
        // The left 2000 pixels end where the blue begins.
        using (var left = SKBitmap.Decode(Open(content, "1002").Bytes)) Assert.Equal((2000, 2000, true), (left.Width, left.Height, left.GetPixel(1980, 1000).Red > 200));
        using (var reduced = SKBitmap.Decode(Open(content, "1003").Bytes)) Assert.Equal((2048, 2048), (reduced.Width, reduced.Height));

        Assert.Contains(" 0 made", content.Build("first").Lines[^1], StringComparison.Ordinal);
        var before = content.Files("first");
        File.Delete(content.At("pictures/1007.jpg"));
        content.Change("pictures/pictures.csv", static line => line.StartsWith("1007", StringComparison.Ordinal) ? null : line);
        Assert.Equal(0, content.Build("first").Code);
        var after = content.Files("first");
        Assert.Equal(["content/ab/1007_a", "content/data/1007_pdata_36.json", "content/pic/1007ai.png", "content/pic/1007ait.png"], before.Keys.Except(after.Keys));
        Assert.Equal(["LocalConfig/stream_files_json.json", "built", "config/LocalCSV.zip", "config/RemoteCSV.zip", "credits.txt"], after.Where(f => before[f.Key].Written != f.Value.Written).Select(f => f.Key));

        // The same again from nothing, elsewhere.
        Assert.Equal(0, content.Build("second").Code);
        Assert.Equal(after.Select(f => (f.Key, f.Value.Bytes)), content.Files("second").Select(f => (f.Key, f.Value.Bytes)));
    }

    [Fact]
    public void EverySlipIsNamedWithItsFileAndLineAndNothingIsLost()
    {
        using var content = new SmallContent();
        for (int id = 1001; id < 1007; id++) content.Add($"{id}", 1000, 1000);
        Assert.Equal(0, content.Build("built").Code);
        var before = content.Files("built");

        content.Add("1007", 998, 1500);
        byte[] whole = content.Add("1008", 1000, 1000);
        File.WriteAllBytes(content.At("pictures/1008.jpg"), whole[..(whole.Length / 2)]);
        content.Add("1404", 1000, 1000);
        string list = content.At("pictures/pictures.csv"), banners = content.At("tables/CMS/cms_banner.csv");
        File.AppendAllText(list, File.ReadAllLines(list)[3].Replace("1001.jpg", "1003.jpg", StringComparison.Ordinal) + "\n");
        File.WriteAllText(content.At("tables/Config/config_quest.csv"), "");
        // An old editor ended its lines like this, and that is no slip.
        File.WriteAllText(banners, File.ReadAllText(banners).Replace('\n', '\r'));
        // A file browser hid this one, and that is none either.
        foreach (string folder in new[] { "icons", "licences", "pictures" })
        {
            File.WriteAllText(content.At(folder + "/.DS_Store"), "");
            // Where a dot alone hides nothing.
            File.SetAttributes(content.At(folder + "/.DS_Store"), FileAttributes.Hidden);
        }

        content.Add("1009", 1000, 1000);
        content.ChangeLine("pictures/pictures.csv", 14, static l => "x" + l);
        content.ChangeLine("pictures/pictures.csv", 5, static l => l.Replace("1002.jpg", "1001.jpg", StringComparison.Ordinal));
        File.WriteAllText(content.At("pictures/released.csv"), "id,fingerprint\n1000,0\n1003,0\n");
        content.ChangeLine("tables/CMS/cms_language.csv", 17, static l => l + ",again");
        content.ChangeLine("tables/CMS/cms_language_fr.csv", 2, static l => l.Replace("{0}", "{1}", StringComparison.Ordinal));
        content.ChangeLine("tables/CMS/cms_language_ru.csv", 2, static l => l[..(l.IndexOf(',') + 1)]);
        content.ChangeLine("tables/CMS/cms_language_ko.csv", 3, static l => l + " \u1200");
        content.ChangeLine("tables/CMS/cms_category.csv", 4, static l => l.Replace("5000101", "5999999", StringComparison.Ordinal));
        content.ChangeLine("tables/CMS/cms_topic.csv", 5, static l => l[..l.IndexOf(',')]);
        content.ChangeLine("tables/CMS/cms_bonus_pics.csv", 4, static l => l[..l.IndexOf(',')]);
        File.WriteAllText(content.At("surveys/10000.json"), "{");
        File.WriteAllText(content.At("surveys/10001.json"), "{}");
        content.ChangeLine("tables/CMS/cms_category.csv", 5, static l => "x" + l);
        content.ChangeLine("tables/Config/config_region.csv", 8, static _ => "today_tag_order,1|2,");
        content.ChangeLine("tables/LocalCSV/res_resource.csv", 4, static l => l.Replace("zun_tab_click_audio", "zun_tab_tick_audio", StringComparison.Ordinal));
        content.ChangeLine("icons/icons.csv", 2, static l => l.Replace("x-regular", "y-regular", StringComparison.Ordinal));
        // A new icon moves it down.
        int theme = Array.FindIndex(File.ReadAllLines(content.At("icons/icons.csv")), static l => l.Contains("mountains-fill", StringComparison.Ordinal)) + 1;
        content.ChangeLine("icons/icons.csv", theme, static l => l.Replace("mountains-fill", "mountain-fill", StringComparison.Ordinal));
        File.WriteAllText(content.At("icons/gift-fill.svg"), "<svg><circle r=\"9\"/></svg>");
        File.Copy(content.At("sounds/zun_toast_appear_audio.ogg"), content.At("sounds/zun_button_click_audio.ogg"), overwrite: true);
        File.WriteAllText(content.At("fonts/mine.ttf"), "");
        File.WriteAllText(content.At("app/app_env.csv"), "key,value\nGDPR_Policy_Url,https://example.org\nES_Report_Url,https://example.org\n");
        File.Delete(content.At("licences/font-nunito.txt"));

        var (code, lines) = content.Build("built");
        Assert.Equal(1, code);
        string[] expected =
        [
            "app/app_env.csv(3): error QP23", "credits.csv(1): error QP40", "credits.csv(2): error QP41", "icons/gift-fill.svg(1): error QP25",
            "icons/icons.csv(2): error QP20", $"icons/icons.csv({theme}): error QP20",
            "pictures/pictures.csv(1): error QP11", "pictures/pictures.csv(5): error QP10", "pictures/pictures.csv(10): error QP12", "pictures/pictures.csv(11): error QP12",
                "pictures/pictures.csv(12): error QP10",
            "pictures/pictures.csv(13): error QP10", "pictures/pictures.csv(13): error QP10", "pictures/pictures.csv(14): error QP10",
            "surveys/10000.json(1): error QP53", "surveys/10001.json(1): error QP53", "tables/CMS/cms_bonus_pics.csv(4): error QP04", "tables/CMS/cms_topic.csv(5): error QP04",
            "pictures/released.csv(2): error QP14", "pictures/released.csv(3): error QP14", "sounds/zun_button_click_audio.ogg(1): error QP22",
            "tables/CMS/cms_language.csv(17): error QP04", "tables/CMS/cms_language_fr.csv(2): error QP17",
            "tables/CMS/cms_category.csv(4): error QP16", "tables/CMS/cms_category.csv(5): error QP08", "tables/CMS/cms_language.csv(4): error QP16", "tables/CMS/cms_language_ko.csv(3): error QP18",
                "tables/Config/config_quest.csv(1): error QP07",
            "tables/Config/config_region.csv(8): error QP13", "tables/LocalCSV/res_resource.csv(4): error QP09",
        ];
        Assert.Equal(expected.Select(e => content.At(e)).Order(StringComparer.Ordinal), lines.Select(l => l[..(l.IndexOf("error QP", StringComparison.Ordinal) + 10)]).Order(StringComparer.Ordinal));
        Assert.Equal([], before.Keys.Except(content.Files("built").Keys));
        Assert.Equal(before["built"], content.Files("built")["built"]);
    }

    /// <summary>Painting programs and screenshots keep clear pixels, or room for them. Downloads may have a comma in their name.</summary>
    [Fact]
    public void APictureWithClearPixelsLiesOnWhite()
    {
        using var content = new SmallContent();
        for (int id = 1001; id < 1007; id++) content.Add($"{id}", 1000, 1000);
        using (var painted = new SKBitmap(new SKImageInfo(1000, 1000, SKColorType.Rgba8888, SKAlphaType.Unpremul)))
        {
            painted.Erase(SKColors.Transparent);
            painted.Erase(SKColors.Blue, new SKRectI(500, 0, 1000, 1000));
            using var file = painted.Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(content.At("pictures/Sky, clear.png"), file.ToArray());
        }

        File.Delete(content.At("pictures/1001.jpg"));
        content.ChangeLine("pictures/pictures.csv", 4, static l => l.Replace("1001.jpg", "Sky^ clear.png", StringComparison.Ordinal));
        var (code, lines) = content.Build("first");
        Assert.True(code == 0, string.Join('\n', lines));
        using var built = SKBitmap.Decode(Open(content, "1001").Bytes);
        SKColor clear = built.GetPixel(250, 500), blue = built.GetPixel(750, 500);
        Assert.True(clear is { Red: > 250, Green: > 250, Blue: > 250, Alpha: 255 } && blue is { Red: < 20, Blue: > 230 }, $"{clear} {blue}");
    }

    /// <summary>Somebody cuts it off, or the disk is full. Then the change is taken back.</summary>
    [Fact]
    public void ABuildThatBrokeOffLeavesNothingOfItsOwn()
    {
        using var content = new SmallContent();
        for (int id = 1001; id < 1007; id++) content.Add($"{id}", 1000, 1000);
        Assert.Equal(0, content.Build("built").Code);
        string file = content.Result("built", "content/pic/1001ai.png"), source = content.At("pictures/1001.jpg");
        byte[] before = File.ReadAllBytes(file), was = File.ReadAllBytes(source);
        content.Add("1007", 1200, 1000);
        File.Copy(content.At("pictures/1007.jpg"), source, overwrite: true);
        // Where a file is written first.
        var inTheWay = Directory.CreateDirectory(content.Result("built", "content/ab/1007_a.new"));
        Assert.NotEqual(0, content.Build("built").Code);
        Assert.NotEqual(before, File.ReadAllBytes(file));

        inTheWay.Delete();
        File.WriteAllBytes(source, was);
        Assert.Equal(0, content.Build("built").Code);
        Assert.Equal(before, File.ReadAllBytes(file));
    }

    /// <summary>A row was copied, and its name stayed as it was.</summary>
    [Fact]
    public void WhatStandsInAListAgainIsNamedWithItsLine()
    {
        using var content = new SmallContent();
        content.Add("1001", 1000, 1000);
        content.AddScene();
        File.WriteAllText(content.At("pictures/covers.csv"), "file,kind,picture,x,y,icon\nred.jpg,tile,1001.jpg,,,\n");
        string[] lists = ["icons/icons.csv", "pictures/covers.csv", "story/people.csv", "story/scenes.csv"];
        foreach (string list in lists) File.AppendAllLines(content.At(list), [File.ReadAllLines(content.At(list))[1]]);
        string[] told = [.. content.Build("built").Lines.Where(static l => l.EndsWith(" stands here again", StringComparison.Ordinal))];
        Assert.Equal(lists.Select(list => $"{content.At(list)}({File.ReadAllLines(content.At(list)).Length})"), told.Select(static l => l[..l.IndexOf(": error", StringComparison.Ordinal)]));
    }

    private static (string Name, byte[] Bytes) Open(SmallContent content, string id)
    {
        using var file = new AbFileStream(content.Result("first", $"content/ab/{id}_a"), PaintUtils.GetHashByte(id), FileMode.Open, FileAccess.Read);
        using var zip = new ZipArchive(file);
        using var entry = Assert.Single(zip.Entries).Open();
        var bytes = new MemoryStream();
        entry.CopyTo(bytes);
        return (zip.Entries[0].Name, bytes.ToArray());
    }
}
