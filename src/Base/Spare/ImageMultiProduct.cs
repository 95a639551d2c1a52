namespace QuietPieces.Base.Spare;

/// <summary>Shows a picture by its path, so that one template serves editions with different pictures.</summary>
public sealed class ImageMultiProduct : Component
{
    [Setting] public string m_ImagePath = "";

    public void UpdateImage()
    {
        if (m_ImagePath.Length == 0) throw new InvalidOperationException("ImageMultiProduct need image path!");
        Owner.Get<Image>()!.Sprite = StaticResourceLoader.Load<Sprite>(m_ImagePath);
    }

    protected override void OnFirstFrame() => UpdateImage();
}
