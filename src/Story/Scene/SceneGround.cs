namespace QuietPieces.Story;

/// <summary>
/// The place itself, behind all that stands in it. It goes on to both edges of the window. When that gets another shape or size, all that
/// belongs to the picture grows with it, and the picture is cut anew; a coarse one stands in for what isn't there yet.
/// </summary>
public sealed class SceneGround : Component
{
    private RawImage _coarse = null!, _sharp = null!;
    private MainStoryResource _resource = null!;
    private SideLight _light = null!;
    private RectTransform _place = null!;
    private Backdrop? _shown;
    private (Rect, float) _window;
    private bool _isChanging, _isCutting;

    public RawImage Image => _sharp;

    /// <summary>The part of the picture that the window shows.</summary>
    public float Width => _shown?.Frame.Part.Width ?? 0;

    /// <summary>Behind everything that the scene has already. Beside the scene, its place holds what lies over the picture.</summary>
    public static SceneGround Add(SceneObject scene, MainStoryResource resource, SideLight light)
    {
        var ground = scene.Child("Ground").Add<SceneGround>();
        ground.Owner.SiblingIndex = 0;
        (ground._resource, ground._light, ground._place) = (resource, light, scene.Parent!.Transform);
        (ground._coarse, ground._sharp) = (Picture("Coarse"), Picture("Sharp"));
        ground.Show(resource.IsClean ? Backdrop.Clean : Backdrop.Neglected);
        return ground;

        RawImage Picture(string name) => ground.Owner.Child(name).With<RawImage>(static i => i.RaycastTarget = false).Get<RawImage>()!;
    }

    /// <summary>The neglected place turns into the clean one, on both sides, too, and is gone then.</summary>
    public void ChangeToClean(float seconds)
    {
        if (_isChanging || !_resource.Backdrops.TryGetValue(Backdrop.Clean, out var clean) || clean == _shown) return;
        _isChanging = true;
        StoryUtils.ChangeTextureByFade(_sharp, clean.Picture, _shown!.Picture, seconds, ShowClean);
        _light.FadeTo(clean, seconds);
    }

    /// <summary>At once, also in the middle of the change.</summary>
    public void ShowClean()
    {
        Tween.Kill(_sharp.Owner);
        _isChanging = false;
        _sharp.Material = null;
        Show(Backdrop.Clean);
        if (_resource.Backdrops.Remove(Backdrop.Neglected, out var neglected)) neglected.Dispose();
    }

    protected override void OnFrame()
    {
        if (_window != (Screen.Window, Screen.PixelsPerPoint)) Fit();
    }

    private void Show(string name)
    {
        _shown = _resource.Backdrops.GetValueOrDefault(name) ?? _resource.Backdrops[Backdrop.Clean];
        _coarse.Texture = _shown.Small;
        Lay(_coarse, new Rect(0, 0, _shown.Size.X, _shown.Size.Y));
        _light.Show(_shown);
        ShowSharp();
    }

    private void ShowSharp()
    {
        _sharp.Texture = _shown!.Picture;
        Lay(_sharp, _shown.Frame.Part);
        Fit();
    }

    /// <summary>A part of the picture, whose middle is that of the scene.</summary>
    private void Lay(RawImage image, Rect part) =>
        (image.Transform.SizeDelta, image.Transform.AnchoredPosition) = (part.Size, part.Center - _shown!.Size / 2);

    private void Fit()
    {
        _window = (Screen.Window, Screen.PixelsPerPoint);
        (_place.LocalScale, _place.AnchoredPosition) = (new Vector2(SceneFrame.Growth), new Vector2(0, SceneFrame.Lift));
        _light.Fit();
        var wanted = SceneFrame.Now(_shown!.Size);
        // What is out of sight costs as much as what is seen.
        _coarse.Owner.Active = !wanted.IsIn(_shown.Frame.Part);
        if (wanted != _shown.Frame && !_isChanging && !_isCutting) Cut(wanted).Forget();
    }

    private async Task Cut(SceneFrame frame)
    {
        _isCutting = true;
        Backdrop[] all = [.. _resource.Backdrops.Values];
        var cut = await Task.WhenAll(all.Select(backdrop => backdrop.Cut(frame)));
        _isCutting = false;
        bool isWhole = this != null && Array.TrueForAll(cut, static one => one is not null);
        // A place that is being cleaned is left alone until that is done, and has one picture less then.
        if (isWhole && !_isChanging && all.Length == _resource.Backdrops.Count)
        {
            foreach (var (backdrop, picture) in all.Zip(cut)) backdrop.Take(frame, picture!);
            ShowSharp();
            return;
        }

        foreach (var one in cut) one?.Dispose();
        if (isWhole) Fit();
    }
}
