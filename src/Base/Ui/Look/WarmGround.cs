namespace QuietPieces.Base.Ui;

/// <summary>The ground of pages that are about one picture: a little lighter around it.</summary>
public static class WarmGround
{
    private static readonly Color Ground = Color.Parse("#F5E8CF");

    /// <summary>Covers the whole window, also beside the page.</summary>
    public static SceneObject WarmLook(this SceneObject o)
    {
        o.With<Image>(static i => (i.Color, i.Bleeds) = (Ground, true));
        o.Child("Glow").Stretch().With<RawImage>(static i => (i.Texture, i.RaycastTarget) = (Glow(), false));
        return o;
    }

    private static Texture Glow()
    {
        const int width = 48, height = 64;
        var pixels = new Color32[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            float x = (i % width - width / 2f) / width, y = (i / width - height * 0.56f) / height;
            float light = Math.Clamp(1 - 1.7f * MathF.Sqrt(x * x + y * y), 0, 1);
            pixels[i] = new Color32(255, 250, 238, (byte)(light * 190));
        }

        var glow = new Texture(width, height);
        glow.SetPixels(new RectInt(0, 0, width, height), pixels);
        return glow;
    }
}
