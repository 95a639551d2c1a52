namespace QuietPieces.Base.Ui;

/// <summary>An image of what the window showed when it was taken, exactly where it was, also beside the canvas.</summary>
public sealed class WindowPicture : Component
{
    public void Take()
    {
        var window = Offscreen.Window();
        Drop();
        (this.Part<Image>().Sprite, this.Part<Image>().Bleeds) = (new Sprite(window), true);
        Transform.SizeDelta = new Vector2(window.Width, window.Height) / MathF.Min(window.Width / _Global.CanvasWidth, window.Height / _Global.CanvasHeight);
    }

    /// <summary>For a page that is about to cover it. Where it has just come back, it may still be a little pale.</summary>
    public void TakePageInFront()
    {
        if (MgrUI.instance.CurTopSlide is { } front) MgrUITween.Rest(front.GetPanel());
        Take();
    }

    protected override void OnEnable() => Screen.WindowChanged += LeaveEdges;

    protected override void OnDisable() => Screen.WindowChanged -= LeaveEdges;

    protected override void OnDestroy() => Drop();

    private void Drop()
    {
        var image = this.Part<Image>();
        var texture = image.Sprite?.Texture;
        image.Sprite = null;
        texture?.Dispose();
    }

    /// <summary>In a window of another shape it would be stretched to them.</summary>
    private void LeaveEdges() => this.Part<Image>().Bleeds = false;
}
