namespace QuietPieces.Base.Ui;

/// <summary>As wide as a list of pictures with its margins, in every window.</summary>
public sealed class PageWide : Component
{
    protected override void OnEnable()
    {
        Columns.Changed += Fit;
        Fit();
    }

    protected override void OnDisable() => Columns.Changed -= Fit;

    private void Fit()
    {
        var r = Transform;
        float across = (r.AnchorMax.X - r.AnchorMin.X) * (Owner.Parent?.Transform.Rect.Width ?? Screen.Width);
        if (r.SizeDelta.X != Columns.PageWidth - across) r.SetSizeDeltaX(Columns.PageWidth - across);
    }
}
