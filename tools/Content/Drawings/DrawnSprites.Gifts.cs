namespace QuietPieces.Content;

/// <summary>What stands on the stage of the gifts.</summary>
internal static partial class DrawnSprites
{
    private static readonly SKColor BoxLight = SKColor.Parse("#3BA79D"), BoxDark = SKColor.Parse("#1F625D");

    private static void GiftBox(Easel e)
    {
        using var body = Easel.Fill(SKColors.White);
        body.Shader = SKShader.CreateLinearGradient(new SKPoint(20, 0), new SKPoint(340, 0), [BoxLight, Easel.Teal, BoxDark],
            SKShaderTileMode.Clamp);
        e.Canvas.DrawRoundRect(20, -30, 320, 286, 22, 22, body);
        // Below the lid it is darker.
        using var shade = Easel.Fill(SKColors.White);
        shade.Shader = SKShader.CreateLinearGradient(
            new SKPoint(0, 0), new SKPoint(0, 60), [SKColors.Black.WithAlpha(80), SKColors.Black.WithAlpha(0)], SKShaderTileMode.Clamp);
        e.Canvas.DrawRect(20, 0, 320, 60, shade);
        Ribbon(e, 150, -10, 60, 266);
    }

    private static void GiftLid(Easel e)
    {
        using var lid = Easel.Fill(SKColors.White);
        lid.Shader = SKShader.CreateLinearGradient(new SKPoint(10, 0), new SKPoint(410, 0), [BoxLight, Easel.Teal, BoxDark],
            SKShaderTileMode.Clamp);
        e.Canvas.DrawRoundRect(10, 150, 400, 92, 20, 20, lid);
        Ribbon(e, 180, 150, 60, 92);
        foreach (int side in new[] { -1, 1 })
        {
            e.Canvas.Save();
            e.Canvas.Translate(210, 140);
            e.Canvas.Scale(side, 1);
            using var loop = new SKPathBuilder();
            loop.MoveTo(0, 8);
            loop.CubicTo(30, -110, 190, -150, 170, -40);
            loop.CubicTo(160, 20, 60, 26, 0, 8);
            loop.Close();
            using var outside = loop.Detach();
            using var gold = Easel.Fill(Easel.Gold);
            e.Canvas.DrawPath(outside, gold);
            using var hole = new SKPathBuilder();
            hole.MoveTo(40, -8);
            hole.CubicTo(60, -70, 145, -100, 136, -44);
            hole.CubicTo(128, -8, 80, 2, 40, -8);
            hole.Close();
            using var inside = hole.Detach();
            using var deep = Easel.Fill(Easel.GoldDeep);
            e.Canvas.DrawPath(inside, deep);
            e.Canvas.Restore();
        }

        e.Round(180, 112, 60, 52, 20, SKColor.Parse("#FFD27A"));
    }

    private static void Ribbon(Easel e, float x, float y, float width, float height)
    {
        using var gold = Easel.Fill(SKColors.White);
        SKColor[] colors = [SKColor.Parse("#FFD27A"), Easel.Gold, Easel.GoldDeep];
        gold.Shader = SKShader.CreateLinearGradient(new SKPoint(x, 0), new SKPoint(x + width, 0), colors, SKShaderTileMode.Clamp);
        e.Canvas.DrawRect(x, y, width, height, gold);
    }
}
