using SkiaSharp;

namespace QuietPieces.Game.Puzzle;

/// <summary>
/// Draws all pieces of a layer in one call, out of the sheet on which they were baked.
/// The colour of a quad is no colour: red is white light on the piece, green shows the cuts, blue the outline, alpha is opacity.
/// </summary>
public sealed class PieceEffect : Effect
{
    public const string Name = "PuzzlePiece";
    private const float RingLight = 0.4f;
    private static readonly SKPaint Ring = new() { BlendMode = SKBlendMode.DstIn };
    private static readonly SKColor[] RingColors = [SKColors.Transparent, SKColors.White, SKColors.Transparent, SKColors.Transparent];
    private static readonly float[] RingStops = new float[4];
    private readonly MeshBuilder _pieces = new();
    private readonly MeshBuilder _picture = new();
    private readonly MeshBuilder _ring = new();

    public override IReadOnlyCollection<string> Values { get; } = [PieceSheet.Property, "_FingerTouchCircle"];

    public override void Draw(in DrawCall call)
    {
        var mesh = call.Mesh;
        var sheet = PieceSheet.Of(call.Material);
        if (sheet is null && ReferenceEquals(call.Material, JigsawPictureInfo.ShareMat)) JigsawPictureInfo.AskForSheet();
        _pieces.Clear();
        _picture.Clear();
        _ring.Clear();
        for (int i = 0; i + 3 < mesh.Count; i += 4)
        {
            ref var corner = ref mesh[i];
            var light = corner.Color;
            int id = (int)corner.Uv2.Y;
            if (sheet is null || !sheet.Has(id))
            {
                AddPicture(mesh, i, 1 / JigsawPictureInfo.MaskUvScaler, light.A);
                continue;
            }

            AddQuad(_pieces, mesh, i, sheet.GetPiece(id), light.A);
            if (light.R > 0) AddQuad(_pieces, mesh, i, sheet.GetShape(id, PieceShape.Filled), Share(light.R, light.A));
            if (light.B > 0) AddQuad(_pieces, mesh, i, sheet.GetShape(id, PieceShape.Outline), Share(light.B, light.A));
            if (light.G < 255) AddPicture(mesh, i, sheet.CellShare, Share((byte)(255 - light.G), light.A));
            if (corner.Uv2.X > 0) AddQuad(_ring, mesh, i, sheet.GetShape(id, PieceShape.Filled), (byte)(255 * Math.Clamp(corner.Uv2.X, 0, 1)));
        }

        if (_pieces.Count > 0) MeshDrawing.Draw(new DrawCall { Canvas = call.Canvas, Mesh = _pieces, Texture = sheet!.Texture, Alpha = call.Alpha });
        if (_picture.Count > 0) MeshDrawing.Draw(new DrawCall { Canvas = call.Canvas, Mesh = _picture, Texture = call.Texture, Alpha = call.Alpha });
        if (_ring.Count > 0) DrawRing(call, sheet!);
    }

    /// <summary>Only the part of the quad that isn't empty. The quad may be turned.</summary>
    internal static void AddQuad(MeshBuilder to, MeshBuilder from, int i, in SheetPart part, byte alpha)
    {
        Vector2 corner = from[i].Position, up = from[i + 1].Position - corner, across = from[i + 3].Position - corner;
        var (uv, place) = part;
        int first = to.Count;
        to.Quad(place, new Color32(255, 255, 255, alpha), uv);
        for (int k = first; k < first + 4; k++)
        {
            ref var position = ref to[k].Position;
            position = corner + across * position.X + up * position.Y;
        }
    }

    private static byte Share(byte a, byte b) => (byte)(a * b / 255);

    /// <summary>The picture itself, without tabs.</summary>
    private void AddPicture(MeshBuilder from, int i, float share, byte alpha)
    {
        var color = new Color32(255, 255, 255, alpha);
        Vector2 middle = (from[i].Position + from[i + 2].Position) / 2, middleUv = (from[i].Uv0 + from[i + 2].Uv0) / 2;
        int first = _picture.Count;
        for (int k = 0; k < 4; k++) _picture.Add(Vector2.Lerp(middle, from[i + k].Position, share), color, Vector2.Lerp(middleUv, from[i + k].Uv0, share));
        _picture.Triangle(first, first + 1, first + 2);
        _picture.Triangle(first, first + 2, first + 3);
    }

    /// <summary>Light between two circles, only on the pieces that are held.</summary>
    private void DrawRing(in DrawCall call, PieceSheet sheet)
    {
        var circle = call.Material!.GetVector("_FingerTouchCircle");
        float units = Screen.Height / 10f, outer = circle.Z * units, inner = MathF.Max(0, circle.W * units);
        if (outer <= 0) return;
        var center = new SKPoint(Screen.Width / 2f + circle.X * units, Screen.Height / 2f - circle.Y * units);
        (RingStops[0], RingStops[1], RingStops[2], RingStops[3]) = (inner / outer, (inner + outer) / 2 / outer, 1, 1);
        call.Canvas.SaveLayer(new SKRect(center.X - outer, center.Y - outer, center.X + outer, center.Y + outer), null);
        MeshDrawing.Draw(new DrawCall { Canvas = call.Canvas, Mesh = _ring, Texture = sheet.Texture, Alpha = call.Alpha * RingLight });
        using (Ring.Shader = SKShader.CreateRadialGradient(center, outer, RingColors, RingStops, SKShaderTileMode.Clamp)) call.Canvas.DrawPaint(Ring);
        Ring.Shader = null;
        call.Canvas.Restore();
    }
}

/// <summary>Shapes of pieces in the colour of their quads; soft ones are shadows.</summary>
public sealed class PieceShapeEffect : Effect
{
    /// <summary>Above 0, all shapes together are one area: where they meet, no cuts are seen.</summary>
    public const string AsOneValue = "_AsOne";

    public const string Name = "PuzzleShape";
    private readonly MeshBuilder _shapes = new();

    public override IReadOnlyCollection<string> Values { get; } = [PieceSheet.Property, AsOneValue];

    public override float Reach => (PieceSheet.SoftGrowth - 1) / 2;

    public override void Draw(in DrawCall call)
    {
        if (PieceSheet.Of(call.Material) is not { } sheet) return;
        var mesh = call.Mesh;
        bool asOne = call.Material!.GetFloat(AsOneValue) > 0;
        _shapes.Clear();
        for (int i = 0; i + 3 < mesh.Count; i += 4)
        {
            var corner = mesh[i];
            if (!sheet.Has((int)corner.Uv2.Y)) continue;
            bool soft = corner.Uv2.X > 0;
            int first = _shapes.Count;
            PieceEffect.AddQuad(_shapes, mesh, i, sheet.GetShape((int)corner.Uv2.Y, soft ? PieceShape.Soft : PieceShape.Filled), corner.Color.A);
            var middle = (mesh[i].Position + mesh[i + 2].Position) / 2;
            for (int k = 0; k < 4; k++)
            {
                ref var vertex = ref _shapes[first + k];
                vertex.Color = asOne ? corner.Color with { A = 255 } : corner.Color;
                // A shadow reaches beyond its piece.
                if (soft) vertex.Position = Vector2.Lerp(middle, vertex.Position, PieceSheet.SoftGrowth);
            }
        }

        if (_shapes.Count == 0) return;
        if (asOne) sheet.Area.Draw(call, _shapes, sheet.Texture, mesh[0].Color.A / 255f);
        else MeshDrawing.DrawSoft(new DrawCall { Canvas = call.Canvas, Mesh = _shapes, Texture = sheet.Texture, Alpha = call.Alpha });
    }
}
