using System.Text.Json;
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Game.Tests;

public class CsvTests
{
    [Theory]
    // The line of names, a row, and what each member reads.
    [InlineData("Number,Text,Flag", "1.5,\"a\",yes", "15 \"a\" True 0")]
    [InlineData("Number,Text,Flag", "3-,,Yes ", "-3  True 0")]
    [InlineData("Number,Text,Flag", ", a , true", "0  a  False 0")]
    [InlineData("Number,Text,else", "2024/03/07,x,1", "20240307 x False 0")]
    [InlineData("number,text,Field", "5,x,1.5", "0  False 0")]
    [InlineData("Field,fraction", "7,2.5", "0  False 7 2.5 None")]
    [InlineData("Kind,fraction", "second,x", "0  False 0 0 Second")]
    public void CellsFillTheMembersOfTheirColumn(string names, string row, string expected)
    {
        var rows = (List<Row>)QelCSVUtil.Parse($"\uFEFF{names}\r\n\r\n\r\n{row}", QelCSVUtil.DataStart, typeof(Row), []);
        Assert.StartsWith(expected, rows.Single().ToString());
    }

    [Fact]
    public void LinesWithAnotherNumberOfCellsAreNamedAndTheOthersCount()
    {
        const string text = "key,value\n,\n,\na,1\n\na,b,c\nx\r\nb,\n";
        var faults = new List<CsvFault>();
        var rows = (List<ConfigGameRawMeta>)QelCSVUtil.Parse(text, QelCSVUtil.DataStart, typeof(ConfigGameRawMeta), faults);
        Assert.Equal(["a1", "b"], rows.Select(r => r.Key + r.Value));
        Assert.Equal([new(5, "values:3  keys:2  line:a,b,c"), new(6, "values:1  keys:2  line:x")], faults);
        // A text in memory counts without its blank lines, a file with them.
        Assert.Empty(QelCSVUtil.ModelListWithContent("key,value\n\n\na,1", QelCSVUtil.DataStart, typeof(ConfigGameRawMeta)));
        Assert.Single(QelCSVUtil.Parse("key,value\n\n\na,1", QelCSVUtil.DataStart, typeof(ConfigGameRawMeta), []));
    }

    [Fact]
    public void RowsAreMadeAndChangedByTheNamesOfTheirColumns()
    {
        var (row, message) = QelCSVUtil.CreateCsvModel(typeof(ConfigGameRawMeta), new Dictionary<string, string> { ["key"] = "a" });
        Assert.Null(row);
        Assert.Equal("ConfigGameRawMeta field not delivered: value, ", message);
        var category = new CmsCategoryRawMeta { Id = 3, Des = "old" };
        var copy = (CmsCategoryRawMeta)QelCSVUtil.CopyCsvModel(category);
        (bool success, message) = QelCSVUtil.ResetPropertyValues(category, new Dictionary<string, string> { ["Des"] = "new", ["IsSpecialCategory"] = "T" });
        Assert.False(success);
        Assert.Equal("CmsCategoryRawMeta There is no corresponding field in the code: IsSpecialCategory, ", message);
        Assert.Equal("new", category.Des);
        QelCSVUtil.ResetObjectProperties(category, copy);
        Assert.Equal("old", category.Des);
        Assert.Equal(12, QelCSVUtil.GetValue("12", QelCSVUtil.GetPkPropertyInfo(typeof(CmsCategoryRawMeta))!.PropertyType));
    }

    [Fact]
    public void JsonTakesFlagsAndNumbersAsPeopleWriteThem()
    {
        var row = JsonSerializer.Deserialize<ConfigParisAdRawMeta>("""{"switch":" YES ","interstitial_interval":" -7 ","reward_interval":42,"countdown":"3.5","style":99999999999}""")!;
        Assert.Equal((true, -7, 42, 0, 0), (row.Switch, row.InterstitialInterval, row.RewardInterval, row.Countdown, row.Style));
        Assert.False(JsonSerializer.Deserialize<ConfigParisAdRawMeta>("""{"switch":2}""")!.Switch);
    }

    /// <summary>Whatever names a table must lead to rows that the reader, the database and the content tool can use.</summary>
    [Fact]
    public void EveryTableHasAKeyAndMembersThatCanBeRead()
    {
        foreach (var (name, type) in RowTypes.Config.Concat(RowTypes.Cms).Concat(RowTypes.Local))
        {
            var columns = QelCSVUtil.Columns(type);
            string text = $"{string.Join(',', columns.Keys)}\n\n\n{string.Join(',', columns.Select(static _ => "1"))}";
            var row = Assert.IsAssignableFrom<IPrimaryKey>(QelCSVUtil.Parse(text, QelCSVUtil.DataStart, type, [])[0]);
            if (QelCSVUtil.GetPkPropertyInfo(type) is { } key) Assert.Equal(key.GetValue(row), row.GetKey());
            else Assert.Equal("config_finish_page_style", name);
        }
    }

    private enum Kind
    {
        None,
        Second,
    }

    private sealed class Row
    {
        public int Field = 0;

        [PrimaryKey] public int Number { get; set; }

        public string Text { get; set; } = "";

        public bool Flag { get; set; }

        [JsonPropertyName("fraction")] public float Fraction { get; set; }

        public Kind Kind { get; set; }

        public override string ToString() => FormattableString.Invariant($"{Number} {Text} {Flag} {Field} {Fraction} {Kind}");
    }
}
