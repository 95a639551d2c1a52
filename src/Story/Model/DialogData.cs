using System.Globalization;

namespace QuietPieces.Story;

/// <summary>What people say at one moment, line by line.</summary>
public sealed class DialogData
{
    private const float Milliseconds = 1000;

    public DialogData(int scriptId)
    {
        ScriptRawMeta = DataManager.Instance.ScriptRawMetas.Find(row => row.Id == scriptId);
        if (ScriptRawMeta is null)
        {
            MainStoryLog.LogFatal($"dialog script_id:{scriptId} not found");
        }
        else
        {
            ScriptId = scriptId;
            IsAutoplay = ScriptRawMeta.AutoplayInterval > 0;
            AutoplayInterval = ScriptRawMeta.AutoplayInterval / Milliseconds;
            foreach (string part in ScriptRawMeta.DialogGroup.Split('|')) Add(part);
        }

        GetNextDialog();
    }

    /// <summary>0 when the script is unknown.</summary>
    public int ScriptId { get; }

    public bool IsAutoplay { get; }

    /// <summary>Seconds.</summary>
    public float AutoplayInterval { get; }

    /// <summary>Null behind the last line.</summary>
    public ConfigStoryDialogRawMeta? CurrentStoryDialog { get; private set; }

    public ConfigStoryScriptRawMeta? ScriptRawMeta { get; }

    public Queue<ConfigStoryDialogRawMeta> DialogRawMetas { get; } = new();

    public ConfigStoryDialogRawMeta? GetNextDialog() => CurrentStoryDialog = DialogRawMetas.TryDequeue(out var next) ? next : null;

    /// <summary>A line without words or a speaker is left out.</summary>
    private void Add(string part)
    {
        if (Row(part) is not { } row)
        {
            MainStoryLog.LogFatal($"dialog id:{part} not found");
            return;
        }

        bool hasTitle = MainStoryRepository.CoreProvider.GetTextWithId(row.Title, "").Length > 0,
            hasText = MainStoryRepository.CoreProvider.GetTextWithId(row.Text, "").Length > 0;
        if (!hasTitle) MainStoryLog.LogFatal($"dialog id:{part},dialog Title localization:{row.Title} not found");
        if (!hasText) MainStoryLog.LogFatal($"dialog id:{part},dialog Text localization:{row.Text} not found");
        if (hasTitle && hasText) DialogRawMetas.Enqueue(row);
    }

    internal static ConfigStoryDialogRawMeta? Row(string part) =>
        int.TryParse(part, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int id)
            ? DataManager.Instance.DialogRawMetas.Find(row => row.Id == id) : null;
}
