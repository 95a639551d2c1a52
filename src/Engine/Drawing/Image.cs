using SkiaSharp;

namespace QuietPieces.Engine;

public enum ImageKind
{
    Simple,
    Sliced,
    Tiled,
    Filled,
}

public enum FillKind
{
    Horizontal,
    Vertical,
    Round,
}

/// <summary>A sprite, or a filled rectangle without one.</summary>
public class Image : Graphic
{
    [Setting] private Sprite? _sprite;
    [Setting] private Sprite? _overrideSprite;
    [Setting] private ImageKind _kind;
    [Setting] private FillKind _fill;
    [Setting] private float _fillAmount = 1;
    [Setting] private float _radius;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (Change(ref _sprite, value) && Owner is { } owner) LayoutPass.ContentChanged(owner);
        }
    }

    /// <summary>Shown instead of the sprite while it is set.</summary>
    public Sprite? OverrideSprite
    {
        get => _overrideSprite;
        set
        {
            if (Change(ref _overrideSprite, value) && Owner is { } owner) LayoutPass.ContentChanged(owner);
        }
    }

    public ImageKind Kind
    {
        get => _kind;
        set => Change(ref _kind, value);
    }

    public FillKind Fill
    {
        get => _fill;
        set => Change(ref _fill, value);
    }

    public float FillAmount
    {
        get => _fillAmount;
        set => Change(ref _fillAmount, Math.Clamp(value, 0, 1));
    }

    public float Radius
    {
        get => _radius;
        set => Change(ref _radius, value);
    }

    internal Sprite? Shown => _overrideSprite != null && _overrideSprite.Texture != null ? _overrideSprite : _sprite != null && _sprite.Texture != null ? _sprite : null;

    /// <summary>Nothing shows through it, but for its round corners.</summary>
    internal bool IsOpaque => Paints && _kind != ImageKind.Filled && (Shown is not { } sprite || sprite.Texture.IsOpaque);

    internal override Texture? MeshTexture => Shown?.Texture;

    internal override bool CanPaint => true;

    /// <summary>As large as its picture.</summary>
    public void SetNativeSize()
    {
        if (Shown is not { } sprite) return;
        Transform.AnchorMax = Transform.AnchorMin;
        Transform.SizeDelta = sprite.Rect.Size;
    }

    internal override bool ShowsNothing => (_sprite is not null || _overrideSprite is not null) && Shown is null;

    protected override void BuildMesh(MeshBuilder m) => ImageMesh.Build(m, this, Shown);

    internal override void Paint(in PaintCall call) => ImagePainter.Paint(this, Shown, call);

    private bool Change<T>(ref T field, T value)
    {
        if (!Visible.Set(this, ref field, value)) return false;
        MarkDirty();
        return true;
    }
}

/// <summary>A texture, or a part of it.</summary>
public class RawImage : Graphic
{
    [Setting] private Texture? _texture;
    [Setting] private Rect _uv = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => _texture;
        set
        {
            if (Visible.Set(this, ref _texture, value)) MarkDirty();
        }
    }

    /// <summary>The part that shows, as fractions from the lower left corner.</summary>
    public Rect Uv
    {
        get => _uv;
        set
        {
            if (Visible.Set(this, ref _uv, value)) MarkDirty();
        }
    }

    internal override Texture? MeshTexture => _texture != null ? _texture : null;

    internal override bool CanPaint => true;

    internal override bool ShowsNothing => _texture is not null && _texture == null;

    protected override void BuildMesh(MeshBuilder m) => m.Quad(Transform.Rect, Color, _uv);

    internal override void Paint(in PaintCall call)
    {
        var place = Place.Begin(call, Transform.Rect);
        if (MeshTexture is { } texture) Brush.Picture(call.Canvas, texture, _uv, place.Rect, Color, call.Alpha);
        else call.Canvas.DrawRect(place.Rect, Brush.Fill(Color, call.Alpha));
        place.End(call);
    }
}

/// <summary>A rectangle to paint in: straight in canvas units, or in its own turned space.</summary>
internal readonly struct Place
{
    public SKRect Rect { get; private init; }

    private bool Turned { get; init; }

    public static Place Begin(in PaintCall call, Rect own)
    {
        if (call.Upright) return new Place { Rect = Space.ToSkia(Space.Box(own, call.Matrix)) };
        call.Canvas.Save();
        call.Canvas.Concat(Space.Upright(call.Matrix));
        return new Place { Rect = new SKRect(own.X, -own.Top, own.Right, -own.Y), Turned = true };
    }

    public void End(in PaintCall call)
    {
        if (Turned) call.Canvas.Restore();
    }
}
