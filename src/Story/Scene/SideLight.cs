namespace QuietPieces.Story;

/// <summary>
/// What a window that is wider or taller than the picture shows beside it: the picture's own light, blurred until nothing can be made out.
/// The picture's edges fade into it.
/// </summary>
public sealed class SideLight : Component
{
    /// <summary>How much of a picture's edge melts away: of a narrow one what only a wide window shows.</summary>
    private const float Deepest = 320, Hidden = 88, Beyond = 6;

    [Setting] public Image old = null!;
    [Setting] public Image @new = null!;

    /// <summary>They lie over the picture's edges.</summary>
    [Setting] public RawImage[] fades = [];
    [Setting] public RectTransform floatBg = null!;
    private Backdrop? _shown;

    /// <summary>As much of the light as belongs to what the window shows; beyond the picture it is drawn out.</summary>
    public static Sprite Of(Backdrop backdrop)
    {
        var (light, shown) = (backdrop.Light, SceneFrame.Now(backdrop.Size).Part);
        var scale = new Vector2(light.Width, light.Height) / backdrop.Size;
        return new Sprite(light, Rect.FromCorners(shown.Min * scale, shown.Max * scale));
    }

    public void Show(Backdrop backdrop)
    {
        _shown = backdrop;
        @new.Owner.Active = false;
        floatBg.SizeDelta = backdrop.Size;
        foreach (var fade in fades) fade.Texture = backdrop.Light;
        Fit();
    }

    public void FadeTo(Backdrop backdrop, float seconds)
    {
        if (!old.Owner.Active) return;
        @new.Sprite = Of(backdrop);
        @new.Owner.Active = true;
        @new.SetAlpha(0);
        @new.FadeTo(1, seconds).OnComplete(() => Show(backdrop));
    }

    /// <summary>To another window, once the picture has its size there. Each fade shows the very part of the light that lies behind it.</summary>
    public void Fit()
    {
        if (_shown is null) return;
        var window = Screen.Window;
        var beside = (window.Size - _shown.Size * SceneFrame.Scale) / 2;
        // What is out of sight costs as much as what is seen.
        old.Owner.Active = beside.X > 0 || beside.Y > 0;
        if (!old.Owner.Active) @new.Owner.Active = false;
        old.Sprite = Of(_shown);
        var light = old.Sprite.PartOfTexture;
        foreach (var fade in fades)
        {
            var outwards = fade.Part<FadesInward>().outwards;
            var along = Vector2.Abs(outwards);
            float free = Vector2.Dot(beside, along), most = outwards.X == 0 ? Hidden : MathF.Min(Deepest, (_shown.Size.X - Screen.Width) / 2);
            fade.Owner.Active = free > 0;
            // It grows with the window. A little of it lies beyond the picture, whose last column would stay otherwise.
            (fade.Transform.SizeDelta, fade.Transform.AnchoredPosition) = ((MathF.Min(free, most) + Beyond) * along, Beyond * outwards);
            var rect = fade.Transform.Rect;
            Vector2 Uv(Vector2 corner) => light.Min + light.Size * (Screen.ToScreen(Vector2.Transform(corner, fade.Transform.LocalToWorld)) - window.Min) / window.Size;
            fade.Uv = Rect.FromCorners(Uv(rect.Min), Uv(rect.Max));
        }
    }
}

/// <summary>Clear on the side that is turned to the middle, and without an edge on either.</summary>
internal sealed class FadesInward : MeshEffect
{
    private const int Steps = 8;
    [Setting] public Vector2 outwards;

    public override void ModifyMesh(MeshBuilder m)
    {
        if (m.Count != 4) return;
        var (from, to) = (m[0], m[2]);
        var along = Vector2.Abs(outwards);
        bool isTurned = Vector2.Dot(outwards, Vector2.One) < 0;
        m.Clear();
        for (int i = 0; i <= Steps; i++)
        {
            float share = i / (float)Steps, outer = isTurned ? 1 - share : share;
            var color = from.Color with { A = (byte)(from.Color.A * outer * outer * (3 - 2 * outer)) };
            foreach (var corner in (ReadOnlySpan<Vector2>)[along * share, along * share + Vector2.One - along])
            {
                m.Add(from.Position + (to.Position - from.Position) * corner, color, from.Uv0 + (to.Uv0 - from.Uv0) * corner);
            }

            if (i == 0) continue;
            m.Triangle(2 * i - 2, 2 * i - 1, 2 * i);
            m.Triangle(2 * i - 1, 2 * i, 2 * i + 1);
        }
    }
}
