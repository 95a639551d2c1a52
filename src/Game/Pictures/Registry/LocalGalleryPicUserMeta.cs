using SQLite;

namespace QuietPieces.Game.Pictures;

/// <summary>A photo that the player brought in.</summary>
public sealed class LocalGalleryPicUserMeta
{
    [PrimaryKey] public string PicId { get; set; } = "";

    /// <summary>yyyy-MM-dd HH:mm:ss.</summary>
    public string CreateTime { get; set; } = "";

    public int IsCameraPicture { get; set; }
}
