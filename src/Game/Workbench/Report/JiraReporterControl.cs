using System.Text;
using System.Text.Json;

namespace QuietPieces.Game.Workbench;

/// <summary>Knows the choices of the form, asks the tracker for them once, and writes finished reports into the data folder.</summary>
public sealed class JiraReporterControl : Singleton<JiraReporterControl>
{
    private const string UrlApi = "/rest/api/2", TrackerFile = "tracker.json", Folder = "reports";
    private const int Patience = 15;
    private static readonly JsonSerializerOptions Readable = new() { WriteIndented = true, Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private Tracker? _tracker;

    public bool InitSuccess { get; private set; }

    public List<UserModel> UserMetas { get; private set; } = [];

    public List<VersionModel> VersionMetas { get; private set; } = [];

    public List<PriorityModel> PriorityMetas { get; private set; } = [];

    public string ProjectKey => _tracker?.Project ?? "VNT";

    /// <summary>Basic authentication, as a header has it.</summary>
    public static string Authenticate(string user, string password) => "Basic " + Convert.ToBase64String(Encoding.Latin1.GetBytes($"{user}:{password}"));

    /// <summary>Says why there are no choices; nothing where there are some, or where no tracker is named.</summary>
    public IEnumerator<Wait?> InitData(Action<string> failed)
    {
        InitSuccess = false;
        string file = Path.Combine(Platform.Shell.DataFolder, TrackerFile);
        if (!File.Exists(file)) yield break;
        _tracker = ReadTracker(file);
        if (_tracker is null)
        {
            failed($"{TrackerFile} needs an https address, an account and a project");
            yield break;
        }

        string project = Uri.EscapeDataString(_tracker.Project), account = Uri.EscapeDataString(_tracker.Account);
        ResponseUserData? users = null;
        ResponseVersionData? versions = null;
        ResponsePriorityData? priorities = null;
        yield return Routines.Start(Ask<ResponseUserData>($"/user/assignable/multiProjectSearch?projectKeys={project}&username={account}", answer => users = answer));
        if (users is not null) yield return Routines.Start(Ask<ResponseVersionData>($"/project/{project}/versions", answer => versions = answer));
        if (versions is not null) yield return Routines.Start(Ask<ResponsePriorityData>("/priority", answer => priorities = answer));
        if (priorities is null)
        {
            failed("The tracker gave no lists");
            yield break;
        }

        (UserMetas, VersionMetas, InitSuccess) = (users!.UserModels, versions!.VersionModels, true);
        PriorityMetas = priorities.PriorityModels.FindAll(static priority => priority.Name.Contains('P', StringComparison.Ordinal));
    }

    /// <summary>Reaches no server. The folder, or what went wrong.</summary>
    public static bool RequestIssue(IssueField issue, Texture? picture, out string answer)
    {
        try
        {
            string folder = answer = Path.Combine(Platform.Shell.DataFolder, Folder, Clock.Now.ToString("yyyy-MM-dd HH-mm-ss", System.Globalization.CultureInfo.InvariantCulture));
            Directory.CreateDirectory(folder);
            File.WriteAllText(Path.Combine(folder, "report.json"), JsonSerializer.Serialize(issue, Readable));
            File.WriteAllLines(Path.Combine(folder, "log.txt"), DebugTools.Lines);
            if (picture is not null) File.WriteAllBytes(Path.Combine(folder, "screen.png"), picture.ToPng());
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            answer = e.Message;
            return false;
        }
    }

    private static Tracker? ReadTracker(string file)
    {
        try
        {
            return JsonSerializer.Deserialize<Tracker>(File.ReadAllText(file)) is { IsUsable: true } tracker ? tracker : null;
        }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>The tracker answers with a bare list. An error page is none.</summary>
    private IEnumerator<Wait?> Ask<T>(string path, Action<T> take) where T : class
    {
        using var request = WebRequest.Get(_tracker!.Address.TrimEnd('/') + UrlApi + path);
        request.TimeoutSeconds = Patience;
        request.Header("Authorization", Authenticate(_tracker.Account, _tracker.Password));
        request.Header("Accept", "application/json");
        yield return request.Send();
        if (request.Result != WebResult.Success) yield break;
        T? answer = null;
        try
        {
            answer = JsonSerializer.Deserialize<T>($$"""{"list":{{request.Text}}}""");
        }
        catch (JsonException)
        {
            // Nothing of the answer is logged: it may name people.
        }

        if (answer is not null) take(answer);
    }
}
