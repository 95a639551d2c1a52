using System.Diagnostics;

namespace QuietPieces.Content;

internal static class ContentBuild
{
    public static int Run(string folder, string? sources)
    {
        if (sources is not null) Sources.Root = Path.GetFullPath(sources);
        long began = Stopwatch.GetTimestamp();
        string work = Path.Combine(Path.GetDirectoryName(Path.GetFullPath(folder))!, "obj", "Content");
        Directory.CreateDirectory(work);
        // Two builds at once: the second waits for the first.
        using var turn = WaitForTurn(Path.Combine(work, "lock"));
        var shop = new Workshop(folder, Path.Combine(work, "keys.txt"));
        var pictures = PictureList.Read(shop.Faults);
        var scenes = StoryList.Read(shop.Faults);
        Released.Check(shop, pictures);
        // What takes longest begins first.
        var bundles = PuzzleShapes.Add(shop);
        BoardGrounds.Add(shop);
        StoryIcons.Add(shop, scenes);
        StorySounds.Add(shop);
        FileIndex.Add(shop, [.. PictureFiles.Add(shop, pictures), .. Covers.Add(shop, pictures, scenes), .. StoryFiles.Add(shop, scenes)]);
        PlainFiles.Add(shop);
        IconSprites.Add(shop);
        DrawnSprites.Add(shop, pictures);
        TableFiles.Add(shop, pictures, scenes, bundles);
        Credits.Add(shop, pictures);
        shop.Run();
        if (shop.Faults.Count > 0)
        {
            shop.Faults.Print();
            return 1;
        }

        File.WriteAllBytes(Path.Combine(folder, "built"), []);
        Console.WriteLine($"Content: {shop.Made} made, {shop.Left} left alone, {Stopwatch.GetElapsedTime(began).TotalSeconds:0.0} s");
        return 0;
    }

    private static FileStream WaitForTurn(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(100);
            }
        }
    }
}
