namespace QuietPieces.Base.Spare;

/// <summary>A colour by hue in degrees, saturation and value. Greys have the hue 0.</summary>
public readonly record struct Hsv(float Hue, float Saturation, float Value)
{
    public static Hsv Of(Color color)
    {
        float r = (int)(color.R * 255), g = (int)(color.G * 255), b = (int)(color.B * 255);
        float most = MathF.Max(r, MathF.Max(g, b)), range = most - MathF.Min(r, MathF.Min(g, b));
        if (range == 0) return new(0, 0, most / 255);
        float hue = most == r ? (g - b) / range : most == g ? 2 + ((b - r) / range) : 4 + ((r - g) / range);
        return new(hue < 0 ? (hue + 6) * 60 : hue * 60, range / most, most / 255);
    }

    /// <summary>Any hue: a full turn changes nothing.</summary>
    public Color ToColor(float alpha = 1)
    {
        var (hue, saturation, value) = this;
        float Channel(float turn)
        {
            float k = (turn + (hue / 60)) % 6;
            if (k < 0) k += 6;
            return value - (value * saturation * Math.Clamp(MathF.Min(k, 4 - k), 0, 1));
        }

        return new(Channel(5), Channel(3), Channel(1), alpha);
    }

    /// <summary>The same colour, further round the wheel.</summary>
    public static Color Shift(Color color, float degrees)
    {
        var hsv = Of(color);
        return (hsv with { Hue = hsv.Hue + degrees }).ToColor(color.A);
    }
}
