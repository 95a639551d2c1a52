using System.Collections.Concurrent;
using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>
/// A texture that was never disposed of is found by the collector, on a thread of its own. What lies on the graphics card
/// may only be freed by the thread that draws; anything else ends in a crash sooner or later.
/// </summary>
public sealed partial class Texture
{
    private const int LargePixels = 1024 * 1024;

    /// <summary>Holds what was handed over, so that the collector can't free it.</summary>
    private static readonly HashSet<Drawable> OnCard = [];
    private static readonly ConcurrentQueue<Drawable> Forgotten = [];

    /// <summary>Pixels of all textures that were handed over.</summary>
    internal static long PixelsReady
    {
        get
        {
            long pixels = 0;
            foreach (var drawable in OnCard) pixels += drawable.Image is { } image ? (long)image.Width * image.Height : 0;
            return pixels;
        }
    }

    ~Texture()
    {
        if (_drawable is { IsKept: true }) Forgotten.Enqueue(_drawable);
    }

    internal static void FreeForgotten()
    {
        while (Forgotten.TryDequeue(out var drawable)) drawable.Dispose();
    }

    /// <summary>What Skia draws with. The image is in memory or on the card, and null while only pixels are there.</summary>
    private sealed class Drawable
    {
        public SKImage? Image;
        public SKShader? Tiles;
        public SKShader? Plain;

        public bool IsKept { get; private set; }

        public void Keep()
        {
            IsKept = true;
            OnCard.Add(this);
        }

        /// <summary>It can be filled anew.</summary>
        public void Dispose()
        {
            bool isLarge = IsKept && Image is { } image && image.Width * image.Height > LargePixels;
            Tiles?.Dispose();
            Plain?.Dispose();
            Image?.Dispose();
            // Skia would keep its place for the next one of this size.
            if (isLarge) Renderer.Card?.PurgeUnlockedResources(scratchResourcesOnly: true);

            (Image, Tiles, Plain) = (null, null, null);
            if (IsKept) OnCard.Remove(this);
            IsKept = false;
        }
    }
}
