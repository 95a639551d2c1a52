using SkiaSharp;

namespace QuietPieces.Game.Home;

/// <summary>A grey picture that gets its colours: "updateTime" runs from 0 to 1, and "isPlayAni" says 1 when they are all there.</summary>
internal sealed class UnlockEffect : Effect
{
    public const string IsPlayAni = "isPlayAni", UpdateTime = "updateTime";
    private const string Name = "Unlock";
    private static readonly float[] Grey = [0.299f, 0.587f, 0.114f];

    static UnlockEffect() => Effects.Register(Name, new UnlockEffect());

    public override IReadOnlyCollection<string> Values { get; } = [IsPlayAni, UpdateTime];

    public static Material Make() => new(Name);

    public override void Draw(in DrawCall call)
    {
        float colour = (int)call.Material!.GetFloat(IsPlayAni) == 1 ? 1 : Math.Clamp(call.Material.GetFloat(UpdateTime), 0, 1);
        float[] matrix = new float[20];
        for (int row = 0; row < 3; row++)
        {
            for (int from = 0; from < 3; from++) matrix[row * 5 + from] = (1 - colour) * Grey[from] + (row == from ? colour : 0);
        }

        matrix[18] = 1;
        using var filter = SKColorFilter.CreateColorMatrix(matrix);
        using var paint = new SKPaint { ColorFilter = filter };
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.Begin(i);
            call.Canvas.SaveLayer(place, paint);
            call.DrawPicture(i, place);
            call.Canvas.Restore();
            call.End();
        }
    }
}
