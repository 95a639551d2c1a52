using System.Runtime.CompilerServices;

namespace QuietPieces.Game.Puzzle;

/// <summary>Works out one cut after the other and draws all that has it. Each thread has its own, so the room for the work is only taken once.</summary>
internal sealed class PieceCutter(PixelBuffer picture, PixelBuffer sheet)
{
    /// <summary>Shares of a piece's width.</summary>
    private const float RimWidth = 0.026f, OutlineWidth = 0.022f;

    private const float RimLight = 0.52f, RimDark = 0.42f;

    private static readonly Color32 White = Color.White, Shadow = Color.Parse("#281A0C");

    private readonly Coverage _outline = new();
    private readonly Coverage _shape = new();
    private readonly Coverage _other = new();
    private readonly Coverage _wide = new();
    private Finish[] _finish = [];

    public PieceCutter Draw(PieceCut cut)
    {
        cut.Outline.CopyTo(_outline);
        Finishing(cut);
        foreach (var piece in cut.Pieces) Draw(piece);
        // The outline is drawn along the filled shape.
        Scale(cut.Shapes[(int)PieceShape.Filled], PieceCut.Growth(PieceShape.Filled));
        _shape.Edge(_other, _wide, MathF.Max(1, cut.Cell / 2 * OutlineWidth));
        Draw(_other, cut.Shapes[(int)PieceShape.Outline], 1, White);
        Draw(_shape, cut.Shapes[(int)PieceShape.Filled], 2, White);
        Scale(cut.Shapes[(int)PieceShape.Soft], PieceCut.Growth(PieceShape.Soft));
        for (int i = 0; i < 2; i++) _shape.Blur(_other, cut.Blur);
        Draw(_shape, cut.Shapes[(int)PieceShape.Soft], 1, Shadow);
        Resampling.ToSize(_outline, _shape, PieceSheet.CoverSide, PieceSheet.CoverSide, default, new(_outline.Width, _outline.Height));
        for (int i = 0; i < cut.Cover.Length; i++) cut.Cover[i] = ToByte(_shape.Values[i]);
        return this;
    }

    // The loops that call these two are optimised from the start; on their own they wouldn't be, and a picture has millions of pixels.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static byte ToByte(float share) => (byte)(Math.Clamp(share, 0, 1) * 255 + 0.5f);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static byte Shade(int value, Finish to) => (byte)((value + (255 - value) * to.Light / 255) * (255 - to.Dark) / 255 * to.Alpha / 255);

    /// <summary>The outline in the pixels of a spot, whose quad may be larger than that of the outline.</summary>
    private void Scale(SheetSpot spot, float growth)
    {
        Vector2 whole = new(_outline.Width, _outline.Height), step = whole * growth / spot.Quad;
        Resampling.ToSize(_outline, _shape, spot.Width, spot.Height, whole * (1 - growth) / 2 + (new Vector2(spot.Left, spot.Top) - spot.Inset) * step, new Vector2(spot.Width, spot.Height) * step);
    }

    /// <summary>The rims are what a copy of the piece leaves free that is moved away from the light, or towards it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Finishing(PieceCut cut)
    {
        Scale(cut.Spot, 1);
        int width = _shape.Width;
        if (_finish.Length < _shape.Values.Length) _finish = new Finish[_shape.Values.Length];
        _other.Resize(width, 2);
        float rim = cut.Cell * RimWidth;
        for (int y = 0; y < _shape.Height; y++)
        {
            Span<float> own = _shape.Row(y), lit = _other.Row(0), shaded = _other.Row(1);
            _shape.Moved(y, rim, lit);
            _shape.Moved(y, -rim, shaded);
            var finish = _finish.AsSpan(y * width, width);
            for (int x = 0; x < finish.Length; x++)
            {
                // Twice as strong: two neighbours then leave no gap between them.
                float full = MathF.Min(1, own[x] * 2);
                finish[x] = full <= 0 ? default : new(ToByte(full), ToByte(RimLight * (full - lit[x])), ToByte(RimDark * (full - shaded[x])));
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Draw(PiecePlace piece)
    {
        var spot = piece.Spot;
        for (int y = 0; y < spot.Height; y++)
        {
            // Tabs of the border reach outside the picture: its edge is repeated there.
            var from = picture.Row(Math.Clamp(piece.Top + y, 0, picture.Height - 1));
            var to = sheet.Row(spot.Y + y).Slice(spot.X, spot.Width);
            var finish = _finish.AsSpan(y * spot.Width, spot.Width);
            for (int x = 0; x < to.Length; x++)
            {
                var how = finish[x];
                if (how.Alpha == 0) continue;
                var color = from[Math.Clamp(piece.Left + x, 0, from.Length - 1)];
                to[x] = how is { Alpha: 255, Light: 0, Dark: 0 } ? color with { A = 255 } : new(Shade(color.R, how), Shade(color.G, how), Shade(color.B, how), how.Alpha);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Draw(Coverage shape, SheetSpot spot, float strength, Color32 color)
    {
        for (int y = 0; y < spot.Height; y++)
        {
            var to = sheet.Row(spot.Y + y).Slice(spot.X, spot.Width);
            var from = shape.Row(y);
            for (int x = 0; x < to.Length; x++)
            {
                byte alpha = ToByte(from[x] * strength);
                to[x] = new((byte)(color.R * alpha / 255), (byte)(color.G * alpha / 255), (byte)(color.B * alpha / 255), alpha);
            }
        }
    }

    /// <summary>What becomes of a pixel of the picture.</summary>
    private readonly record struct Finish(byte Alpha, byte Light, byte Dark);
}
