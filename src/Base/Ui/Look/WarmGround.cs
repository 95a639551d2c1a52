namespace QuietPieces.Base.Ui;

/// <summary>The ground of pages that are about one picture: a little lighter around it.</summary>
public static class WarmGround
{
    private static readonly Color Ground = Color.Parse("#F5E8CF");

    /// <summary>How many canvases wide the light is. In a wide window it ends beside the page, and would end there with an edge.</summary>
    private const float Reach = 1.25f;

    /// <summary>Covers the whole window, also beside the page.</summary>
    public static SceneObject WarmLook(this SceneObject o)
    {
        o.With<Image>(static i => (i.Color, i.Bleeds) = (Ground, true));
        float beside = -_Global.CanvasWidth * (Reach - 1) / 2;
        o.Child("Glow").Stretch(new Edges(beside, 0, beside, 0)).With<Canvas>(static c => c.Bleeds = true).With<RawImage>(static i => (i.Texture, i.RaycastTarget) = (Glow(), false));
        return o;
    }

    private static Texture Glow()
    {
        const int width = (int)(48 * Reach), height = 64;
        var pixels = new Color32[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            float x = (i % width - width / 2f) / width * Reach, y = (i / width - height * 0.56f) / height;
            float light = Math.Clamp(1 - 1.7f * MathF.Sqrt(x * x + y * y), 0, 1);
            pixels[i] = new Color32(255, 250, 238, (byte)(light * 190));
        }

        var glow = new Texture(width, height);
        glow.SetPixels(new RectInt(0, 0, width, height), pixels);
        return glow;
    }
}
