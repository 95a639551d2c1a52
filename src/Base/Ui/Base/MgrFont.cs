namespace QuietPieces.Base.Ui;

/// <summary>The fonts of the game: one rounded family, and others for what it lacks.</summary>
public sealed class MgrFont : Component
{
    private const string Chinese = "ResArt/Font/noto-sans-sc-700", Korean = "ResArt/Font/noto-sans-kr-700";

    /// <summary>For what the family lacks; the light ones first.</summary>
    private static readonly string[] Others = ["ResArt/Font/noto-sans-thai-700", "ResArt/Font/mplus-rounded-700", Chinese, Korean];

    static MgrFont() => Statics.OnReset(() => ins = null);

    public static MgrFont? ins { get; private set; }

    /// <summary>Weight 700.</summary>
    public Font? REG { get; private set; }

    /// <summary>Weight 800.</summary>
    public Font? BOLD { get; private set; }

    /// <summary>Weight 900, for titles.</summary>
    public Font? BLACK { get; private set; }

    /// <summary>For templates, which may be built before the scene is.</summary>
    internal static Font? Load(int weight) => Assets.Load<Font>($"ResArt/Font/nunito-{weight}");

    protected override void OnAwake()
    {
        ins = this;
        (REG, BOLD, BLACK) = (Load(700), Load(800), Load(900));
        // One weight more is hardly seen within a sentence.
        if (REG is not null) REG.Bold = BLACK;
        if (BOLD is not null) BOLD.Bold = BLACK;
        // The player's own script first: Japanese letters in a Chinese text look foreign, and the other files needn't be read.
        string own = QelFAppInfo.GetSystemLanguageForShort() switch { "zh-cn" or "zh-hk" => Chinese, "ko" => Korean, _ => Others[0] };
        Font.Fallbacks([own, .. Others.Where(other => other != own)]);
    }
}
