using System.Diagnostics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace QuietPieces.Game.Tests;

/// <summary>A copy of content/ with few pictures, in a folder with an awkward name, and the tool that builds it.</summary>
internal sealed class SmallContent : IDisposable
{
    private const string Columns = "id,order,file,title,category,sent,days,x,y,author,licence,licence_url,source,changes\n,,,,,,,,,,,,,\n,,,,,,,,,,,,,\n";
    private static readonly string Tool = Path.Combine(AppContext.BaseDirectory, "..", "..", "Content", Path.GetFileName(AppContext.BaseDirectory.TrimEnd('/', '\\')), "Content.dll");
    private static readonly string Repository = Path.GetFullPath(Path.Combine(Assets.Folder, "..", ".."));
    private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("quiet pieces é #");

    public SmallContent()
    {
        foreach (string folder in new[] { "app", "emoji", "fonts", "icons", "licences", "sounds", "surveys", "tables" })
        {
            foreach (string file in Directory.GetFiles(Path.Combine(Repository, "content", folder), "*", SearchOption.AllDirectories))
            {
                string to = At(Path.GetRelativePath(Path.Combine(Repository, "content"), file));
                Directory.CreateDirectory(Path.GetDirectoryName(to)!);
                File.Copy(file, to);
            }
        }

        File.Copy(Path.Combine(Repository, "content", "credits.csv"), At("credits.csv"));
        Directory.CreateDirectory(At("pictures"));
        File.WriteAllText(At("pictures/pictures.csv"), Columns);
        // The home's list shows the only category that has pictures here.
        Change("tables/Config/config_region.csv", static line => line.StartsWith("today_tag_order,", StringComparison.Ordinal) ? "today_tag_order,1," : line);
    }

    /// <summary>With / on every system, as in the messages of <see cref="Build"/>.</summary>
    public string At(string path) => Path.Combine(_home.FullName, "content", path).Replace('\\', '/');

    /// <summary>Red, with a blue strip over the last third.</summary>
    public byte[] Add(string id, int width, int height, string x = "", string category = "nature")
    {
        using var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        picture.Erase(SKColors.Red);
        picture.Erase(SKColors.Blue, new SKRectI(width * 2 / 3 + 1, 0, width, height));
        using var file = picture.Encode(SKEncodedImageFormat.Jpeg, 80);
        File.WriteAllBytes(At($"pictures/{id}.jpg"), file.ToArray());
        File.AppendAllText(At("pictures/pictures.csv"), $"{id},{id[1..]},{id}.jpg,Stripes,{category},2020/01/01,,{x},,We,CC0-1.0,,,\n");
        return file.ToArray();
    }

    /// <summary>The first scene of the story.</summary>
    public void AddScene()
    {
        string from = Path.Combine(Repository, "content", "story", "101");
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string to = At(Path.Combine("story", "101", Path.GetRelativePath(from, file)));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(file, to);
        }

        File.Copy(Path.Combine(from, "..", "people.csv"), At("story/people.csv"));
        File.WriteAllLines(At("story/scenes.csv"), File.ReadLines(Path.Combine(from, "..", "scenes.csv")).Take(2).Select(static l => Regex.Replace(l, @"^101,\d+,", "101,3,")));
    }

    public void Change(string path, Func<string, string?> line) => File.WriteAllLines(At(path), File.ReadAllLines(At(path)).Select(line).OfType<string>());

    /// <summary>Line 1 is the first, as in the messages.</summary>
    public void ChangeLine(string path, int number, Func<string, string> change)
    {
        string[] lines = File.ReadAllLines(At(path));
        lines[number - 1] = change(lines[number - 1]);
        File.WriteAllLines(At(path), lines);
    }

    public (int Code, string[] Lines) Build(string folder)
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardOutput = true };
        foreach (string argument in new[] { "exec", Tool, "build", Result(folder, ""), At("") }) start.ArgumentList.Add(argument);
        using var tool = Process.Start(start)!;
        string text = tool.StandardOutput.ReadToEnd().ReplaceLineEndings("\n").Replace('\\', '/');
        tool.WaitForExit();
        // The console of a Windows in Greek or Japanese has no é.
        string home = At("")[..^"/content".Length];
        text = Regex.Replace(text, "^.*?(?=/content/)", _ => home, RegexOptions.Multiline);
        return (tool.ExitCode, text.Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }

    public string Result(string folder, string path) => Path.Combine(_home.FullName, folder, "assets", path);

    /// <summary>What was built, by path.</summary>
    public SortedDictionary<string, (DateTime Written, string Bytes)> Files(string folder) =>
        new(Directory.GetFiles(Result(folder, ""), "*", SearchOption.AllDirectories).ToDictionary(f => Path.GetRelativePath(Result(folder, ""), f).Replace('\\', '/'),
            f => (File.GetLastWriteTimeUtc(f), Convert.ToHexString(System.Security.Cryptography.MD5.HashData(File.ReadAllBytes(f))))), StringComparer.Ordinal);

    public void Dispose() => _home.Delete(recursive: true);
}
