namespace QuietPieces.Story;

/// <summary>
/// What a window that is wider or taller than the picture shows beside it: the picture's own light, blurred until nothing can be made out.
/// The picture's edges fade into it.
/// </summary>
public sealed class SideLight : Component
{
    [Setting] public Image old = null!;
    [Setting] public Image @new = null!;

    /// <summary>They lie over the picture's edges.</summary>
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
            bool across = fade.Part<FadesInward>().outwards.Y != 0;
            fade.Owner.Active = fade.Texture is not null && (across ? window.Height > Screen.LeastHeight : window.Width > Screen.Width);
            var rect = fade.Transform.Rect;
            var from = (Screen.ToScreen(Vector2.Transform(rect.Min, fade.Transform.LocalToWorld)) - window.Min) / window.Size;
            var to = (Screen.ToScreen(Vector2.Transform(rect.Max, fade.Transform.LocalToWorld)) - window.Min) / window.Size;
            fade.Uv = Rect.FromCorners(from, to);
        }
    }
}

/// <summary>Clear on the side that is turned to the middle.</summary>
internal sealed class FadesInward : MeshEffect
{
    [Setting] public Vector2 outwards;

    public override void ModifyMesh(MeshBuilder m)
    {
        var middle = Transform.Rect.Center;
        for (int i = 0; i < m.Count; i++)
        {
            if (Vector2.Dot(m[i].Position - middle, outwards) < 0) m[i].Color = m[i].Color with { A = 0 };
        }
    }
}
