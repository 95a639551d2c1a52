namespace QuietPieces.Engine;

/// <summary>What drawing and touching ask of an object, found when its components come and go.</summary>
internal struct Parts
{
    public Graphic? Graphic;
    public Canvas? Canvas;
    public CanvasGroup? Group;
    public RectMask? Mask;
    public Particles? Particles;
    public SoftShadow? Shadow;
    public LayoutGroup? Layout;
    public LayoutElement? Element;
    public FitToContent? Fit;
    public int MeshEffects;

    /// <summary>The order of drawing and touching knows this object.</summary>
    public readonly bool CanBeSeen => (Graphic ?? Canvas ?? Group ?? Mask ?? (Component?)Particles) is not null;

    public void Take(Component component, SceneObject owner)
    {
        switch (component)
        {
            case Graphic graphic:
                if (Graphic is { IsDestroyed: false }) throw new InvalidOperationException($"{owner.Path} has two graphics: {Graphic.GetType().Name} and {graphic.GetType().Name}");
                Graphic = graphic;
                break;
            case Canvas canvas:
                Canvas = canvas;
                break;
            case CanvasGroup group:
                Group = group;
                break;
            case RectMask mask:
                Mask = mask;
                break;
            case Particles particles:
                Particles = particles;
                break;
            case SoftShadow shadow:
                Shadow = shadow;
                break;
            case LayoutGroup layout:
                Layout = layout;
                break;
            case LayoutElement element:
                Element = element;
                break;
            case FitToContent fit:
                Fit = fit;
                break;
            case MeshEffect:
                MeshEffects++;
                break;
        }
    }

    public void Drop(Component component)
    {
        if (ReferenceEquals(component, Graphic)) Graphic = null;
        if (ReferenceEquals(component, Canvas)) Canvas = null;
        if (ReferenceEquals(component, Group)) Group = null;
        if (ReferenceEquals(component, Mask)) Mask = null;
        if (ReferenceEquals(component, Particles)) Particles = null;
        if (ReferenceEquals(component, Shadow)) Shadow = null;
        if (ReferenceEquals(component, Layout)) Layout = null;
        if (ReferenceEquals(component, Element)) Element = null;
        if (ReferenceEquals(component, Fit)) Fit = null;
        if (component is MeshEffect) MeshEffects--;
    }
}
