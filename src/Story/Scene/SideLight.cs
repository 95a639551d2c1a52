namespace QuietPieces.Story;

/// <summary>
/// What a window that is wider than the picture shows beside it: the picture's own light, blurred until nothing can be made out. The
/// picture's sides fade into it.
/// </summary>
public sealed class SideLight : Component
{
    [Setting] public Image old = null!;
    [Setting] public Image @new = null!;

    /// <summary>They lie over the picture's sides, beyond the canvas.</summary>
    [Setting] public RawImage[] fades = [];

    public void Show(Texture? picture)
    {
        old.Sprite = picture is null ? null : new Sprite(picture);
        @new.Owner.Active = false;
        foreach (var fade in fades) fade.Texture = picture;
        Fit();
    }

    public void FadeTo(Texture? picture, float seconds)
    {
        if (picture is null) return;
        @new.Sprite = new Sprite(picture);
        @new.Owner.Active = true;
        @new.SetAlpha(0);
        @new.FadeTo(1, seconds).OnComplete(() => Show(picture));
    }

    protected override void OnEnable() => Screen.WindowChanged += Fit;

    protected override void OnDisable() => Screen.WindowChanged -= Fit;

    /// <summary>Each shows the very part of the light that lies behind it.</summary>
    private void Fit()
    {
        var window = Screen.Window;
        foreach (var fade in fades)
        {
            fade.Owner.Active = fade.Texture is not null && window.Width > Screen.Width;
            var rect = fade.Transform.Rect;
            float left = Screen.ToScreen(Vector2.Transform(rect.Min, fade.Transform.LocalToWorld))
                .X, right = Screen.ToScreen(Vector2.Transform(rect.Max, fade.Transform.LocalToWorld)).X;
            fade.Uv = new Rect((left - window.X) / window.Width, 0, (right - left) / window.Width, 1);
        }
    }
}

/// <summary>Clear on the side that is turned to the middle.</summary>
internal sealed class FadesInward : MeshEffect
{
    [Setting] public bool isLeft;

    public override void ModifyMesh(MeshBuilder m)
    {
        float middle = Transform.Rect.Center.X;
        for (int i = 0; i < m.Count; i++)
        {
            if (m[i].Position.X > middle == isLeft) m[i].Color = m[i].Color with { A = 0 };
        }
    }
}
