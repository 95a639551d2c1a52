namespace QuietPieces.Story;

// What people say, and their portraits.
public sealed partial class DataManager
{
    private DialogData? _currentDialogData;

    public List<ConfigStoryDialogRawMeta> DialogRawMetas { get; private set; } = [];

    public List<ConfigStoryScriptRawMeta> ScriptRawMetas { get; private set; } = [];

    /// <summary>A server for portraits alone; empty for the scene's own.</summary>
    public string requestAvatarCustomRootUrl { get; set; } = "";

    /// <summary>False: there is nothing to say.</summary>
    public bool SetCurrentDialog(int scriptId)
    {
        _currentDialogData = new DialogData(scriptId);
        return _currentDialogData is { ScriptRawMeta: not null, CurrentStoryDialog: not null };
    }

    public DialogData? GetCurrentDialog() => _currentDialogData;

    /// <summary>Who speaks in what the player hasn't heard yet, or in everything.</summary>
    public List<string> GetDialogAvatars(SceneData? sceneData, bool power)
    {
        var names = new List<string>();
        if ((sceneData ?? _currentSceneData) is not { } scene) return names;
        void Add(string heard, int script)
        {
            if (script > 0 && (power || MainStoryRepository.PrefsApi.GetInt(heard, 0) == 0)) AddDialogAvatarsFromScriptId(script, names);
        }

        Add($"StoryEnterDialog_{scene.Id}", scene.SceneRawMeta.SceneEnterScript);
        foreach (var action in scene.Components) Add($"StoryActionDialog_{scene.Id}_{action.PsdId}", action.ActionCompleteScript);
        Add($"StoryCompleteDialog_{scene.Id}", scene.SceneRawMeta.SceneCompleteScript);
        return names;
    }

    public void AddDialogAvatarsFromScriptId(int scriptId, List<string> dialogList)
    {
        if (ScriptRawMetas.Find(row => row.Id == scriptId) is not { } script) return;
        foreach (string part in script.DialogGroup.Split('|'))
        {
            if (DialogData.Row(part) is { } line && !dialogList.Contains(line.Avatar)) dialogList.Add(line.Avatar);
        }
    }

    /// <summary>The start of the path of all files of a scene.</summary>
    public string GetSceneAvatarPath(SceneData? scene)
    {
        if ((scene ?? _currentSceneData) is not { } known) return "";
        known.GetSceneRootUrlAndFileDir(out _, out string path, requestAvatarCustomRootUrl);
        return path;
    }

    /// <summary>Portraits that have to be fetched. Worked out once for each scene.</summary>
    public List<FileRequest>? GetRequestAvatar(SceneData? scene, bool power)
    {
        if (scene is null) return null;
        if (scene.Avatars is { } known) return known;
        var avatars = scene.Avatars = [];
        scene.GetSceneRootUrlAndFileDir(out string url, out string path, requestAvatarCustomRootUrl);
        foreach (string name in GetDialogAvatars(scene, power))
        {
            if (!AvatarDecoder.IsName(name)) continue;
            if (AvatarDecoder.Ships(name))
            {
                MainStoryLog.Log($"Avatar local has avatar:{AvatarDecoder.Shipped}{name}.png");
                continue;
            }

            string shortName = AvatarDecoder.ShortName(name);
            var request = scene.BuildRequest<FileRequest>(url, path, $"_{shortName}.png");
            MainStoryLog.Log($"GetRequestAvatar avatar:{shortName}, Url:{request.Url}, Path:{request.Path}");
            avatars.Add(request);
        }

        return avatars;
    }
}
