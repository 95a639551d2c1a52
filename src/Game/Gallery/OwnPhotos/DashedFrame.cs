using SkiaSharp;

namespace QuietPieces.Game.Gallery;

/// <summary>A dashed line with round corners: here something can be dropped. It draws the line only, in the colour of its image.</summary>
internal sealed class DashedFrame : Effect
{
    private const string Name = nameof(DashedFrame);
    private const float Thickness = 6, Dash = 28, Gap = 24;
    private static readonly SKPaint Line = new()
    {
        IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = Thickness, PathEffect = SKPathEffect.CreateDash([Dash, Gap], 0),
    };

    static DashedFrame() => Effects.Register(Name, new DashedFrame());

    public override IReadOnlyCollection<string> Values { get; } = ["_Radius"];

    public static SceneObject Build(SceneObject o, Color color, float radius) => o.With<Image>(i =>
    {
        (i.Color, i.RaycastTarget, i.Material) = (color, false, new Material(Name));
        i.Material.Set("_Radius", radius);
    });

    public override void Draw(in DrawCall call)
    {
        float radius = call.Material!.GetFloat("_Radius");
        for (int i = 0; i < call.Mesh.Count / 4; i++)
        {
            var place = call.Begin(i);
            place.Inflate(-Thickness / 2, -Thickness / 2);
            Color color = call.Mesh[i * 4].Color;
            Line.ColorF = new SKColorF(color.R, color.G, color.B, color.A * call.Alpha);
            call.Canvas.DrawRoundRect(place, radius, radius, Line);
            call.End();
        }
    }
}
