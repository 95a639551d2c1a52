namespace QuietPieces.Game.CorePlay;

/// <summary>A word while the player waits; the next time, the next one.</summary>
public abstract class LoadingTipsBase : Component
{
    private const string LadingIndexKey = "LoadingTipsIndexKey";
    private static readonly Dictionary<int, LoadingTipMeta> LoadingMetas = [];

    static LoadingTipsBase() => Statics.OnReset(LoadingMetas.Clear);

    protected LoadingTipMeta? CurrentMeta { get; private set; }

    private static bool LoadingTipsSwitch => QelXMaster.GameConfigBoolValue("loading_tips_switch");

    private static int[] TipConfigs => QelXMaster.GameConfigIntArrayValue("loading_tips_content") ?? [];

    public static bool CheckConfigTipKeys() => TipConfigs.Length > 0;

    public static LoadingTipMeta GetCurrentMeta()
    {
        int i = Stores.Engine.GetInt(LadingIndexKey, 0);
        if (i >= TipConfigs.Length) i = 0;
        Stores.Engine.Set(LadingIndexKey, i + 1);
        int id = TipConfigs[i];
        return LoadingMetas.TryGetValue(id, out var known) ? known : new LoadingTipMeta(id);
    }

    public abstract void RefreshView();

    protected override void OnFirstFrame()
    {
        InitLoadingMetas();
        if (!LoadingTipsSwitch || !CheckConfigTipKeys())
        {
            Owner.Active = false;
            return;
        }

        CurrentMeta = GetCurrentMeta();
        RefreshView();
    }

    private static void InitLoadingMetas()
    {
        LoadingMetas[122000] = new LoadingTipMeta(122000, "ResArt/Image/loading/LoadingTips/imgLoadingTipsProp");
        LoadingMetas[122001] = new LoadingTipMeta(122001, "ResArt/Image/loading/LoadingTips/imgLoadingTipsBomb");
    }
}

public sealed class LoadingTipPlainText : LoadingTipsBase
{
    [Setting] public Label tipText = null!;

    public override void RefreshView()
    {
        Color32 color = ThemeUtil.GetControlColor();
        tipText.Text = $"<i><color=#{color.R:x2}{color.G:x2}{color.B:x2}>{QelLanguage.GetTextWithId(122006, "Tips:")}</color> {QelLanguage.GetTextWithId(CurrentMeta!.GetLanguageId())}</i>";
    }
}

public sealed class LoadingTipPop : LoadingTipsBase
{
    [Setting] public Label tipText = null!;
    [Setting] public Image icon = null!;
    [Setting] public int padding = 40;
    [Setting] public string defaultIconAddress = "ResArt/Image/Icons/bulb";

    public override void RefreshView()
    {
        icon.Sprite = StaticResourceLoader.Load<Sprite>(CurrentMeta!.GetIconPath() ?? defaultIconAddress);
        tipText.Text = QelLanguage.GetTextWithId(CurrentMeta.GetLanguageId());
        float width = MathF.Min(tipText.PreferredWidth, tipText.Transform.Rect.Width);
        Transform.SetSizeDeltaX(width + padding);
        tipText.Transform.SetSizeDeltaX(width);
    }
}
