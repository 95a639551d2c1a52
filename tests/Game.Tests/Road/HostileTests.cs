using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using SkiaSharp;

namespace QuietPieces.Game.Tests;

/// <summary>
/// Files and answers that ask for more than they are. The player sees what stands here, and none takes more memory than a small computer has to
/// spare. Tests take turns, so all that the process needs meanwhile is the game's.
/// </summary>
public sealed class HostileTests
{
    private const int Much = 200 << 20, MostMegabytes = 150;
    private const string Pictures = "http://pictures.test/";

    [Fact]
    public void AFileMayPromiseAnything()
    {
        using var game = GalleryGame.Start();
        foreach (var (name, file, said) in new[]
        {
            ("all over again.jpg", Jpeg(20_000, 19_900, isProgressive: true), "This picture is too large."),
            ("colour by colour.jpg", Jpeg(20_000, 19_900, isProgressive: false), "This picture is too large."),
            ("thirty bytes.webp", WebP(16_384, 16_384), "This picture is too large."),
            ("seven times.png", Png(9000, 9000), "This picture is too large."),
            ("endless.bmp", (byte[])[.. "BM"u8, .. new byte[2 * Much]], "This picture is too large."),
        })
        {
            string path = Photos.Save(game, name, file);
            int taken = MegabytesOf(() =>
            {
                game.Shell.Drop(path);
                game.Run(2);
            });
            Assert.Equal((name, said, true), (name, MgrUI.instance.UIToast.Children.LastOrDefault()?.Find("Text")?.Get<Label>()?.Text, taken <= MostMegabytes));
            File.Delete(path);
            game.Run(4);
        }
    }

    [Fact]
    public void AnAnswerMayBeEndless()
    {
        byte[] endless = new byte[Much], small = WebP(8192, 8192);
        string rows = "key,value\n,\n,\n" + new StringBuilder().Insert(0, ",\n", 10_000_000);
        byte[] table = Zip("config_game.csv", rows), list = Encoding.UTF8.GetBytes(ServedGame.Index(("config_game.csv", rows)).Replace("10", "20", StringComparison.Ordinal));
        foreach (var (path, answer) in new[]
        {
            ("/trial", endless), ("/config/config_index.json", endless), ("/config/config_game.zip", endless), ("/config/config_game.zip", table),
        })
        {
            using var game = new ServedGame().Start(served: false);
            int taken = MegabytesOf(() =>
            {
                game.Start();
                if (path.EndsWith("zip", StringComparison.Ordinal)) game.Host.Web[game.Server.Address + "/config/config_index.json"] = new(list);
                game.Host.Web[game.Server.Address + path] = new(answer);
                game.Ask();
                game.Start();
            });
            // The tables that ship, as if the server had been silent.
            Assert.Equal((path, 1, "1", true), (path, game.Finished, ServedGame.Setting("sound_volume"), taken <= MostMegabytes));
            Assert.DoesNotContain(Directory.GetFiles(game.Downloads, "*", SearchOption.AllDirectories), static file => new FileInfo(file).Length > 1 << 20);
        }

        using var home = GalleryGame.Start();
        int answered = 0;
        int more = MegabytesOf(() =>
        {
            for (int i = 0; i < 6; i++)
            {
                home.Web[$"{Pictures}{i}"] = new(i == 0 ? endless : small);
                var icons = SingletonObj.CreateIns<QelDownloadManager>().IconManager;
                icons.GetTextureWithCallback($"{Pictures}{i}", Path.Combine(home.Shell.DataFolder, $"{i}"), (_, texture) => answered += texture is null ? 1 : 100);
            }

            home.RunUntil(() => answered >= 6, 20);
        });
        Assert.Equal((6, true), (answered, more <= MostMegabytes));
    }

    /// <summary>How much more the process needed at its worst moment than before. Only this system tells; elsewhere the other half of each test counts.</summary>
    private static int MegabytesOf(Action play)
    {
        int before = 0;
        if (OperatingSystem.IsLinux())
        {
            GC.Collect();
            // Forgets the worst moment so far.
            File.WriteAllText("/proc/self/clear_refs", "5");
            before = Status("VmRSS:");
        }

        play();
        return OperatingSystem.IsLinux() ? Status("VmHWM:") - before : 0;
    }

    private static int Status(string line) =>
        int.Parse(File.ReadLines("/proc/self/status").First(l => l.StartsWith(line, StringComparison.Ordinal))[line.Length..^2]) >> 10;

    /// <summary>A few bytes that promise this size, and come in several passes: the whole picture each time, or one colour after the other.</summary>
    private static byte[] Jpeg(int width, int height, bool isProgressive)
    {
        using var picture = new SKBitmap(16, 16);
        using var data = picture.Encode(SKEncodedImageFormat.Jpeg, 90);
        byte[] file = data.ToArray();
        int frame = file.AsSpan().IndexOf((ReadOnlySpan<byte>)[0xFF, 0xC0]), pass = file.AsSpan().IndexOf((ReadOnlySpan<byte>)[0xFF, 0xDA]);
        BinaryPrimitives.WriteInt16BigEndian(file.AsSpan(frame + 5), (short)height);
        BinaryPrimitives.WriteInt16BigEndian(file.AsSpan(frame + 7), (short)width);
        if (!isProgressive) return [.. file[..pass], 0xFF, 0xDA, 0, 8, 1, 1, 0, 0, 63, 0, .. file[(pass + 14)..]];
        // Its first pass brings the mean of each block.
        (file[frame + 1], file[pass + 12]) = (0xC2, 0);
        return file;
    }

    /// <summary>Its rows come in seven passes.</summary>
    private static byte[] Png(int width, int height)
    {
        using var picture = new SKBitmap(16, 16);
        using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
        byte[] file = data.ToArray();
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(16), width);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(20), height);
        file[28] = 1;
        BinaryPrimitives.WriteUInt32BigEndian(file.AsSpan(29), Crc32.Of(file.AsSpan(12, 17)));
        return file;
    }

    /// <summary>Whole and sound: every pixel has the one colour that there is.</summary>
    private static byte[] WebP(int width, int height)
    {
        byte[] file = [.. "RIFF"u8, 28, 0, 0, 0, .. "WEBPVP8L"u8, 16, 0, 0, 0, 0x2F, 0, 0, 0, 0, 0x88, 0x88, 0x08, .. new byte[8]];
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(21), (width - 1) | ((height - 1) << 14));
        return file;
    }

    private static byte[] Zip(string name, string text)
    {
        using var memory = new MemoryStream();
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
        {
            using var entry = new StreamWriter(zip.CreateEntry(name).Open());
            entry.Write(text);
        }

        return memory.ToArray();
    }
}
