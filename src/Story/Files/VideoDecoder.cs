using System.Text.RegularExpressions;

namespace QuietPieces.Story;

/// <summary>Makes the opening film playable. A scene without one is as good.</summary>
internal sealed class VideoDecoder(MainStoryResource resource) : Decoder
{
    public override void Start()
    {
        try
        {
            SceneVideo.Convert(resource.Input.Video.Path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            MainStoryLog.LogFatal("-->> VideoDecoder can't write the film", e);
        }

        Finish(ResultCode.Ok, resource);
    }

    public override void Cancel() { }
}

/// <summary>The film as a server has it, and as the game plays it.</summary>
internal static partial class SceneVideo
{
    private const int Block = 1024;

    /// <summary>Of the folder's name nothing changes, whatever it holds.</summary>
    public static string PlayablePath(string path) =>
        Path.Combine(Path.GetDirectoryName(path) ?? "", Path.GetFileName(path).Replace("opv", "video", StringComparison.Ordinal));

    /// <summary>The scene's number, which its name begins with.</summary>
    public static string KeyOf(string path) => Digits().Match(Path.GetFileNameWithoutExtension(path)).Value;

    /// <summary>The source goes once its copy stands.</summary>
    public static void Convert(string source)
    {
        string target = PlayablePath(source);
        if (!File.Exists(source)) return;
        if (!File.Exists(target)) Write(source, target);
        FileDelete.Instance.AddFile(source, FileDeleteLevel.Powerful);
    }

    /// <summary>Whole or not at all: a part of a film would be taken for one.</summary>
    private static void Write(string source, string target)
    {
        string part = target + ".part";
        using (var from = File.OpenRead(source))
        using (var to = new AbFileStream(part, PaintUtils.GetHashByte(KeyOf(source)), FileMode.Create, FileAccess.Write))
        {
            byte[] block = new byte[Block];
            for (int read; (read = from.Read(block, 0, Block)) > 0;) to.Write(block, 0, read);
        }

        PatientFiles.Move(part, target);
    }

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();
}
