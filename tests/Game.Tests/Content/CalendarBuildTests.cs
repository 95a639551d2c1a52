using System.IO.Compression;

namespace QuietPieces.Game.Tests;

public class CalendarBuildTests
{
    /// <summary>No update may take a day out of a player's month.</summary>
    [Fact]
    public void ANewPictureChangesNothingBeforeItIsThere()
    {
        using var content = new SmallContent();
        for (int id = 1001; id < 1010; id++) content.Add($"{id}", 1000, 1000);
        Change(content, "1004", "2020/01/01,", "2026/10/01,12/24");
        Change(content, "1005", "2020/01/01,", "2020/01/01,12/01-02/28");
        Assert.Equal(0, content.Build("built").Code);
        string[] before = Rows(content);
        Assert.Equal(("2026/11/01,1002,1003,1001", "2030/12/31"), (before[0], before[^1][..10]));
        Assert.All(before, static row => Assert.Equal(row[5..10] == "12/24", row.Contains("1004", StringComparison.Ordinal)));
        Assert.All(before, static row => Assert.True(row[5..7] is "12" or "01" or "02" || !row.Contains("1005", StringComparison.Ordinal)));

        content.Add("1010", 1000, 1000);
        Change(content, "1010", "2020/01/01", "2027/03/01");
        Assert.Equal(0, content.Build("built").Code);
        string[] after = Rows(content);
        int isThere = Array.FindIndex(before, static row => row.StartsWith("2027/03/01", StringComparison.Ordinal));
        Assert.Equal(before[..isThere], after[..isThere]);
        Assert.Contains("1010", after[isThere], StringComparison.Ordinal);

        content.Change("pictures/pictures.csv", static line => line.Replace("12/24", "24/12"));
        Assert.Contains("pictures.csv(7): error QP10", Assert.Single(content.Build("built").Lines), StringComparison.Ordinal);
    }

    private static void Change(SmallContent content, string picture, string from, string to) => content.Change("pictures/pictures.csv",
        line => line.StartsWith(picture, StringComparison.Ordinal) ? line.Replace(from, to, StringComparison.Ordinal) : line);

    private static string[] Rows(SmallContent content)
    {
        using var zip = ZipFile.OpenRead(content.Result("built", "config/RemoteCSV.zip"));
        using var reader = new StreamReader(zip.GetEntry("RemoteCSV/CMS/cms_jigsaw_daily_pic.csv")!.Open());
        return [.. reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(QelCSVUtil.DataStart)];
    }
}
