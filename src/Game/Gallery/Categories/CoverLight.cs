namespace QuietPieces.Game.Gallery;

/// <summary>
/// A picture as wide as the canvas goes on to the edges of a wider window: its edges fade into their own light, mirrored, and blurred until
/// nothing can be made out.
/// </summary>
public sealed class CoverLight : MeshEffect
{
    /// <summary>So far into the picture.</summary>
    private const float Way = 260;

    /// <summary>Of the picture's width, for each side: what stands in its middle doesn't come again.</summary>
    private const float Mirrored = 0.18f;
    [Setting] public CacheImage _cover = null!;
    [Setting] public RawImage _image = null!;
    private string _shown = "";

    /// <summary>Over the picture, which lies in the same parent and fills it.</summary>
    public static SceneObject Build(SceneObject o, CacheImage cover) =>
        o.Stretch().With<WindowWide>().With(out RawImage image, static i => i.RaycastTarget = false)
            .With<CoverLight>(l => (l._cover, l._image) = (cover, image));

    /// <summary>Whenever the picture has come.</summary>
    public void Show()
    {
        if (_shown != _cover.URL && Screen.Window.Width > Screen.Width && _cover.GetDisplayTexture() is { } picture)
        {
            _image.Texture?.Dispose();
            (_image.Texture, _shown) = (SoftLight.Of(picture), _cover.URL);
        }

        _image.Enabled = _image.Texture is not null && Screen.Window.Width > Screen.Width;
    }

    public override void ModifyMesh(MeshBuilder m)
    {
        var rect = Transform.Rect;
        Color32 color = m[0].Color;
        m.Clear();
        float beside = (rect.Width - Screen.Width) / 2, inside = Way / Screen.Width;
        for (int side = -1; side <= 1; side += 2)
        {
            float edge = rect.Center.X + side * Screen.Width / 2f;
            // Counted from this edge of the picture.
            float U(float inwards) => side < 0 ? inwards : 1 - inwards;
            Add(m, rect, color, (edge, U(0), 1), (edge + side * beside, U(MathF.Min(Mirrored, beside / Screen.Width)), 1));
            Add(m, rect, color, (edge, U(0), 1), (edge - side * Way, U(inside), 0));
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Screen.WindowChanged += Show;
        Show();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Screen.WindowChanged -= Show;
    }

    protected override void OnDestroy() => _image.Texture?.Dispose();

    private static void Add(MeshBuilder m, Rect rect, Color32 color, (float X, float U, float Alpha) from, (float X, float U, float Alpha) to)
    {
        var (near, far) = (color with { A = (byte)(color.A * from.Alpha) }, color with { A = (byte)(color.A * to.Alpha) });
        int first = m.Add(new Vector2(from.X, rect.Y), near, new Vector2(from.U, 0));
        m.Add(new Vector2(from.X, rect.Top), near, new Vector2(from.U, 1));
        m.Add(new Vector2(to.X, rect.Top), far, new Vector2(to.U, 1));
        m.Add(new Vector2(to.X, rect.Y), far, new Vector2(to.U, 0));
        m.Triangle(first, first + 1, first + 2);
        m.Triangle(first, first + 2, first + 3);
    }
}
