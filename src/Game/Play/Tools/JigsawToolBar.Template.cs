namespace QuietPieces.Game.Play;

public sealed partial class JigsawToolBar
{
    private const string Path = "Prefab/uGUI/Jigsaw/ToolBar";
    private const string Icons = "ResArt/Image/Icons/";
    private const float IconSize = 48;

    /// <summary>One for each kind of layout.</summary>
    public static string PathOf(int type) => type switch { 1 => Path + "2", 2 => Path + "3", _ => Path + "1" };

    [Asset(Path + "1")]
    [Asset(Path + "3")]
    private static SceneObject Corners() => Build(new SceneObject("ToolBar").Stretch());

    [Asset(Path + "2")]
    private static SceneObject Row() => Build(new SceneObject("ToolBar").Size(0, Thickness), static bg => bg.CardLook(Tokens.PlayButton / 2 + 12));

    private static SceneObject Build(SceneObject root, Action<SceneObject>? dress = null)
    {
        dress?.Invoke(root.Child("Bg").Stretch());
        Named(Switch<JigsawShowPicMgr>(root, "ShowPictureButton", "previewOn", "previewOff"), 5001301, "Picture");
        Named(Switch<JigsawFiltrateBtn>(root, "FiltrateBtn", "borderOn", "borderOff"), 5001302, "Edge pieces");
        Named(Switch<JigsawSoundButtonPanel>(root, "JigsawSoundSwitch", "musicOn", "musicOff"), 5001303, "Music");
        Named(Button<JigsawThemeBtn>(root, "ThemeBtn", "palette"), 5001304, "Table");
        Named(Button<JigsawResetMetaBtn>(root, "ResetBtn", "trayArrow"), 5001305, "Tidy up");
        Named(CleanButton(root.Child("CleanBtn")), 5001305, "Tidy up");
        return root.With<JigsawToolBar>();
    }

    private static void Named(SceneObject tool, int text, string otherwise) => tool.With<ToolName>(n => n.Init(QelLanguage.GetTextWithId(text, otherwise), above: !NeedLayout));

    /// <summary>A white disc that turns teal while the tool is on.</summary>
    private static SceneObject Switch<T>(SceneObject root, string name, string on, string off) where T : AdapterSafeTop, new()
    {
        var tool = root.Child(name).Size(Tokens.PlayButton, Tokens.PlayButton).CardLook(Tokens.PlayButton / 2).With<PressLook>();
        var dark = tool.Child("Off").Icon(Icons + off, IconSize).Get<Image>()!;
        // A little larger, or the disc would be a hairline around it.
        var teal = tool.Child("On").Stretch(Edges.All(-1.5f)).Fill(Tokens.Teal, Tokens.PlayButton / 2 + 1.5f).Get<Image>()!;
        (teal.RaycastTarget, teal.Owner.Active) = (false, false);
        teal.Owner.Child("Icon").Icon(Icons + on, IconSize, Color.White);
        return tool.With<T>(t => (t._iconOpen, t._iconClose) = (teal, dark));
    }

    /// <summary>Looks the same in both of its states.</summary>
    private static SceneObject CleanButton(SceneObject tool)
    {
        tool.RoundButton(Icons + "broom", Tokens.PlayButton, IconSize);
        var on = tool.Child("On").Icon(Icons + "broom", IconSize);
        on.Active = false;
        return tool.With<JigsawCleanButton>(t => (t._iconOpen, t._iconClose) = (on.Part<Image>(), tool.Part<Image>("Icon")));
    }

    private static SceneObject Button<T>(SceneObject root, string name, string icon) where T : AdapterSafeTop, new()
    {
        var tool = root.Child(name).RoundButton(Icons + icon, Tokens.PlayButton, IconSize);
        return tool.With<T>(t => t._iconOpen = tool.Find("Icon")!.Get<Image>()!);
    }
}
