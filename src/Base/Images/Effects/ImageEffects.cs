namespace QuietPieces.Base.Images;

/// <summary>A picture with round corners; the radius is a part of its width.</summary>
public sealed class RoundedImage : RawImage
{
    [Setting] public float radius = 0.5f;

    /// <summary>In canvas units.</summary>
    public void SetRadius(float size)
    {
        radius = size / Transform.SizeDelta.X;
        Material?.Set("_Radius", radius);
    }

    protected override void OnFirstFrame()
    {
        Material = new Material("Rounded");
        Material.Set("_Radius", radius);
        SetRect();
    }

    protected override void OnRectChanged() => SetRect();

    private void SetRect() => Material?.Set("_Rect", new Vector4(Transform.SizeDelta, 0, 0));
}

/// <summary>Colours a mesh from its top to its bottom.</summary>
public sealed class GradientUtil : MeshEffect
{
    [Setting] public Color32 topColor = new(255, 255, 255);
    [Setting] public Color32 bottomColor = new(30, 33, 36);

    public override void ModifyMesh(MeshBuilder m)
    {
        if (m.Count == 0) return;
        float low = float.MaxValue, high = float.MinValue;
        for (int i = 0; i < m.Count; i++) (low, high) = (MathF.Min(low, m[i].Position.Y), MathF.Max(high, m[i].Position.Y));
        for (int i = 0; i < m.Count; i++)
        {
            // A flat mesh takes the lower colour.
            float t = high > low ? Math.Clamp((m[i].Position.Y - low) / (high - low), 0, 1) : 0;
            byte Mix(byte from, byte to) => (byte)(from + t * (to - from));
            m[i].Color = new Color32(Mix(bottomColor.R, topColor.R), Mix(bottomColor.G, topColor.G), Mix(bottomColor.B, topColor.B), Mix(bottomColor.A, topColor.A));
        }
    }
}

/// <summary>As wide as the canvas, in a fixed proportion.</summary>
public sealed class ImageFixedSizeRatio : Image
{
    /// <summary>Height for a width of 1.</summary>
    [Setting] public float FixedSizeRatio;

    protected override void OnFirstFrame() => Transform.SizeDelta = new Vector2(_Global.CanvasWidth, _Global.CanvasWidth * FixedSizeRatio);
}

public static class TextureUtility
{
    /// <summary>A picture as its image shows it, without a border of this width. Null, and a report, where that fails.</summary>
    public static Texture? GetCropTex(RawImage image, int width, int height, int cropX, int cropY)
    {
        try
        {
            using var whole = Offscreen.Draw(image.Texture!, image.Material, width, height);
            var part = new RectInt(cropX, cropY, width - 2 * cropX, height - 2 * cropY);
            var cropped = new Texture(part.Width, part.Height);
            cropped.SetPixels(new RectInt(0, 0, part.Width, part.Height), whole.GetPixels(part));
            return cropped;
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.HandledException, e.Message, e, null, FatalLevel.Normal);
            return null;
        }
    }

    public static void SetRotateRawImage(RawImage image, float angle)
    {
        float turn = -angle * MathF.PI / 180;
        image.Material = new Material("Rotate");
        image.Material.Set("_CosAngleValue", MathF.Cos(turn));
        image.Material.Set("_SinAngleValue", MathF.Sin(turn));
    }

    /// <summary>Ends on the texture called old; callers count on that.</summary>
    public static void ChangeTextureByFade(RawImage image, Texture oldTexture, Texture newTexture, float duration, Action? completed)
    {
        var material = image.Material = new Material("TwoTextures");
        material.Set("_OldTex", oldTexture);
        material.Set("_NewTex", newTexture);
        material.Set("_NewTextureAlpha", 1f);
        material.FloatTo("_NewTextureAlpha", 0, duration).Ease(Ease.Linear).BindTo(image).OnComplete(() => completed?.Invoke());
    }
}
