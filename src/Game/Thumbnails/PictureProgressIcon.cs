using System.Globalization;

namespace QuietPieces.Game.Thumbnails;

/// <summary>How far a picture has come.</summary>
public sealed class PictureProgressIcon : Component
{
    public const float SingleDigitOffsetX = 29;
    public const float TensDigitOffsetX = 22;
    private const float Gap = 12, LeastRoom = 240, Speed = 14;
    [Setting] public SceneObject newProgress = null!;
    [Setting] public Image? newProgressBg0, newProgressBg1;
    [Setting] public Label newText = null!;
    [Setting] public RectTransform? bar;
    private float _aside;

    static PictureProgressIcon() => Statics.OnReset(Above.Clear);

    /// <summary>What a page lets float over the left of its pictures. The number and its bar begin beside it.</summary>
    public static List<RectTransform> Above { get; } = [];

    public void SetProgressEnable(bool enable)
    {
        Owner.Active = enable;
        if (!enable) return;
        newProgress.Active = true;
        if (newProgressBg0 is not null) newProgressBg0.Enabled = JigsawRepository.UnfinishedPicType == 0;
        if (newProgressBg1 is not null) newProgressBg1.Enabled = JigsawRepository.UnfinishedPicType == 1;
    }

    public void UpdateProgress(int percent)
    {
        newText.Text = percent.ToString(CultureInfo.InvariantCulture) + "<size=26>%</size>";
        newText.Transform.SetAnchoredPositionX(_aside + (percent < 10 ? SingleDigitOffsetX : TensDigitOffsetX));
        if (bar is not null) bar.AnchorMax = new(Math.Clamp(percent, 3, 100) / 100f, 1);
    }

    protected override void OnFrame()
    {
        float aside = FindAside();
        if (aside == _aside) return;
        float next = aside + (_aside - aside) * MathF.Exp(-Speed * Clock.Delta);
        if (MathF.Abs(next - aside) < 1) next = aside;
        newText.Transform.AnchoredPosition += new Vector2(next - _aside, 0);
        if (bar?.Owner.Parent is { } track) track.Transform.OffsetMin += new Vector2(next - _aside, 0);
        _aside = next;
    }

    private float FindAside()
    {
        var line = newText.Transform;
        foreach (var other in Above)
        {
            if (!other.Owner.ActiveInScene) continue;
            // In the picture's own units, from its lower left corner.
            var toHere = other.LocalToWorld * Transform.WorldToLocal;
            var low = Vector2.Transform(other.Rect.Min, toHere) - Transform.Rect.Min;
            var high = Vector2.Transform(other.Rect.Max, toHere) - Transform.Rect.Min;
            float aside = MathF.Round(high.X + Gap - TensDigitOffsetX);
            bool covers = low.Y < line.AnchoredPosition.Y + line.Rect.Height + Gap && high.Y > line.AnchoredPosition.Y - Gap;
            if (covers && aside > 0 && aside < Transform.Rect.Width - LeastRoom) return aside;
        }

        return 0;
    }
}
