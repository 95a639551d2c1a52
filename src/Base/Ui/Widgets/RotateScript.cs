namespace QuietPieces.Base.Ui;

/// <summary>Turns a picture for as long as it is there.</summary>
public sealed class RotateScript : Component
{
    private const float DegreesPerSecond = 100;
    [Setting] public Image? rotateImg;
    [Setting] public float rotateTimes = 1;

    /// <summary>-1 is clockwise.</summary>
    [Setting] public int rotateDirection = -1;

    protected override void OnFrame()
    {
        if (rotateImg != null) rotateImg.Transform.LocalRotation += Clock.Delta * rotateDirection * DegreesPerSecond * rotateTimes;
    }
}
