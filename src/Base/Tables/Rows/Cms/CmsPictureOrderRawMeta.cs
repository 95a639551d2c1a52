/*
 * Gives a picture's sort number from one of eleven columns. The caller names the column, and the
 * row itself knows nothing of countries.
 */
using System.Text.Json.Serialization;
using SQLite;

namespace QuietPieces.Base.Tables;

/// <summary>cms_picture_order: where a picture stands in its category; the largest first. Countries choose their column.</summary>
public sealed class CmsPictureOrderRawMeta : IPrimaryKey
{
    [JsonPropertyName("id"), Unique] public string Id { get; set; } = "";

    /// <summary>
    /// The fallback column: GetOrder returns it for "order0" and for any name it does not know.
    /// </summary>
    public int order0 { get; set; }

    public int order1 { get; set; }

    public int order2 { get; set; }

    public int order3 { get; set; }

    public int order4 { get; set; }

    public int order5 { get; set; }

    public int order6 { get; set; }

    public int order7 { get; set; }

    public int order8 { get; set; }

    public int order9 { get; set; }

    public int order10 { get; set; }

    /// <summary>
    /// Names are matched exactly: "order10" gives order10, but "Order10" or "order11" gives order0.
    /// A chosen column that holds 0 is returned as it is.
    /// </summary>
    public int GetOrder(string column) => column switch
    {
        "order1" => order1,
        "order2" => order2,
        "order3" => order3,
        "order4" => order4,
        "order5" => order5,
        "order6" => order6,
        "order7" => order7,
        "order8" => order8,
        "order9" => order9,
        "order10" => order10,
        _ => order0,
    };

    public object GetKey() => Id;
}
