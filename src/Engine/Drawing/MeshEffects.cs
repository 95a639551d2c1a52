/*
 * Effects that draw the mesh of a DrawCall, each reading its settings by name from the call's
 * material. Plain, Grey and Hole pass the whole mesh to MeshDrawing. Rounded, Rotate and
 * TwoTextures go quad by quad, four corners each, between a Begin and its End. Hole also decides
 * which touches its graphic accepts, from the same values that it draws with.
 */
using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>The effects that the engine brings. Most of them draw quads.</summary>
internal static class MeshEffects
{
    public sealed class Plain : Effect
    {
        public override void Draw(in DrawCall call) => MeshDrawing.Draw(call);
    }

    /// <summary>A picture with round corners; a colour may lie behind it.</summary>
    public sealed class Rounded : Effect
    {
        public override IReadOnlyCollection<string> Values { get; } = ["_RoundRadius", "_Radius", "_Corner", "_BG"];

        public override void Draw(in DrawCall call)
        {
            var material = call.Material!;
            var corners = material.GetVector("_RoundRadius");
            // Without radii of their own, all four corners share the larger of the two other
            // values: 8 and 12 give 12.
            if (corners == Vector4.Zero) corners = new Vector4(MathF.Max(material.GetFloat("_Radius"), material.GetVector("_Corner").X));
            var behind = material.GetColor("_BG");
            for (int i = 0; i < call.Mesh.Count / 4; i++)
            {
                var place = call.BeginRound(i, corners);
                call.DrawColor(i, place, behind);
                call.DrawPicture(i, place);
                call.End();
            }
        }
    }

    public sealed class Grey : Effect
    {
        /// <summary>
        /// Red, green and blue each get the same weighted sum, and the last row keeps alpha. The
        /// weights add up to 1, so white stays white.
        /// </summary>
        private static readonly SKColorFilter Filter = SKColorFilter.CreateColorMatrix(
            [0.299f, 0.587f, 0.114f, 0, 0, 0.299f, 0.587f, 0.114f, 0, 0, 0.299f, 0.587f, 0.114f, 0, 0, 0, 0, 0, 1, 0]);

        public override void Draw(in DrawCall call) => MeshDrawing.Draw(call, filter: Filter);
    }

    /// <summary>The picture turned about the middle of its frame.</summary>
    public sealed class Rotate : Effect
    {
        public override IReadOnlyCollection<string> Values { get; } = ["_CosAngleValue", "_SinAngleValue"];

        public override void Draw(in DrawCall call)
        {
            // Both must be set. A missing number reads as 0, and two zeros would squeeze the
            // picture into a point.
            float cos = call.Material!.GetFloat("_CosAngleValue"), sin = call.Material.GetFloat("_SinAngleValue");
            for (int i = 0; i < call.Mesh.Count / 4; i++)
            {
                var place = call.Begin(i);
                // Clipped before the turn, so the frame stays upright and only the picture in it
                // moves.
                call.Canvas.ClipRect(place, SKClipOperation.Intersect, antialias: true);
                // The middle is moved to the origin, turned there and moved back. With a cosine of
                // 0 and a sine of 1, a point 10 to the right of the middle lands 10 along y.
                call.Canvas.Translate(place.MidX, place.MidY);
                call.Canvas.Concat(new SKMatrix(cos, -sin, 0, sin, cos, 0, 0, 0, 1));
                call.Canvas.Translate(-place.MidX, -place.MidY);
                call.DrawPicture(i, place);
                call.End();
            }
        }
    }

    /// <summary>Fades from one picture into another.</summary>
    public sealed class TwoTextures : Effect
    {
        private static readonly SKPaint Added = new() { BlendMode = SKBlendMode.Plus };

        public override IReadOnlyCollection<string> Values { get; } = ["_OldTex", "_NewTex", "_NewTextureAlpha"];

        public override void Draw(in DrawCall call)
        {
            var material = call.Material!;
            float share = Math.Clamp(material.GetFloat("_NewTextureAlpha"), 0, 1);
            for (int i = 0; i < call.Mesh.Count / 4; i++)
            {
                var place = call.Begin(i);
                var (old, @new) = (material.GetTexture("_OldTex"), material.GetTexture("_NewTex"));
                // An opaque picture fades into another that lies over it. Others are added up, so that two equal ones never let the ground through.
                bool both = share is > 0 and < 1;
                // Laying one over the other needs full cover: both pictures opaque, and an alpha
                // of 1 with a vertex alpha of 255. The old one is then painted whole and the new
                // one by its share.
                bool over = both && old is { IsOpaque: true } && @new is { IsOpaque: true } && call.Alpha * call.Mesh[i * 4].Color.A >= byte.MaxValue;
                bool adds = both && !over;
                // The sum is made in a layer of its own, or the ground would be added too. At a
                // share of 0.3, two equal pictures of alpha 0.5 give 0.35 and 0.15, again 0.5;
                // painted over one another they would give about 0.45.
                if (adds) call.Canvas.SaveLayer(place, null);
                if (share < 1) Paint(call, i, place, old, over ? 1 : 1 - share);
                if (adds) call.Canvas.SaveLayer(place, Added);
                if (share > 0) Paint(call, i, place, @new, share);
                // Inner layer first: this adds the new picture to the old, and the next Restore
                // lays the sum on the canvas.
                if (adds) call.Canvas.Restore();
                if (adds) call.Canvas.Restore();
                call.End();
            }
        }

        private static void Paint(in DrawCall call, int i, SKRect place, Texture? texture, float share)
        {
            if (texture is not null) Brush.Picture(call.Canvas, texture, call.Uv(i), place, call.Mesh[i * 4].Color, call.Alpha * share);
        }
    }

    /// <summary>A cover with a round or square hole. Touches pass through the hole. With "_Inverse" above 0 it is only there where the hole would be.</summary>
    public sealed class Hole : Effect
    {
        public override IReadOnlyCollection<string> Values { get; } = ["_Center", "_Slider", "_SliderX", "_SliderY", "_Inverse"];

        public override void Draw(in DrawCall call)
        {
            var (center, half, round) = Of(call.Material!);
            // The centre has y upwards and the canvas downwards, hence the minus. On 1000 by 2000,
            // a centre of (100, 200) with a radius of 50 spans 550 to 650 across and 750 to 850
            // down.
            var place = new SKRect(Screen.Width / 2f + center.X - half.X, Screen.Height / 2f - center.Y - half.Y, Screen.Width / 2f + center.X + half.X, Screen.Height / 2f - center.Y + half.Y);
            call.Canvas.Save();
            bool inverse = IsInverse(call.Material!);
            var keeps = inverse ? SKClipOperation.Intersect : SKClipOperation.Difference;
            // A hole without size leaves the cover whole, so no clip is set. Inverted, the clip is
            // set even then, and nothing of the cover is shown.
            if (inverse || (half.X > 0 && half.Y > 0)) call.Canvas.ClipRoundRect(Brush.RoundRect(place, round ? half.X : 0), keeps, antialias: true);
            MeshDrawing.Draw(call);
            call.Canvas.Restore();
        }

        public override bool Accepts(Graphic graphic, Vector2 screen)
        {
            var (center, half, round) = Of(graphic.Material!);
            var from = Vector2.Abs(screen - new Vector2(Screen.Width, Screen.Height) / 2 - center);
            bool outside = round ? from.Length() > half.X : from.X > half.X || from.Y > half.Y;
            // Normally a point outside the hole is accepted, and inverted one inside it. A point
            // exactly on the edge counts as inside.
            return outside != IsInverse(graphic.Material!);
        }

        private static bool IsInverse(Material material) => material.GetFloat("_Inverse") > 0;

        /// <summary>The centre is in the canvas's own units, from its middle.</summary>
        private static (Vector2 Center, Vector2 Half, bool Round) Of(Material material)
        {
            var center = material.GetVector("_Center");
            float x = material.GetFloat("_SliderX"), y = material.GetFloat("_SliderY"), radius = material.GetFloat("_Slider");
            // Either side length above 0 makes a rectangle and the radius is ignored. Otherwise
            // the hole is a circle, with the radius as both halves.
            return x > 0 || y > 0 ? (new Vector2(center.X, center.Y), new Vector2(x, y), false) : (new Vector2(center.X, center.Y), new Vector2(radius), true);
        }
    }
}
