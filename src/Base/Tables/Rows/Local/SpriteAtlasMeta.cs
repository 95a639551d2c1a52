using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>res_sprite_atlas: the resource that brings an atlas.</summary>
public sealed class SpriteAtlasMeta : IPrimaryKey
{
    [Unique] public string name { get; set; } = "";

    public int resource_id { get; set; }

    public object GetKey() => name;
}
