using SkiaSharp;

namespace QuietPieces.Desktop;

/// <summary>Cuts what has to be painted into low bands for many painters. Parts may overlap, but two painters that met on a pixel would both add their shadows to it.</summary>
internal sealed class Bands(int painters)
{
    private const int Lowest = 12;
    private const int Highest = 48;
    private readonly List<SKRectI> _parts = [];
    private readonly List<SKRectI> _all = [];

    /// <summary>What was added, without its overlaps.</summary>
    public IReadOnlyList<SKRectI> Parts => _parts;

    public int Count => _all.Count;

    public SKRectI this[int band] => _all[band];

    public void Clear()
    {
        _parts.Clear();
        _all.Clear();
    }

    public void Add(SKRectI part)
    {
        if (part.Width <= 0 || part.Height <= 0) return;
        foreach (var other in _parts)
        {
            if (!part.IntersectsWith(other)) continue;
            var both = SKRectI.Intersect(part, other);
            Add(part with { Bottom = both.Top });
            Add(part with { Top = both.Bottom });
            Add(new SKRectI(part.Left, both.Top, both.Left, both.Bottom));
            Add(new SKRectI(both.Right, both.Top, part.Right, both.Bottom));
            return;
        }

        _parts.Add(part);
        int height = Math.Clamp((part.Height + painters - 1) / painters, Lowest, Highest);
        for (int top = part.Top; top < part.Bottom; top += height) _all.Add(part with { Top = top, Bottom = Math.Min(part.Bottom, top + height) });
    }
}
