namespace QuietPieces.Story;

/// <summary>
/// The picture of a repair's puzzle, once that is whole. The scene takes it over where the board showed it, so that no page is seen to go.
/// Then it flies to its thing, or the thing rises out of it.
/// </summary>
public sealed class FinishedPicture : Component
{
    /// <summary>What the puzzle lies on, and its frame.</summary>
    public static readonly Color Paper = Color.Parse("#EEE7DA");
    private const string Template = "MainStory/Prefab/ScenePage/RepairAnim/FinishedPicture";

    /// <summary>Above the scene's own things, below the light of its repairs.</summary>
    private const int Sheet = 18;

    /// <summary>It lands a little wider than its thing.</summary>
    private const float OfThing = 1.1f;
    private const float Corner = 24, Stands = 0.2f, Flight = 0.75f, Melts = 0.3f, Rises = 0.4f;
    [Setting] public RectTransform print = null!;
    [Setting] public CanvasGroup group = null!;
    [Setting] public RectMask window = null!;
    [Setting] public RawImage image = null!;
    [Setting] public Image dark = null!;
    [Setting] public Image shadow = null!;
    private float _roundness;

    /// <summary>The board is given in units of the screen, with the paper around the picture. The picture is this one's from now on.</summary>
    public static FinishedPicture Show(SceneObject page, Texture picture, Rect board, float frame, float depth)
    {
        var made = StoryUtils.Instantiate(StaticResourceLoader.Load<SceneObject>(Template), page)!.Get<FinishedPicture>()!;
        Screen.ToLocal(made.Transform, board.Center, out var place);
        (made.print.SizeDelta, made.print.LocalPosition) = (board.Size, place);
        (made.window.Transform.OffsetMin, made.window.Transform.OffsetMax) = (new Vector2(frame), new Vector2(-frame));
        made.image.Texture = picture;
        made.dark.SetAlpha(depth);
        return made;
    }

    /// <summary>Down onto its thing, which is repaired as it arrives. On the way it becomes as round as the bubble that it began with.</summary>
    public void FlyTo(Rect thing, Action arrived)
    {
        float size = Math.Clamp(MathF.Max(thing.Width, thing.Height) * OfThing / print.Rect.Width, 0.14f, 0.5f);
        // A thing at the window's edge may reach beyond it.
        var (half, window) = (print.Rect.Size * size / 2, Screen.Window);
        Screen.ToLocal(Transform, Vector2.Clamp(thing.Center, window.Min + half, window.Max - half), out var place);
        const float arrives = Stands + Flight;
        new Sequence().Insert(0, dark.FadeTo(0, arrives).Ease(Ease.InOutSine))
            .Insert(Stands, print.ScaleTo(size, Flight).Ease(Ease.InOutCubic))
            .Insert(Stands, print.LocalMoveTo(place, Flight).Ease(Ease.InOutCubic))
            .Insert(Stands + Flight / 4, Tween.To(static () => 0, Round, 1, Flight / 2).Ease(Ease.InOutSine))
            .Insert(arrives - Melts / 2, group.FadeTo(0, Melts).Ease(Ease.Linear))
            .Insert(arrives, print.ScaleTo(size * 0.8f, Melts / 2).Ease(Ease.OutQuad))
            .CallAt(arrives, arrived)
            .OnStep(CastShadow)
            .OnComplete(Owner.Destroy).BindTo(Owner);
    }

    /// <summary>It melts into light while its thing comes out of it.</summary>
    public void Release(float delay) => new Sequence()
        .Insert(delay, dark.FadeTo(0, Rises).Ease(Ease.InOutSine))
        .Insert(delay, print.ScaleTo(1.06f, Rises).Ease(Ease.OutQuad))
        .Insert(delay, group.FadeTo(0, Rises).Ease(Ease.InOutSine))
        .OnComplete(Owner.Destroy).BindTo(Owner);

    private void CastShadow()
    {
        var place = shadow.Transform;
        (place.SizeDelta, place.LocalPosition) = (print.Rect.Size * print.LocalScale * 1.7f, print.LocalPosition - new Vector2(0, 16));
        shadow.SetAlpha(0.75f * _roundness * group.Alpha);
    }

    private void Round(float share)
    {
        _roundness = share;
        var paper = print.Owner.Get<Image>()!;
        paper.Radius = float.Lerp(Corner, print.Rect.Width / 2, share);
        window.Radius = window.Transform.Rect.Width / 2 * share;
    }

    [Asset(Template)]
    private static SceneObject Build()
    {
        var root = new SceneObject("FinishedPicture").Stretch().OwnSheet(Sheet, touchable: false);
        var dark = root.Child("Dark").Stretch().With<Image>(static i => (i.Color, i.Bleeds, i.RaycastTarget) = (Color.Black, true, false));
        // A round one: it is only seen once the picture is nearly round itself.
        var shadow = root.Child("Shadow").Picture("glow", 100, 100, Color.Black.WithAlpha(0));
        var print = root.Child("Print").With<CanvasGroup>(static g => g.TakesTouches = false).Fill(Paper, Corner);
        var window = print.Child("Window").Stretch().With<RectMask>();
        var picture = window.Child("Picture").Stretch().With<RawImage>(static i => i.RaycastTarget = false);
        return root.With<FinishedPicture>(p =>
        {
            (p.print, p.group, p.window) = (print.Transform, print.Get<CanvasGroup>()!, window.Get<RectMask>()!);
            (p.image, p.dark, p.shadow) = (picture.Get<RawImage>()!, dark.Get<Image>()!, shadow.Get<Image>()!);
        });
    }

    protected override void OnDestroy() => image.Texture?.Dispose();
}
