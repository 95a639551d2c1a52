using QuietPieces.Desktop;
using SkiaSharp;

namespace QuietPieces.Window.Tests;

public class PaintersTests
{
    /// <summary>A cross, two that share a corner, one within another: what two threads painted at once would come out too dark.</summary>
    [Fact]
    public void NoPixelIsPaintedTwiceHoweverPartsOverlap()
    {
        SKRectI[] parts = [new(0, 40, 100, 60), new(40, 0, 60, 100), new(50, 50, 90, 95), new(45, 45, 55, 55), new(0, 0, 100, 10)];
        var painters = new Painters();
        var bands = new Bands(painters.Count);
        foreach (var part in parts) bands.Add(part);
        int[] times = new int[100 * 100];
        painters.Paint(bands.Count, (_, band) =>
        {
            var place = bands[band];
            for (int y = place.Top; y < place.Bottom; y++)
            {
                for (int x = place.Left; x < place.Right; x++) Interlocked.Increment(ref times[y * 100 + x]);
            }
        });
        painters.Dispose();
        for (int i = 0; i < times.Length; i++) Assert.Equal(parts.Any(part => part.Contains(i % 100, i / 100)) ? 1 : 0, times[i]);
    }

    [Fact]
    public void APartThatFailsLeavesTheOthersAndTheGame()
    {
        using var painters = new Painters();
        for (int drawing = 0; drawing < 50; drawing++)
        {
            int painted = 0;
            painters.Paint(20, (_, part) =>
            {
                if (part % 5 == 0) throw new InvalidOperationException("This one can't be painted");
                Interlocked.Increment(ref painted);
            });
            Assert.Equal(16, painted);
        }
    }
}
