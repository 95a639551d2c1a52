using SkiaSharp;

namespace QuietPieces.Game.Gallery;

/// <summary>Six candles on a shelf, of which as many burn as the month deserves. They belong to no faith, and to every one.</summary>
internal static class PrayerCandles
{
    public const int Count = 6;
    public const int Width = 1160, Height = 452;
    private const string FlamePath = "ResArt/Image/DailyPrayer/flame";
    private const float Shelf = 382, Base = 394, Thick = 80;
    private static readonly (float X, float Top)[] Candles = [(154, 218), (326, 256), (494, 190), (664, 242), (834, 206), (1004, 270)];
    private static readonly SKColor[] Wax = Colors("#E7C79A", "#FFF4DC", "#DDB988"), Cold = Colors("#A08A7C", "#C6AF9E", "#8C7568");
    private static readonly SKColor[] Fire = Colors("#FFC85C", "#F59A2C");

    /// <summary>The mark of a prayed day.</summary>
    public static Texture Mark => Assets.Load<Texture>(FlamePath)!;

    public static Texture Draw(int burning) => Offscreen.Draw(Width, Height, canvas =>
    {
        Room(canvas);
        for (int i = 0; i < burning; i++) Glow(canvas, Candles[i].X, Candles[i].Top - 70);
        for (int i = 0; i < Count; i++) Candle(canvas, Candles[i].X, Candles[i].Top, i < burning);
    });

    [Asset(FlamePath)]
    private static Texture Flame() => Offscreen.Draw(96, 144, static canvas =>
    {
        Flame(canvas, 48, 140, 84, 136, Colors("#E9694A", "#DE5A3B"));
        Flame(canvas, 48, 130, 42, 66, Colors("#FBE3A6", "#F6D388"));
    });

    private static void Room(SKCanvas canvas)
    {
        Fill(canvas, new SKRect(0, 0, Width, Height), Colors("#3A3545", "#5D4553", "#A2694F"), upright: true);
        Hill(canvas, "#7A5055", 330, 250, 360);
        Hill(canvas, "#43333D", 316, 372, 330);
        Fill(canvas, new SKRect(0, Shelf, Width, Height), Colors("#A5683F", "#7C4529"), upright: true);
        Fill(canvas, new SKRect(0, Shelf, Width, Shelf + 5), Colors("#D39A63", "#C98B55"), upright: true);
    }

    private static void Hill(SKCanvas canvas, string color, float left, float middle, float right)
    {
        using var hill = new SKPathBuilder();
        hill.MoveTo(0, left);
        hill.CubicTo(Width * 0.3f, left - 90, Width * 0.35f, middle, Width * 0.55f, middle - 30);
        hill.CubicTo(Width * 0.75f, middle - 70, Width * 0.85f, right - 90, Width, right);
        hill.LineTo(Width, Height);
        hill.LineTo(0, Height);
        using var path = hill.Detach();
        using var paint = new SKPaint { IsAntialias = true, Color = SKColor.Parse(color).WithAlpha(200) };
        canvas.DrawPath(path, paint);
    }

    private static void Glow(SKCanvas canvas, float x, float y)
    {
        const float far = 150;
        using var light = SKShader.CreateRadialGradient(new SKPoint(x, y), far,
            [SKColor.Parse("#FFC877").WithAlpha(120), SKColor.Parse("#FFC877").WithAlpha(38), SKColor.Parse("#FFC877").WithAlpha(0)],
            [0, 0.5f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, BlendMode = SKBlendMode.Screen };
        canvas.DrawCircle(x, y, far, paint);
    }

    private static void Candle(SKCanvas canvas, float x, float top, bool burns)
    {
        using var dark = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#3A1F12").WithAlpha(150) };
        canvas.DrawOval(x, Base, Thick * 0.72f, 9, dark);
        var body = new SKRect(x - Thick / 2, top, x + Thick / 2, Base);
        Fill(canvas, body, burns ? Wax : Cold, upright: false, radius: 12);
        canvas.DrawRoundRect(new SKRect(x - 3, top - 22, x + 3, top + 2), 3, 3, dark);
        if (!burns) return;
        using var melted = new SKPaint { IsAntialias = true, Color = SKColor.Parse("#FFF8E8") };
        canvas.DrawRoundRect(new SKRect(body.Left - 3, top - 4, body.Right + 3, top + 30), 16, 16, melted);
        foreach (var (from, length) in new[] { (-0.54f, 46f), (-0.14f, 64f), (0.26f, 36f) })
        {
            float left = x + from * Thick;
            canvas.DrawRoundRect(new SKRect(left, top, left + 22, top + length), 11, 11, melted);
        }

        Flame(canvas, x, top - 12, 48, 86, Fire);
        Flame(canvas, x, top - 18, 24, 44, Colors("#FFF6D8", "#FFE7A8"));
    }

    private static void Flame(SKCanvas canvas, float x, float low, float width, float height, SKColor[] colors)
    {
        using var flame = new SKPathBuilder();
        float half = width / 2;
        flame.MoveTo(x, low - height);
        flame.CubicTo(x + half * 0.3f, low - height * 0.72f, x + half, low - height * 0.56f, x + half, low - height * 0.3f);
        flame.CubicTo(x + half, low + height * 0.1f, x - half, low + height * 0.1f, x - half, low - height * 0.3f);
        flame.CubicTo(x - half, low - height * 0.56f, x - half * 0.3f, low - height * 0.72f, x, low - height);
        using var path = flame.Detach();
        using var shader = SKShader.CreateLinearGradient(new SKPoint(x, low - height), new SKPoint(x, low), colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(path, paint);
    }

    private static void Fill(SKCanvas canvas, SKRect place, SKColor[] colors, bool upright, float radius = 0)
    {
        var end = upright ? new SKPoint(place.Left, place.Bottom) : new SKPoint(place.Right, place.Top);
        using var shader = SKShader.CreateLinearGradient(new SKPoint(place.Left, place.Top), end, colors, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = radius > 0, Shader = shader };
        canvas.DrawRoundRect(place, radius, radius, paint);
    }

    private static SKColor[] Colors(params string[] colors) => [.. colors.Select(static color => SKColor.Parse(color))];
}
