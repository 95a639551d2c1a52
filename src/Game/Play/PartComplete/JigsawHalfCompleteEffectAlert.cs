namespace QuietPieces.Game.Play;

/// <summary>A short "well done" for half of a puzzle, or for all of it. It goes by itself.</summary>
public sealed class JigsawHalfCompleteEffectAlert : BaseUI
{
    private const string Path = "Prefab/uGUI/Jigsaw/JigsawCompleteEffectAlert";
    private const float DelayTime = 2.6f, SkinTime = 1 / 6f, PieceSize = 150;

    /// <summary>The action comes when the card has gone.</summary>
    public sealed record ParamModel(bool IsHalf, Action? Action = null);

    private ParamModel Model => (ParamModel)_param![0];

    public static void Show(ParamModel model) => MgrUI.instance.Push<JigsawHalfCompleteEffectAlert>(null, model);

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.BaseAlert;

    public override AnimationParams[] GetNormalAnimationParams(AnimationParams enter, AnimationParams exit) =>
        [AnimationParams.DefaultWaitAni(SkinTime, SkinTime), AnimationParams.DefaultWaitAni(SkinTime, SkinTime)];

    public override void OnCreated()
    {
        base.OnCreated();
        Later.After(DelayTime, () =>
        {
            if (this.Alive()) MgrUI.instance.Pop(this, Part<JigsawCompleteAnimCallback>("PopupPanel").Complete);
        });
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        var window = Part<RectTransform>("PopupPanel");
        window.LocalScale = new(0.8f);
        window.ScaleTo(1, 2 * SkinTime).Ease(Ease.OutBack);
        Fade(1);
    }

    public override void OnWillDisappear()
    {
        base.OnWillDisappear();
        Fade(0);
    }

    protected override string GetPrefabPath() => Path;

    protected override bool initUI()
    {
        Part<Label>("PopupPanel/Text").Text = Model.IsHalf
            ? QelLanguage.GetTextWithId(700011, "Well Done! Half of it is complete.")
            : QelLanguage.GetTextWithId(700012, "Well Done! All of it is complete.");
        panel.Find("PopupPanel/Shape_Part2")!.Active = !Model.IsHalf;
        Part<JigsawCompleteAnimCallback>("PopupPanel").SetParam(Model);
        return base.initUI();
    }

    private void Fade(float alpha) => Part<CanvasGroup>().FadeTo(alpha, SkinTime).Ease(Ease.Linear);

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("JigsawCompleteEffectAlert").Stretch().With<CanvasGroup>(static g => g.Alpha = 0)
            .With<Image>(static i => (i.Color, i.Bleeds) = (Tokens.Dim, true));
        var box = root.Child("PopupPanel").Size(900, 480).At(Anchor.Center).CardLook(Tokens.PopupCorner);
        // Two halves of a whole; the second one waits.
        var halves = new[] { ("Empty", 1, Tokens.Line), ("Shape_Part1", -1, Tokens.Teal), ("Shape_Part2", 1, Tokens.Gold) };
        foreach (var (name, side, color) in halves)
            box.Child(name).Icon("ResArt/Image/Icons/pieceFill", PieceSize, color).At(Anchor.Top, side * PieceSize * 0.6f, -70);
        box.With<JigsawCompleteAnimCallback>();
        box.Child("Text").Size(780, 150).Bottom(60).Text("", 54, weight: 900).Fitted(lines: true);
        return root;
    }
}
