namespace QuietPieces.Game.Spare;

/// <summary>A bubble on the page itself: comes, stays, and goes.</summary>
public sealed class PicturePopupInsidePrompt : Component
{
    private const string Path = "Prefab/CorePlay/PicturePopup/PicturePopupInsidePrompt";
    private const float Height = 108, Padding = 56;
    [Setting] public Label PromptText = null!;
    private float _duration;

    public static PicturePopupInsidePrompt? Make(RectTransform parent, string content, float duration)
    {
        var prompt = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>(Path), parent.Owner)?.Get<PicturePopupInsidePrompt>();
        prompt?.Init(content, duration);
        return prompt;
    }

    public void StartShowAnimation()
    {
        var group = Transform.GetOrAddComponent<CanvasGroup>();
        Transform.LocalScale = new(0.5f);
        new Sequence()
            .Append(group.FadeTo(1, 0.2f).Ease(Ease.OutQuart))
            .Join(Transform.ScaleTo(1.05f, 0.2f).Ease(Ease.OutQuart))
            .Append(Transform.ScaleTo(1, 0.28f).Ease(Ease.OutCubic))
            .Interval(_duration)
            .Append(Transform.ScaleTo(0.5f, 0.2f).Ease(Ease.InQuad))
            .Join(group.FadeTo(0, 0.2f).Ease(Ease.InQuad))
            .BindTo(this).OnComplete(Owner.Destroy);
    }

    private void Init(string content, float duration)
    {
        (PromptText.Text, _duration) = (content, duration);
        Transform.SetSizeDeltaX(PromptText.PreferredWidth + 2 * Padding);
    }

    [Asset(Path)]
    private static SceneObject Template()
    {
        var root = new SceneObject("PicturePopupInsidePrompt").Size(400, Height).Fill(Tokens.Ink, Height / 2)
            .With<CanvasGroup>(static g => (g.Alpha, g.TakesTouches) = (0, false));
        var text = root.Child("Text").Stretch().Text("", Tokens.BodyText, Color.White, 800);
        return root.With<PicturePopupInsidePrompt>(p => p.PromptText = text.Get<Label>()!);
    }
}
