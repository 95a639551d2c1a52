using SkiaSharp;

namespace QuietPieces.Desktop;

/// <summary>Where a window's picture is drawn before it shows.</summary>
internal abstract class WindowSurface : IDisposable
{
    /// <summary>In pixels. The part is what has to be drawn anew; it becomes null where the rest isn't there any more. The answer is null while there is nothing to draw on.</summary>
    public abstract SKCanvas? Begin(int width, int height, ref SKRectI? part);

    /// <summary>What was drawn since the last beginning, which was that of a whole picture.</summary>
    public abstract void Read(SKBitmap into);

    public abstract void Show();

    /// <summary>Frees what the last second's drawing had no use for. At rest there is time for all of it.</summary>
    public virtual void Tidy(bool atRest) { }

    public abstract void Dispose();
}
