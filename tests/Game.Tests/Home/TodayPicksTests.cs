namespace QuietPieces.Game.Tests;

/// <summary>The daily picks, with tables of the test's own.</summary>
public sealed class TodayPicksTests : IDisposable
{
    private readonly string _data = Path.Combine(Path.GetTempPath(), "quiet-pieces-test", Guid.NewGuid().ToString("N"));

    public void Dispose() => Directory.Delete(_data, recursive: true);

    [Theory]
    [InlineData("1011|1012|1013|1014", "1011 1012 1001 1002 1013 1014")]
    [InlineData("1011", "1011")]
    // A picture that two sources offer stands at its first place.
    [InlineData("1001|1012|1013", "1001 1012 1002 1013")]
    public void SourcesFillTheListPlaceByPlace(string local, string expected)
    {
        using var game = new HeadlessHost(new() { Start = AppEntrance.Start, DataDir = _data });
        void Home() => game.RunUntil(() => game.Find("**/TabBar(Clone)") is { ActiveInScene: true }, atMost: 3);
        Home();
        game.Quit();
        Set("today_content_priority", "config_pic|daily_rec_local");
        Set("dailyrec_allart_list_switch", "F");
        Set("dailyrec_insert_pic", "1001|1002");
        Set("dailyrec_insert_pic_position", "3");
        File.AppendAllText(Table("CMS/cms_dailyrec_local"), $"1,{local}{new string(',', 19)}\n");
        game.Restart();
        Home();
        Assert.Equal(expected, string.Join(' ', TodayDataMgr.Instance.GetViewModel().TagItemMetas[0].PicList));
    }

    private string Table(string name) => Path.Combine(_data, "files", "InitConfig", "RemoteCSV", name + ".csv");

    private void Set(string key, string value)
    {
        string file = Table("Config/config_game");
        File.WriteAllLines(file, [.. File.ReadAllLines(file).Where(l => !l.StartsWith(key + ",", StringComparison.Ordinal)), $"{key},{value},,"]);
    }
}
