namespace QuietPieces.Game.Gallery;

/// <summary>
/// A picture as wide as the canvas goes on to the edges of a wider window: its edges fade into their own light, mirrored, and blurred until
/// nothing can be made out.
/// </summary>
public sealed class CoverLight : Component
{
    /// <summary>So much of each strip lies over the picture.</summary>
    private const float Over = 0.2f;

    /// <summary>Of the picture's width, for each side: what stands in its middle doesn't come again.</summary>
    private const float Mirrored = 0.18f;
    [Setting] public CacheImage _cover = null!;
    [Setting] public RawImage _left = null!;
    [Setting] public RawImage _right = null!;

    /// <summary>Over the picture, which lies in the same parent and fills it.</summary>
    public static SceneObject Build(SceneObject o, CacheImage cover)
    {
        RawImage Strip(string name, float edge)
        {
            var strip = o.Child(name).With(out RawImage image, static i => (i.RaycastTarget, i.Enabled) = (false, false)).Transform;
            (strip.AnchorMin, strip.AnchorMax, strip.Pivot, strip.SizeDelta) = (new Vector2(edge, 0), new Vector2(edge, 1), new Vector2(edge, 0.5f), Vector2.Zero);
            strip.AnchoredPosition = Vector2.Zero;
            return image;
        }

        var (left, right) = (Strip("Left", 0), Strip("Right", 1));
        return o.Stretch().With<WindowWide>().With<CoverLight>(l => (l._cover, l._left, l._right) = (cover, left, right));
    }

    /// <summary>Whenever the picture has come.</summary>
    public void Show()
    {
        float beside = (Screen.Window.Width - Screen.Width) / 2;
        if (beside > 0 && _left.Texture is null && _cover.GetDisplayTexture() is { } picture)
        {
            using var light = SoftLight.Of(picture);
            using var pixels = PixelBuffer.Of(light);
            (_left.Texture, _right.Texture) = (Side(pixels, isRight: false), Side(pixels, isRight: true));
        }

        foreach (var strip in (ReadOnlySpan<RawImage>)[_left, _right])
        {
            strip.Enabled = beside > 0 && strip.Texture is not null;
            strip.Transform.SetSizeDeltaX(beside / (1 - Over));
        }
    }

    protected override void OnEnable()
    {
        Screen.WindowChanged += Show;
        Show();
    }

    protected override void OnDisable() => Screen.WindowChanged -= Show;

    protected override void OnDestroy()
    {
        _left.Texture?.Dispose();
        _right.Texture?.Dispose();
    }

    /// <summary>From the window's edge inwards. As large as it is needed: without a graphics card, enlarging costs in every frame.</summary>
    private static Texture Side(PixelBuffer light, bool isRight)
    {
        const int width = 64, larger = 8;
        using var strip = new PixelBuffer(width, light.Height);
        for (int x = 0; x < width; x++)
        {
            float inwards = (x + 0.5f) / width, over = MathF.Max(0, (inwards - 1 + Over) / Over);
            float from = (over > 0 ? over : 1 - inwards / (1 - Over)) * Mirrored * (light.Width - 1);
            float alpha = 1 - over * over * (3 - 2 * over);
            int column = (int)from;
            for (int y = 0; y < light.Height; y++)
            {
                var row = light.Row(y);
                Color32 near = row[isRight ? light.Width - 1 - column : column], far = row[isRight ? light.Width - 2 - column : column + 1];
                // Colours of a buffer are multiplied by their alpha.
                byte Mix(byte a, byte b) => (byte)((a + (b - a) * (from - column)) * alpha);
                strip.Row(y)[isRight ? width - 1 - x : x] = new Color32(Mix(near.R, far.R), Mix(near.G, far.G), Mix(near.B, far.B), (byte)(255 * alpha));
            }
        }

        using var small = strip.ToTexture();
        return small.Resized(width * larger, light.Height * larger / 2);
    }
}
