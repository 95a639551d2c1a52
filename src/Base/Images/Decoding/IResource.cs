namespace QuietPieces.Base.Images;

/// <summary>What was decoded, for the page that plays it.</summary>
public interface IResource
{
    object? GetResource();

    /// <summary>There is something.</summary>
    bool Ready();

    void Release();
}
