/*
 * Paints the seamless background tiles, a sheet of their thumbnails and a JSON list of where each
 * thumbnail lies. Add registers these with the workshop as work to be run later. Draw gets an
 * array of brightness offsets from Wood, Cloth or Grid and adds them to the ground's colour; Check
 * then measures a finished tile and throws if it is too lively or shows a seam. Tiles join because
 * each pattern's period divides the side and Noise wraps around.
 */
using System.Text.Json;

namespace QuietPieces.Content;

/// <summary>The grounds that puzzles lie on (<see cref="BoardGround"/>): tiles without a seam, quieter than any picture.</summary>
internal static class BoardGrounds
{
    /// <summary>
    /// Must stay a multiple of 12 (two cloth threads with their gaps) and of 48 (a grid cell), and
    /// equal four boards of 192; otherwise patterns break at the seam or Wood runs out of tones.
    /// </summary>
    private const int Side = 768;
    private const int Thumbnail = 200;

    public static void Add(Workshop shop)
    {
        foreach (var ground in BoardGround.All) shop.Add($"ResArt/Image/PanelThemeBg/{ground.Name}.png", ground.ToString(), () =>
        {
            using var pixels = Draw(ground);
            Check(pixels, ground.Name);
            using var data = pixels.Encode(SKEncodedImageFormat.Png, 100);
            return data.ToArray();
        });
        shop.Add("ResArt/Image/ThemeSelect/ThemeSelect.png", string.Join(' ', BoardGround.All), () =>
        {
            using var easel = new Easel(BoardGround.All.Length * Thumbnail, Thumbnail);
            for (int i = 0; i < BoardGround.All.Length; i++)
            {
                using var tile = Draw(BoardGround.All[i]);
                using var image = SKImage.FromBitmap(tile);
                // The middle 400 by 400 pixels, from 184 to 584, shrunk to half. The place in the
                // row must match the x in the list below.
                easel.Canvas.DrawImage(image, new SKRect(Side / 2f - Thumbnail, Side / 2f - Thumbnail, Side / 2f + Thumbnail, Side / 2f + Thumbnail),
                    new SKRect(i * Thumbnail, 0, (i + 1) * Thumbnail, Thumbnail), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), null);
            }

            return easel.Png();
        });
        byte[] list = JsonSerializer.SerializeToUtf8Bytes(BoardGround.All.Select((t, i) => new { name = t.Name, x = i * Thumbnail, y = 0, width = Thumbnail, height = Thumbnail }));
        // The list serves as its own key, so the key changes exactly when the bytes do.
        shop.Add("ResArt/Image/ThemeSelect/ThemeSelect.json", Convert.ToBase64String(list), () => list);
    }

    /// <summary>Quiet, and without a line where two tiles meet.</summary>
    private static void Check(SKBitmap pixels, string name)
    {
        const float loudest = 0.03f;
        string file = Sources.Code(Path.Combine("Puzzle", "BoardGround.cs"));
        // Perceived brightness from 0 to 1; the three weights add up to 1.
        float[] light = [.. pixels.Pixels.Select(p => (0.299f * p.Red + 0.587f * p.Green + 0.114f * p.Blue) / 255)];
        // Standard deviation; the limit of 0.03 is about 7.7 of 255 levels.
        float mean = light.Average(), spread = MathF.Sqrt(light.Average(l => (l - mean) * (l - mean)));
        if (spread > loudest) throw new FaultException(file, 1, "QP50", $"{name} is louder than a picture may lie on: its brightness spreads by {spread:0.0%}");
        // Mean step in brightness from each column to the next. The last entry wraps from column
        // 767 to column 0, which is the seam.
        float[] columns = [.. Enumerable.Range(0, Side).Select(x => Enumerable.Range(0, Side).Average(y => MathF.Abs(light[y * Side + x] - light[y * Side + (x + 1) % Side])))];
        float[] rows = [.. Enumerable.Range(0, Side).Select(y => Enumerable.Range(0, Side).Average(x => MathF.Abs(light[y * Side + x] - light[(y + 1) % Side * Side + x])))];
        // The seam may be as strong as the strongest step inside the tile, but no stronger, so a
        // pattern with hard lines of its own still passes.
        if (columns[^1] > columns[..^1].Max() || rows[^1] > rows[..^1].Max()) throw new FaultException(file, 1, "QP51", $"{name} shows a line where two tiles meet");
    }

    private static SKBitmap Draw(BoardGround ground)
    {
        float[] light = ground.Stuff switch
        {
            GroundStuff.Wood => Wood(ground.Strength),
            GroundStuff.Cloth => Cloth(),
            _ => Grid(),
        };
        var color = SKColor.Parse(ground.Colour);
        var pixels = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var all = new SKColor[Side * Side];
        for (int i = 0; i < all.Length; i++)
        {
            // The same offset goes to all three channels: 0.05 adds 12.75, so 100 becomes 113.
            // Clamping comes before the cast, which would otherwise wrap.
            byte Of(byte part) => (byte)Math.Clamp(MathF.Round(part + light[i] * 255), 0, 255);
            all[i] = new SKColor(Of(color.Red), Of(color.Green), Of(color.Blue));
        }

        pixels.Pixels = all;
        return pixels;
    }

    /// <summary>Threads of three, in turn lighter and darker; all rows, then all columns over them.</summary>
    private static float[] Cloth()
    {
        const int period = 6, thread = 3;
        const float strength = 0.05f;
        // Lattice cells are 3 wide and 24 high in one and the reverse in the other, so faint
        // streaks run both ways.
        Noise across = new(256, 32, 1), down = new(32, 256, 2);
        float[] light = new float[Side * Side];
        for (int y = 0; y < Side; y++)
        {
            for (int x = 0; x < Side; x++)
            {
                float value = 0;
                // Half the time a black thread lies here, half the time a white one.
                if (y % period < thread) value += (y / period % 2 == 0 ? -0.5f : 0.5f) * strength;
                // Added to the row's value, so crossings range from -0.05 (both dark) through 0
                // (one of each) to 0.05.
                if (x % period < thread) value += (x / period % 2 == 0 ? -0.5f : 0.5f) * strength;
                light[y * Side + x] = value + 0.006f * (across.At(x, y) + down.At(x, y));
            }
        }

        return light;
    }

    /// <summary>Four upright boards, each with its own grain and tone.</summary>
    private static float[] Wood(float strength)
    {
        const int board = 192;
        // One tone for each board, so there must be Side / board of them.
        float[] tones = [0.19f, -0.28f, 0.06f, -0.11f];
        Noise broad = new(16, 2, 3), middle = new(64, 4, 4), fine = new(256, 6, 5), bend = new(3, 4, 6), pores = new(384, 32, 7);
        float[] light = new float[Side * Side];
        for (int y = 0; y < Side; y++)
        {
            for (int x = 0; x < Side; x++)
            {
                int number = x / board;
                // Each board reads the grain from another height, so neighbours differ; At wraps
                // whatever runs past the tile. The bend sways the grain sideways by up to 4.6
                // pixels.
                float along = y + number * 0.37f * Side, across = x + 0.006f * Side * bend.At(x, y);
                float grain = 0.45f * broad.At(across, along) + 0.30f * fine.At(across, along) + 0.35f * middle.At(across, along);
                float pore = pores.At(across, along);
                // Only peaks of the noise darken: 0.75 takes away 0.18, and 0.5 nothing.
                if (pore > 0.55f) grain -= 0.9f * (pore - 0.55f);
                grain += tones[number];
                int edge = x % board;
                // A dark groove two pixels wide with a light edge beside it. The tile's seam falls
                // on such a groove, like every other joint.
                if (edge is 0 or 1) grain -= 2.2f;
                else if (edge == 2) grain += 0.7f;
                light[y * Side + x] = grain * strength;
            }
        }

        return light;
    }

    private static float[] Grid()
    {
        const int cell = 48;
        Noise large = new(4, 4, 8), larger = new(3, 3, 9);
        float[] light = new float[Side * Side];
        for (int y = 0; y < Side; y++)
        {
            for (int x = 0; x < Side; x++)
            {
                // Distance to the nearest line, on either side: 47 in a cell of 48 is 1 away from
                // the next.
                float dx = MathF.Min(x % cell, cell - x % cell), dy = MathF.Min(y % cell, cell - y % cell);
                // Soft falloff: 1 on the line, 0.61 at two pixels, 0.14 at four. The larger value
                // is taken, not the sum, so crossings are no darker than lines.
                float line = MathF.Max(MathF.Exp(-dx * dx / 8), MathF.Exp(-dy * dy / 8));
                light[y * Side + x] = 0.018f * large.At(x, y) + 0.012f * larger.At(x, y) - 0.05f * line;
            }
        }

        return light;
    }

    /// <summary>Value noise from -1 to 1, smooth between the points of a lattice that wraps around.</summary>
    private sealed class Noise(int across, int down, int seed)
    {
        private readonly float[] _values = Values(across * down, seed);

        public float At(float x, float y)
        {
            float u = Wrap(x / Side) * across, v = Wrap(y / Side) * down;
            int i = (int)u, j = (int)v;
            float s = Smooth(u - i), t = Smooth(v - j);
            // The remainder ties the last lattice point to the first, which makes the noise
            // seamless. It also covers a Wrap that rounds up to exactly 1 for a tiny negative
            // input.
            float Of(int a, int b) => _values[b % down * across + a % across];
            float top = Of(i, j) + (Of(i + 1, j) - Of(i, j)) * s, bottom = Of(i, j + 1) + (Of(i + 1, j + 1) - Of(i, j + 1)) * s;
            return top + (bottom - top) * t;
        }

        private static float Wrap(float t) => t - MathF.Floor(t);

        /// <summary>
        /// Flat at 0 and 1, so no crease shows at the lattice points; 0.25 becomes 0.156.
        /// </summary>
        private static float Smooth(float t) => t * t * (3 - 2 * t);

        private static float[] Values(int count, int seed)
        {
            // A fixed seed gives the same grain at every run.
            var random = new QuietPieces.Game.Puzzle.CutRandom(seed);
            return [.. Enumerable.Range(0, count).Select(_ => random.Next(20001) / 10000f - 1)];
        }
    }
}
