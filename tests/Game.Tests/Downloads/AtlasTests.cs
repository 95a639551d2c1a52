using System.IO.Compression;

namespace QuietPieces.Game.Tests;

public sealed class AtlasTests : IDisposable
{
    private readonly string _tables = Directory.CreateTempSubdirectory("quiet-pieces-atlas").FullName;

    public void Dispose() => Directory.Delete(_tables, recursive: true);

    [Fact]
    public void AnAtlasComesByItsNameAndGoesWhenItIsUnloaded()
    {
        using (var zip = ZipFile.Open(Path.Combine(_tables, "LocalCSV.zip"), ZipArchiveMode.Create))
        {
            Write(zip, "res_sprite_atlas", "name,resource_id", "grounds.spriteatlas,7");
            Write(zip, "res_resource", "resource_id,name,path,lifetime,auto_load", "7,ThemeSelect,ResArt/Image/ThemeSelect,2,T");
            Write(zip, "res_asset_bundle", "bundle_id");
        }

        using var game = new HeadlessHost(new() { Start = () => QelConfigPathUtil.OtherBundledZipFolder = _tables });
        ResourcesManager.Instance.OnOpportunityChange(ResourcesManager.Opportunity.List);
        var atlas = SpriteAtlasLoader.GetLoadedSpriteAtlas("Grounds");
        Assert.NotEmpty(atlas!.All);
        Assert.Same(atlas, SpriteAtlasLoader.GetLoadedSpriteAtlas("Grounds"));
        SpriteAtlasLoader.UnloadSpriteAtlas("nobody");
        SpriteAtlasLoader.UnloadSpriteAtlas("Grounds");
        Assert.NotSame(atlas, SpriteAtlasLoader.GetLoadedSpriteAtlas("Grounds"));
    }

    private static void Write(ZipArchive zip, string table, string names, params string[] rows)
    {
        using var text = new StreamWriter(zip.CreateEntry($"LocalCSV/{table}.csv").Open());
        text.Write(string.Join('\n', [names, "", "", .. rows]));
    }
}
