using System.IO.Compression;

namespace QuietPieces.Game.Tests;

/// <summary>The daily picks, with tables of the test's own.</summary>
public sealed class TodayPicksTests : IDisposable
{
    private readonly string _data = HeadlessHost.NewFolder();

    private string Shipped => Path.Combine(_data, "shipped");

    public void Dispose() => Directory.Delete(_data, recursive: true);

    [Theory]
    [InlineData("1011|1012|1013|1014", "1011 1012 1001 1002 1013 1014")]
    [InlineData("1011", "1011")]
    // A picture that two sources offer stands at its first place.
    [InlineData("1001|1012|1013", "1001 1012 1002 1013")]
    public void SourcesFillTheListPlaceByPlace(string local, string expected)
    {
        QelFileUtil.CopyFolder(Path.Combine(Assets.Folder, "config"), Shipped);
        using var game = new HeadlessHost(new()
        {
            Start = () =>
            {
                QelConfigPathUtil.OtherBundledZipFolder = Shipped;
                AppEntrance.Start();
            },
            DataDir = _data,
        });
        void Home() => game.RunUntil(() => game.Find("**/TabBar(Clone)") is { ActiveInScene: true }, atMost: 3);
        Home();
        game.Quit();
        Set("today_content_priority", "config_pic|daily_rec_local");
        Set("dailyrec_allart_list_switch", "F");
        Set("dailyrec_insert_pic", "1001|1002");
        Set("dailyrec_insert_pic_position", "3");
        Change("CMS/cms_dailyrec_local", lines => [.. lines, $"1,{local}{new string(',', 19)}"]);
        game.Restart();
        Home();
        Assert.Equal(expected, string.Join(' ', TodayDataMgr.Instance.GetViewModel().TagItemMetas[0].PicList));
    }

    private void Set(string key, string value) =>
        Change("Config/config_game", lines => [.. lines.Where(l => !l.StartsWith(key + ",", StringComparison.Ordinal)), $"{key},{value},,"]);

    /// <summary>In the archive that ships: whatever differs from it counts as spoilt.</summary>
    private void Change(string table, Func<string[], string[]> change)
    {
        using var archive = ZipFile.Open(Path.Combine(Shipped, "RemoteCSV.zip"), ZipArchiveMode.Update);
        var entry = archive.GetEntry($"RemoteCSV/{table}.csv")!;
        using var reader = new StreamReader(entry.Open());
        string[] lines = change(reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries));
        reader.Dispose();
        entry.Delete();
        using var writer = new StreamWriter(archive.CreateEntry($"RemoteCSV/{table}.csv").Open());
        foreach (string line in lines) writer.Write(line + "\n");
    }
}
