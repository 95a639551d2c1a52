using System.Buffers;

namespace QuietPieces.Game.Finish;

/// <summary>What a saved picture is called among the player's own: as the picture is.</summary>
public static class PictureFileName
{
    private const int Longest = 60;

    /// <summary>What any of the systems refuses: the file may travel.</summary>
    private static readonly SearchValues<char> Refused = SearchValues.Create("<>:\"/\\|?*");

    public static string Of(PictureMeta picture) =>
        From(picture.IsUserOwnPic ? QelLanguage.GetTextWithId(5003442, "Photo") : picture.GetPictureRawMeta().Title.Replace('^', ','));

    internal static string From(string title)
    {
        string plain = string.Concat(title.Select(static sign => char.IsControl(sign) || Refused.Contains(sign) ? ' ' : sign));
        string name = string.Join(' ', plain.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (name.Length > Longest) name = name[..(char.IsHighSurrogate(name[Longest - 1]) ? Longest - 1 : Longest)];
        name = name.Trim('.', ' ');
        return name.Length > 0 ? name : "Quiet Pieces";
    }
}
