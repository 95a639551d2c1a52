namespace QuietPieces.Base.Tables;

/// <summary>Remembers which archive was dealt with last. Another version of the game makes it new, and so does another file: an edited table shows at the next start.</summary>
internal readonly record struct ArchiveMark(string Key)
{
    private string SourceKey => Key + "_Source";

    public bool Holds(string archive) =>
        Stores.Engine.GetString(Key, "") == QelFAppInfo.GetAppVer() && Stores.Engine.GetString(SourceKey, "") == Source(archive);

    public void Set(string archive)
    {
        Stores.Engine.Set(Key, QelFAppInfo.GetAppVer());
        Stores.Engine.Set(SourceKey, Source(archive));
    }

    public void Clear()
    {
        Stores.Engine.Delete(Key);
        Stores.Engine.Delete(SourceKey);
    }

    private static string Source(string archive)
    {
        var file = new FileInfo(archive);
        return file.Exists ? $"{file.Length} {file.LastWriteTimeUtc.Ticks}" : "";
    }
}
