namespace QuietPieces.Engine;

public enum CameraState
{
    /// <summary>The system asks the player, or the camera wakes up.</summary>
    Waiting,
    Ready,

    /// <summary>The player or the system said no.</summary>
    Refused,
}

/// <summary>An open camera; its light is on. The page that opened it closes it as soon as it isn't looked at.</summary>
public interface ICamera : IDisposable
{
    CameraState State { get; }

    /// <summary>What it saw last, not mirrored; null where nothing has come since the last call. The caller owns the picture.</summary>
    Texture? TakePicture();
}
