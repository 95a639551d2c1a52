namespace QuietPieces.Engine;

/// <summary>For tests: shows the same picture for as long as it is open.</summary>
public sealed class FakeCamera(Func<Texture> picture) : ICamera
{
    public CameraState State { get; set; } = CameraState.Ready;

    public bool IsOpen { get; set; }

    public Texture? TakePicture() => State == CameraState.Ready && IsOpen ? picture() : null;

    public void Dispose() => IsOpen = false;
}
