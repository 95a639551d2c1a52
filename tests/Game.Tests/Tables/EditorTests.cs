using QuietPieces.Game.Workbench;

namespace QuietPieces.Game.Tests;

public sealed class EditorTests : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("quiet-pieces-editor").FullName;
    private HeadlessHost _game = null!;

    public void Dispose()
    {
        _game.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    [Fact]
    public void ACellIsFoundChangedAndKept()
    {
        Open();
        _game.Click("**/ItemInput");
        _game.Type("pic");
        string[] keys = [.. Part<DropDown>("Item").Options];
        Assert.True(keys.Length > 3 && keys[0].StartsWith("pic", StringComparison.Ordinal));
        Assert.Equal(keys.Order(Comparer<string>.Create(static (a, b) => a.IndexOf("pic", StringComparison.Ordinal) - b.IndexOf("pic", StringComparison.Ordinal))), keys);

        Click("ItemClearBtn");
        _game.Click("**/ItemInput");
        _game.Type("sound_volu");
        _game.Key(Key.Enter);
        Assert.Equal(("sound_volume", "value"), (Part<TextField>("Item/ItemInput").Text, Part<DropDown>("Value").SelectedText));
        foreach (string value in new[] { "0.25", "0.75" })
        {
            Part<TextField>("Content").Text = "";
            _game.Click("**/Content");
            _game.Type(value);
            Click("Serialize");
        }

        Click("Check");
        Assert.Equal("configs:\ntable:config_game\n  item:sound_volume\n  title:value,value:0.75\n\n\n", _game.Find("**/Viewport/Content/Text")!.Get<Label>()!.Text);

        // Nobody else sees it, and developers do.
        Open(debug: false);
        Assert.NotEqual("0.75", QelXMaster.GameConfigStringValue("sound_volume"));
        Open();
        Assert.Equal("0.75", QelXMaster.GameConfigStringValue("sound_volume"));
        Click("ClearAll");
        Open();
        Assert.NotEqual("0.75", QelXMaster.GameConfigStringValue("sound_volume"));
    }

    [Fact]
    public void AMissingSettingIsAdded()
    {
        Open();
        Assert.Equal(3, QelXMaster.GameConfigIntValue("nobody_wrote_this", 3));
        Click("Add");
        Assert.Equal("nobody_wrote_this,'value',", Line().Text);
        Click("Buttons/Check");
        Click("Buttons/Add");
        Line().Text = "nobody_wrote_this,5,";
        Click("Buttons/Check");
        Click("Buttons/Add");
        Click("Plus");
        _game.Type("too,many,cells,here,and,more");
        Click("Buttons/Check");
        Click("Buttons/Add");
        Open();
        Assert.Equal(5, QelXMaster.GameConfigIntValue("nobody_wrote_this", 3));
        Assert.Null(QelXMaster.GetRawMeta<ConfigGameRawMeta>("too"));

        TextField Line() => _game.Find("**/LoseTips/Scroll View/Viewport/Content")!.Children[0].Get<TextField>()!;
    }

    /// <summary>Its key stands in the type that it shares with another table.</summary>
    [Fact]
    public void ARowIsAddedToATableWithSharedColumns()
    {
        Open();
        Click("Add");
        var tables = _game.Find("**/ConfigAddField(Clone)")!.Part<DropDown>("Config");
        tables.Choose(tables.Options.ToList().IndexOf("cms_dailypic"));
        Click("Plus");
        _game.Type("week 1,2027/01/04,2027/01/10,1,2,3,4");
        Click("Buttons/Check");
        Click("Buttons/Add");
        Open();
        Assert.Equal("2027/01/04", QelXMaster.GetRawMeta<CmsDailypicRawMeta>("week 1")?.StartDate);
    }

    [Fact]
    public void ADamagedFileIsKeptAside()
    {
        File.WriteAllText(Path.Combine(_data, "config_mock.json"), "{\"configs\":[");
        Open();
        Assert.True(QelXMaster.IsInitializeFinished);
        Assert.True(File.Exists(Path.Combine(_data, "config_mock.damaged.json")));
    }

    private T Part<T>(string path) where T : class => _game.Find("**/DebugMockUI(Clone)")!.Part<T>(path);

    private void Click(string path)
    {
        _game.Run(0.2f);
        _game.Click("**/" + path);
        _game.Run(0.8f);
    }

    private void Open(bool debug = true)
    {
        _game?.Dispose();
        _game = new(new()
        {
            DataDir = _data,
            Start = () =>
            {
                QelAppCnfManager.IsDebug = debug;
                WorkbenchMenu.Open("Tables");
            },
        });
        _game.Run(1.5f);
    }
}
