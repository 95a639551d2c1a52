namespace QuietPieces.Base.Ui;

public enum ButtonArrangement
{
    Vertical,

    /// <summary>Two in a row.</summary>
    Horizontal,
}

public enum ImagePaddingType
{
    Top0,
    Top120,
    Top80,
}

/// <summary>The picture at the top, and the room around everything that comes with it.</summary>
public sealed class ImageMeta
{
    public ImageMeta(string path, ImagePaddingType type = ImagePaddingType.Top120, Vector2 size = default)
    {
        Sprite = StaticResourceLoader.Load<Sprite>(path);
        Size = size.LengthSquared() < 1e-10f ? Sprite?.Rect.Size ?? default : size;
        Padding = type switch
        {
            ImagePaddingType.Top0 => new Edges(0, 48, 0, 0),
            ImagePaddingType.Top80 => new Edges(0, 0, 0, 80),
            _ => new Edges(64, 48, 64, 120),
        };
    }

    public Sprite? Sprite { get; }

    public Vector2 Size { get; }

    public Edges Padding { get; }
}

public sealed record TextMeta(string Text, Color TextColor = default, float Font = 48);

/// <summary>What a click beside the dialog does. Without an alpha of its own it is as dim as behind every pop-up.</summary>
public sealed record BackgroundMeta(float? Alpha = null, bool RaycastTarget = true, Action? OnClick = null);

/// <summary>Adjusts a dialog that stands already.</summary>
public class StandardAlertLayout
{
    protected StandardAlert? Alert { get; private set; }

    public virtual void OnCreate(StandardAlert alert) => Alert = alert;

    /// <summary>Once, when the sizes are known.</summary>
    public virtual void Layout(RectTransform alert, RectTransform imageToText, RectTransform titleToContent, RectTransform textToButton) { }

    public virtual void OnWillDisappear() { }

    public virtual void OnFinished() { }
}
