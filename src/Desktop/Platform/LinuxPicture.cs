using System.Diagnostics;

namespace QuietPieces.Desktop;

/// <summary>Each desktop has a command for it, and wants the picture named in its own way.</summary>
internal sealed class LinuxPicture : DesktopPicture
{
    private const int Patience = 10;
    private static readonly string[] GnomeAndItsKin = ["GNOME", "Unity", "Budgie", "Pantheon", "ubuntu"];
    private readonly string _command;
    private readonly Func<string, Step[]> _steps;

    private LinuxPicture(string command, Func<string, Step[]> steps) => (_command, _steps) = (command, steps);

    /// <summary>The desktop as the session names it, such as "ubuntu:GNOME", and the folders with commands. Null where none fits.</summary>
    public static LinuxPicture? Find(string? desktop, string? folders)
    {
        string[] names = (desktop ?? "").Split(':', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        bool Is(params string[] any) => names.Any(name => any.Contains(name, StringComparer.OrdinalIgnoreCase));
        (string Command, Func<string, Step[]> Steps) way = 0 switch
        {
            _ when Is("X-Cinnamon", "Cinnamon") =>
                ("gsettings", static path => Settings("org.cinnamon.desktop.background", "picture-uri", Address(path))),
            _ when Is("MATE") => ("gsettings", static path => Settings("org.mate.background", "picture-filename", path)),
            _ when Is("KDE") => ("plasma-apply-wallpaperimage", static path => [new Step([path])]),
            _ when Is(GnomeAndItsKin) => ("gsettings", Gnome),
            _ => ("", static _ => []),
        };
        if (way.Command.Length == 0) return null;
        string[] places = (folders ?? "").Split(Path.PathSeparator, StringSplitOptions.RemoveEmptyEntries);
        string? command = places.Select(folder => Path.Combine(folder, way.Command)).FirstOrDefault(File.Exists);
        return command is null ? null : new LinuxPicture(command, way.Steps);
    }

    public override Task<bool> Show(string path) => Background.RunOutside(() => Tell(path));

    /// <summary>Waits for the commands.</summary>
    public bool Tell(string path) => _steps(path).All(step => Run(step.Arguments) || step.MayFail);

    private static Step[] Gnome(string path)
    {
        const string place = "org.gnome.desktop.background";
        // Who uses the dark look sees the other one. Older desktops don't know it.
        return [new(["set", place, "picture-uri-dark", Address(path)], MayFail: true), .. Settings(place, "picture-uri", Address(path))];
    }

    private static Step[] Settings(string place, string key, string picture) =>
        [new(["set", place, "picture-options", "zoom"]), new(["set", place, key, picture])];

    private static string Address(string path) => new Uri(path).AbsoluteUri;

    private bool Run(string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(_command, arguments));
        if (process is null) return false;
        if (process.WaitForExit(TimeSpan.FromSeconds(Patience))) return process.ExitCode == 0;
        process.Kill();
        return false;
    }

    private readonly record struct Step(string[] Arguments, bool MayFail = false);
}
