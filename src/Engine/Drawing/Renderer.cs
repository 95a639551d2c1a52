using SkiaSharp;

namespace QuietPieces.Engine;

/// <summary>Draws the scene: scaled and centred in a window of any size. Neighbours that share everything become one mesh.</summary>
internal static class Renderer
{
    private const int Unknown = int.MinValue;

    /// <summary>Canvas units. A small window has few pixels for them.</summary>
    private const float SmoothEdge = 4;
    private static readonly MeshBuilder Batch = new();
    private static readonly SKPaint Fade = new();
    private static readonly Stack<(int Base, int Mask, bool Open)> Pictures = [];
    private static readonly List<int> Chain = [];
    private static readonly HashSet<int> Strange = [];
    private static readonly List<Rect> Areas = [];
    private static readonly List<SKRectI> Parts = [];

    private static SKCanvas _canvas = null!;
    private static Rect _window;
    private static Rect _seen;
    private static Material? _material;
    private static Texture? _texture;
    private static float _alpha;
    private static int _base;
    private static int _mask;
    private static bool _open;

    static Renderer() => Statics.OnReset(Strange.Clear);

    /// <summary>The graphics card, while a window uses one.</summary>
    public static GRContext? Card { get; set; }

    /// <summary>A window is drawn without a card.</summary>
    public static bool InMemory { get; set; }

    /// <summary>How pictures hold their colours that are to be drawn: in memory, those of the window's own order take a fifth of the time.</summary>
    public static SKColorType Kind => InMemory ? SKImageInfo.PlatformColorType : SKColorType.Rgba8888;

    /// <summary>Calls to Skia that draw, in the last drawing.</summary>
    public static int Calls { get; private set; }

    /// <summary>Something waits for its turn: another drawing is wanted.</summary>
    public static void AskAgain() => _askAgain = true;

    private static bool _askAgain;

    /// <summary>
    /// What of a window differs from the last drawing, in its pixels: null for all of it, and of no size for nothing. The next question compares with now.
    /// Only a few parts of that box may differ; a drawing of the box draws just those.
    /// </summary>
    public static SKRectI? Changed(int width, int height)
    {
        Parts.Clear();
        if (!Damage.Find(DrawOrder.OfScene, Areas)) return null;
        var (scale, left, top) = Screen.Fit(width, height);
        var whole = SKRectI.Empty;
        long size = 0;
        foreach (var area in Areas)
        {
            var part = new SKRectI(
                Math.Max(0, (int)MathF.Floor(area.X * scale + left)), Math.Max(0, (int)MathF.Floor(area.Y * scale + top)),
                Math.Min(width, (int)MathF.Ceiling(area.Right * scale + left)), Math.Min(height, (int)MathF.Ceiling(area.Top * scale + top)));
            if (part.Width <= 0 || part.Height <= 0) continue;
            Parts.Add(part);
            whole = whole.IsEmpty ? part : SKRectI.Union(whole, part);
            size += (long)part.Width * part.Height;
        }

        // A card has to copy the rest. In memory it is still there.
        return size > (long)width * height * (InMemory ? 9 : 5) / 10 ? null : whole;
    }

    /// <summary>Of the box that was found last, what really differs.</summary>
    public static IReadOnlyList<SKRectI> ChangedParts => Parts;

    /// <summary>The whole scene, or what was found to differ in a part of the window. What lies beside the canvas belongs to images and canvases that bleed.</summary>
    public static void Draw(SKCanvas canvas, int width, int height, SKRectI? part = null)
    {
        ShadowPictures.BeginDrawing();
        Screen.Drawings++;
        if (part is null)
        {
            DrawWindow(canvas, width, height, null);
            return;
        }

        int calls = 0;
        foreach (var one in Parts)
        {
            DrawWindow(canvas, width, height, one);
            calls += Calls;
        }

        Calls = calls;
    }

    private static void DrawWindow(SKCanvas canvas, int width, int height, SKRectI? part)
    {
        var (scale, left, top) = Screen.Fit(width, height);
        var window = new Rect(-left / scale, -top / scale, width / scale, height / scale);
        var bar = Screen.BarColor;
        int saved = canvas.Save();
        Rect? only = null;
        if (part is { } box)
        {
            canvas.ClipRect(box, SKClipOperation.Intersect, antialias: false);
            only = new Rect((box.Left - left) / scale, (box.Top - top) / scale, box.Width / scale, box.Height / scale);
        }

        canvas.Clear(new SKColorF(bar.R, bar.G, bar.B, 1));
        canvas.Translate(left, top);
        canvas.Scale(scale);
        Draw(canvas, DrawOrder.OfScene, new Rect(0, 0, Screen.Width, Screen.Height), window, only);
        canvas.RestoreToCount(saved);
    }

    /// <summary>In the canvas's present space. Nothing but what bleeds reaches out of the seen part, and that as far as the window.</summary>
    public static void Draw(SKCanvas canvas, DrawOrder order, Rect seen, Rect window, Rect? only = null)
    {
        order.Refresh();
        var items = order.Items;
        Texture.FreeForgotten();
        (_seen, _window) = (seen, window);
        Calls = 0;
        _askAgain = false;
        (_canvas, _base, _mask, _open) = (canvas, canvas.Save(), Unknown, false);
        var toCanvas = Space.WorldToCanvas;
        for (int i = 0; i < items.Count; i++)
        {
            var item = items[i];
            if (only is { } part && !Damage.Reaches(i, part)) continue;
            if (item.Kind == DrawKind.BeginPicture && order.AlphaOf(item.Group) <= 0)
            {
                i = EndOfPicture(items, i);
                continue;
            }

            try
            {
                DrawOne(item, order, toCanvas);
            }
            catch (Exception e)
            {
                Log.Exception(e);
                // It may have left the canvas moved or cut: the next one begins from the group's own state.
                _mask = Unknown;
            }
        }

        Flush();
        while (Pictures.Count > 0) EndPicture();
        canvas.RestoreToCount(_base);
        if (_askAgain) MainThread.Post(static () => Changes.Pending = true);
    }

    /// <summary>All that a graphic may draw on, in canvas units from the top left.</summary>
    public static Rect BoxOf(Graphic graphic, in Matrix3x2 toCanvas)
    {
        if (graphic.ShowsNothing || !Space.IsFinite(toCanvas)) return default;
        Rect bounds;
        float reach = SmoothEdge;
        if (graphic.Paints)
        {
            if (graphic.Color.A <= 0) return default;
            bounds = graphic.PaintBounds;
        }
        else
        {
            graphic.Mesh(out bounds);
            if (graphic.Material is { } material) reach += material.Drawing.Reach * MathF.Max(bounds.Width, bounds.Height) * Space.Scale(toCanvas);
        }

        if (graphic.Owner.Parts.Shadow is { Enabled: true } shadow)
        {
            // It falls from the rectangle, and words may fill only a part of that.
            bounds = bounds.Union(graphic.Transform.Rect);
            reach += shadow.Reach * Space.Scale(toCanvas);
        }

        return Space.Box(bounds, toCanvas).Grow(reach);
    }

    /// <summary>What is faded out as a whole can still be touched, but needn't be drawn.</summary>
    private static int EndOfPicture(List<DrawItem> items, int at)
    {
        for (int open = 1; open > 0;)
        {
            var kind = items[++at].Kind;
            if (kind == DrawKind.BeginPicture) open++;
            else if (kind == DrawKind.EndPicture) open--;
        }

        return at;
    }

    private static void DrawOne(in DrawItem item, DrawOrder order, in Matrix3x2 toCanvas)
    {
        float alpha = order.AlphaOf(item.Group);
        switch (item.Kind)
        {
            case DrawKind.BeginPicture:
                BeginPicture(item, order);
                return;
            case DrawKind.EndPicture:
                EndPicture();
                return;
            case DrawKind.Particles:
                if (alpha <= 0) return;
                Cut(item.Mask, order, item.Bleeds);
                Flush();
                ((Particles)item.What!).Paint(_canvas, alpha);
                Calls++;
                return;
        }

        var graphic = (Graphic)item.What!;
        if (alpha <= 0 || graphic.ShowsNothing) return;
        bool paints = graphic.Paints;
        var shadow = graphic.Owner.Parts.Shadow is { Enabled: true } found ? found : null;
        // What draws nothing, such as a touch area, doesn't part its neighbours.
        if (paints && graphic.Color.A <= 0) return;
        var matrix = graphic.Transform.LocalToWorld * toCanvas;
        if (!Space.IsFinite(matrix))
        {
            if (Strange.Add(graphic.Id)) Log.Error($"{graphic.Owner.Path} isn't drawn: its place or size is no number");
            return;
        }

        bool reaches = graphic is Image { Bleeds: true } && item.Mask < 0;
        bool open = reaches || item.Bleeds;
        if (!reaches && !BoxOf(graphic, matrix).Overlaps(item.Mask >= 0 ? order.BoundsOf(item.Mask) : open ? _window : _seen)) return;

        Cut(item.Mask, order, open);
        var call = new PaintCall { Canvas = _canvas, Matrix = matrix, Alpha = alpha, Window = _window };
        if (shadow is not null)
        {
            Flush();
            shadow.Paint(call);
            Calls++;
        }

        if (paints)
        {
            Flush();
            graphic.Paint(call);
            Calls++;
            return;
        }

        var mesh = graphic.Mesh(out _);
        if (mesh.Count == 0) return;
        var texture = graphic.MeshTexture;
        if (!ReferenceEquals(_material, graphic.Material) || !ReferenceEquals(_texture, texture) || _alpha != alpha || Batch.Count + mesh.Count > MeshBuilder.MostVertices)
        {
            Flush();
            (_material, _texture, _alpha) = (graphic.Material, texture, alpha);
        }

        Batch.Append(mesh, matrix);
    }

    private static void Flush()
    {
        if (Batch.Count == 0) return;
        int saved = _canvas.SaveCount;
        try
        {
            (_material?.Drawing ?? Effects.Find("Default")).Draw(new DrawCall { Canvas = _canvas, Mesh = Batch, Texture = _texture, Material = _material, Alpha = _alpha });
            Calls++;
        }
        catch (Exception e)
        {
            Log.Exception(e);
            _canvas.RestoreToCount(saved);
        }

        Batch.Clear();
    }

    /// <summary>Brings the clip to this mask and all around it. Open: not to the canvas, for what reaches beside it.</summary>
    private static void Cut(int mask, DrawOrder order, bool open)
    {
        if (_mask == mask && _open == open) return;
        Flush();
        _canvas.RestoreToCount(_base);
        _canvas.Save();
        (_mask, _open) = (mask, open);
        if (!open) _canvas.ClipRect(Space.ToSkia(_seen), SKClipOperation.Intersect, antialias: false);
        if (mask < 0) return;
        Chain.Clear();
        for (int at = mask; at >= 0; at = order.OuterMask(at)) Chain.Add(at);
        for (int i = Chain.Count - 1; i >= 0; i--) Cut(order.MaskOf(Chain[i]));
    }

    private static void Cut(RectMask mask)
    {
        var matrix = Space.ToCanvas(mask.Transform.LocalToWorld);
        var rect = mask.Area;
        if (matrix.M12 == 0 && matrix.M21 == 0)
        {
            var box = Space.ToSkia(Space.Box(rect, matrix));
            if (mask.Radius > 0) _canvas.ClipRoundRect(Brush.RoundRect(box, mask.Radius * MathF.Abs(matrix.M11)), SKClipOperation.Intersect, antialias: true);
            else _canvas.ClipRect(box, SKClipOperation.Intersect, antialias: true);
            return;
        }

        // A turned mask cuts along its own sides.
        using var shape = new SKPathBuilder();
        shape.AddRoundRect(Brush.RoundRect(new SKRect(rect.X, -rect.Top, rect.Right, -rect.Y), mask.Radius), SKPathDirection.Clockwise);
        using var path = shape.Detach();
        path.Transform(Space.Upright(matrix));
        _canvas.ClipPath(path, SKClipOperation.Intersect, antialias: true);
    }

    private static void BeginPicture(in DrawItem item, DrawOrder order)
    {
        Cut(item.Mask, order, open: item.Mask < 0 || item.Bleeds);
        Flush();
        Pictures.Push((_base, _mask, _open));
        Fade.ColorF = new SKColorF(1, 1, 1, order.AlphaOf(item.Group));
        _canvas.SaveLayer(Fade);
        (_base, _mask) = (_canvas.SaveCount, Unknown);
        _canvas.Save();
    }

    private static void EndPicture()
    {
        Flush();
        _canvas.RestoreToCount(_base);
        _canvas.Restore();
        (_base, _mask, _open) = Pictures.Pop();
    }
}
