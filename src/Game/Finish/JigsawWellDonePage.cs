namespace QuietPieces.Game.Finish;

/// <summary>The picture as a print, with what it took.</summary>
public abstract class JigsawWellDonePage : BaseUI
{
    public override PageSourceType GetPageName() => PageSourceType.Complete;

    public override void OnCreated()
    {
        base.OnCreated();
        MgrInput.Get(panel.Find("Continue")!).onClick += _ => MgrUI.instance.Pop<JigsawSlide>(() => MgrUI.instance.Pop(this, null));
        panel.Find("Picture")!.Get<RawImage>()!.Texture = ((PictureFinishedBuilder)_param![0]).GetTexture();
    }

    protected override string GetPrefabPath() => "Prefab/CorePlay/PicturePopup/JigsawWellDoneFinishPage";

    [Asset("Prefab/CorePlay/PicturePopup/JigsawWellDoneFinishPage")]
    private static SceneObject Template()
    {
        var root = new SceneObject("WellDone").Stretch().Fill(Tokens.Paper);
        root.Child("Picture").Size(1000, 1000).At(Anchor.Center, 0, 100).With<RawImage>();
        root.Child("Continue").MainButton("Continue", 620, Tokens.Coral, Tokens.CoralDeep).Bottom(120);
        return root;
    }
}

public sealed class JigsawWellDoneFinishPage : JigsawWellDonePage;

public sealed class JigsawWellDoneFinishedPage : JigsawWellDonePage
{
    public override PageSourceType GetPageName() => PageSourceType.CompletePopup;
}
