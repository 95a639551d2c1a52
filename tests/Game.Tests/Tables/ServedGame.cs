using System.Text.Json;

namespace QuietPieces.Game.Tests;

/// <summary>A game with a few tables of the test's own, and a server that begins with the same.</summary>
internal sealed class ServedGame : IDisposable
{
    public const string Settings = "key,value\n,\n,\nsound_volume,1\nmusic_volume,0.6\n";
    public const string Categories = "ID,Des\n,\n,\n1,Birds\n2,Boats\n";
    private readonly TablesGame _game = new();

    public ServedGame()
    {
        Ship(Settings, Categories);
        Server = new LocalServer(null, new ServedTables(_game.Archive), new ServedTrial(), new ServedCollector());
    }

    public LocalServer Server { get; }

    public ServedTables Tables => Server.Get<ServedTables>();

    public HeadlessHost Host => _game.Host;

    public int Finished => _game.Finished;

    /// <summary>Below the data folder: what was downloaded, of both sets.</summary>
    public string Downloads => Path.Combine(_game.Unpacked, "..", "..", "RemoteCSV");

    public static string Setting(string key) => TablesGame.Setting(key);

    /// <summary>As a build packs them, with their lists.</summary>
    public ServedGame Ship(string settings, string categories, string topics = "topic_id,title\n,\n,\n1,Rivers\n")
    {
        (string Name, string Text)[] config = [("config_game.csv", settings), ("config_coreplay.csv", "type_id,switch\n,\n,\n3,1\n")],
            cms = [("cms_category.csv", categories), ("cms_topic.csv", topics), ("cms_picture.csv", "ID,Enable\n,\n,\n1001,T\n")];
        _game.Ship([.. config, ("config_index.json", Index(config)), .. cms, ("cms_index.json", Index(cms))]);
        return this;
    }

    public static string Index(params (string Name, string Text)[] tables) => JsonSerializer.Serialize(new
    {
        Data = new { version = 10 },
        Resource = tables.ToDictionary(static table => table.Name, static table => new { md5 = ServedTables.Sum(table.Text) }),
    });

    /// <summary>Starts, or starts again.</summary>
    public ServedGame Start(bool served = true, bool upgraded = false)
    {
        _game.Start(() =>
        {
            if (upgraded) QelPreferences.SetString("QelXMasterApplicationVersionKey", "0.1.0");
            QelXMaster.SetCmsMapper(new Dictionary<string,
                Type> { ["cms_category"] = typeof(CmsCategoryRawMeta), ["cms_topic"] = typeof(CmsTopicRawMeta), ["cms_picture"] = typeof(CmsPictureRawMeta) });
            if (served) OwnServer.Use(Server.Address);
        });
        return this;
    }

    /// <summary>Until both sets have their answer. It is asked once in a run, three seconds after the start.</summary>
    public ServedGame Ask()
    {
        Host.RunUntil(static () => QelAppLogUtil.Events.Count(static e => e.Action == "xmaster_request" && (string?)e.Fields["xmaster_request_type"] != "ab") == 2, atMost: 30);
        return this;
    }

    public void Dispose()
    {
        _game.Dispose();
        Server.Dispose();
    }
}
