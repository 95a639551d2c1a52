using System.Globalization;

namespace QuietPieces.Desktop;

/// <summary>What stands behind ./play.</summary>
internal sealed record StartOptions
{
    /// <summary>As systems name them.</summary>
    private static readonly string[] Languages = ["en", "de", "es", "fr", "id", "it", "ja", "ko", "pt", "ru", "th", "vi", "zh"];

    private static readonly (string Name, string Argument, string Effect)[] Known =
    [
        ("--data-dir", "<folder>", "another data folder"),
        ("--date", "<2026-12-24>", "another day, or moment: 2026-12-24T23:59. With a data folder of its own: what it writes keeps that date"),
        ("--profile", "phone", "the 1080 × 1920 screen"),
        ("--language", "de", $"another language: {string.Join(", ", Languages)}"),
        ("--window", "900x1200", "size of the first window"),
        ("--workbench", "[room]", "the workbench, or one room of it"),
        ("--links", "on", "the system opens quietpieces: links with this game; off: no more"),
        ("--notify", "", "shows the reminders that are due, without a window; the system's own timer asks for it"),
        ("--open", "<path or link>", "goes there, as in category:7; in the running game, if there is one. Always the last option"),
        ("--server", "<address>", "asks a server on this computer for tables and trials, and tells it what is played, as tests/LocalServer; only with --data-dir"),
        ("--shots", "<folder>", "F12 saves what the window shows as a numbered PNG"),
        ("--after", "<seconds>", "saves one picture at that moment and ends"),
        ("--measure", "<seconds>", "prints frame times, draws, allocations and memory, then ends"),
        ("--redraw", "", "draws every frame, even where nothing changed"),
        ("--draw", "memory", "draws without the graphics card; card: with OpenGL, even where that is slow. Else the game finds out"),
        ("--tour", "<folder>", "walks from the splash to the settings by itself and saves a picture at every station"),
        ("--list-tables", "[table]", "prints the tables with their numbers of rows, or the rows of one, then ends"),
        ("--debug", "", "a button with everything that no player meets; with --tour also a picture of each entry"),
        ("--verbose", "", "log lines on the terminal, and in the window with F1"),
        ("--help", "", "this list"),
    ];

    public string? DataDir { get; set; }

    /// <summary>The local time at which the game begins; null for the present one.</summary>
    public DateTime? Date { get; private set; }

    public bool Phone { get; private set; }

    /// <summary>Null for that of the system.</summary>
    public string? Language { get; private set; }

    public (int Width, int Height)? Window { get; private set; }

    public bool Workbench { get; private set; }

    public string? Room { get; set; }

    /// <summary>Whether the system shall know this game for its links. Null leaves that as it is.</summary>
    public bool? Links { get; private set; }

    public bool Notify { get; private set; }

    /// <summary>A place of the game, a link, or what a notification says.</summary>
    public string? Open { get; private set; }

    /// <summary>On this computer: no player's own puzzles get trial tables.</summary>
    public string? Server { get; private set; }

    public string? Shots { get; private set; }

    public float? After { get; private set; }

    public float? Measure { get; private set; }

    public bool Redraw { get; private set; }

    /// <summary>By the graphics card, or without it. Null for whatever is fast here.</summary>
    public bool? Card { get; private set; }

    public string? Tour { get; private set; }

    public bool ListTables { get; private set; }

    /// <summary>Null for all of them.</summary>
    public string? Table { get; private set; }

    /// <summary>A debug runtime, whatever the build says.</summary>
    public bool Debug { get; private set; }

    public bool Verbose { get; private set; }

    public bool Help { get; private set; }

    /// <summary>Where it saves pictures.</summary>
    public IEnumerable<string> PictureFolders => new[] { Tour, Shots ?? (After is null ? null : Environment.CurrentDirectory) }.OfType<string>();

    /// <summary>It ends by itself.</summary>
    public bool IsScripted => After is not null || Measure is not null || Tour is not null;

    /// <summary>The window stands where the last one stood, and the next one where this one ends. The phone's has a shape of its own.</summary>
    public bool KeepsPlace => !IsScripted && !Phone;

    /// <summary>Null, with one line that says why, for what can't be understood.</summary>
    public static StartOptions? Parse(string[] args, out string fault)
    {
        var options = new StartOptions();
        fault = "";
        for (int i = 0; i < args.Length; i++)
        {
            string name = args[i];
            string? Next(bool needed = true)
            {
                if (i + 1 < args.Length && args[i + 1].Length > 0 && !args[i + 1].StartsWith("--", StringComparison.Ordinal)) return args[++i];
                return needed ? throw new FormatException($"{name} needs {Known.First(k => k.Name == name).Argument}") : null;
            }

            try
            {
                switch (name)
                {
                    case "--data-dir": options.DataDir = Next(); break;
                    case "--date": options.Date = Day(Next()!); break;
                    case "--profile": options.Phone = Next() switch { "phone" => true, "tablet" => false, var other => throw new FormatException($"There is no profile \"{other}\"") }; break;
                    case "--language": options.Language = LanguageOf(Next()!); break;
                    case "--window": options.Window = Size(Next()!); break;
                    case "--workbench": (options.Workbench, options.Room) = (true, Next(needed: false)); break;
                    case "--links": options.Links = Next() switch { "on" => true, "off" => false, var other => throw new FormatException($"--links is on or off, not \"{other}\"") }; break;
                    case "--notify": options.Notify = true; break;
                    // All the rest is one text: it may come from anybody, and must not bring an option along.
                    case "--open": (options.Open, i) = (string.Join(' ', args[(i + 1)..]), args.Length); break;
                    case "--server": options.Server = OwnAddress(Next()!); break;
                    case "--shots": options.Shots = Next(); break;
                    case "--after": options.After = Seconds(Next()!); break;
                    case "--measure": options.Measure = Seconds(Next()!); break;
                    case "--redraw": options.Redraw = true; break;
                    case "--draw": options.Card = Next() switch { "card" => true, "memory" => false, var other => throw new FormatException($"--draw is card or memory, not \"{other}\"") }; break;
                    case "--tour": options.Tour = Next(); break;
                    case "--list-tables": (options.ListTables, options.Table) = (true, Next(needed: false)); break;
                    case "--debug": options.Debug = true; break;
                    case "--verbose": options.Verbose = true; break;
                    case "--help": options.Help = true; break;
                    default: throw new FormatException($"There is no option \"{name}\"");
                }
            }
            catch (FormatException e)
            {
                fault = e.Message;
                return null;
            }
        }

        if (options.Server is null || options.DataDir is not null) return options;
        fault = "--server needs --data-dir, so that your own puzzles stay as they are";
        return null;
    }

    public static string List() => string.Join(Environment.NewLine, Known.Select(k => $"  {k.Name + " " + k.Argument,-26}{k.Effect}"));

    private static string LanguageOf(string text) => Languages.Contains(text) ? text : throw new FormatException($"There is no language \"{text}\"");

    private static string OwnAddress(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var address) && address is { Scheme: "http", IsLoopback: true } ? text : throw new FormatException($"\"{text}\" is no address of this computer");

    private static float Seconds(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds) && seconds >= 0 ? seconds : throw new FormatException($"\"{text}\" is no number of seconds");

    /// <summary>Without a time of day it is the present one.</summary>
    private static DateTime Day(string text)
    {
        static bool Is(string text, string form, out DateTime date) =>
            DateTime.TryParseExact(text, form, CultureInfo.InvariantCulture, DateTimeStyles.AssumeLocal, out date);
        if (Is(text, "yyyy-MM-dd", out var day)) return day + DateTime.Now.TimeOfDay;
        if (Is(text, "yyyy-MM-dd'T'HH:mm", out day)) return day;
        throw new FormatException($"\"{text}\" is no date; write it like 2026-12-24 or 2026-12-24T23:59");
    }

    private static (int, int) Size(string text)
    {
        string[] parts = text.Split('x', '×');
        return parts.Length == 2 && int.TryParse(parts[0], out int width) && int.TryParse(parts[1], out int height) && width > 0 && height > 0
            ? (width, height)
            : throw new FormatException($"\"{text}\" is no size; write it like 900x1200");
    }
}
