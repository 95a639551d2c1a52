namespace QuietPieces.Game.Workbench;

/// <summary>Thumbnails of the shipped pictures.</summary>
internal static class ListsRoomPictures
{
    private const int Wanted = 40;
    private static readonly List<Texture> All = [];

    static ListsRoomPictures() => Statics.OnReset(All.Clear);

    public static Texture? Get(int number) => All.Count == 0 ? null : All[number % All.Count];

    public static async Task Read()
    {
        string folder = Path.Combine(Assets.Folder, "content", "pic");
        if (All.Count > 0 || !Directory.Exists(folder)) return;
        foreach (string file in Directory.EnumerateFiles(folder, "*ait.png").Order(StringComparer.Ordinal).Take(Wanted))
        {
            if (await Texture.DecodeAsync(File.ReadAllBytes(file)) is { } texture) All.Add(texture);
        }
    }
}
