namespace QuietPieces.Base.Core;

/// <summary>Every page has a band of a hundred orders of its own. What joins a page later moves into its band.</summary>
public static class CanvasController
{
    private const int Band = 100;
    private const int Domain = 2301;
    private static string _pageSortingLayerName = "Default";
    private static int _pageSortingOrder;
    private static bool _isRefreshCompleted = true;

    static CanvasController() => Statics.OnReset(() => (_pageSortingLayerName, _pageSortingOrder, _isRefreshCompleted) = ("Default", 0, true));

    /// <summary>A page gets the next band above all open ones. Null, and a report, without a template.</summary>
    public static SceneObject? InstantiatePage(SceneObject? original, SceneObject panel, string pageSortingLayer, out int order)
    {
        order = MgrUI.instance.CurTopOrder() + Band;
        if (original == null)
        {
            QelLog.LogFatal(Domain, "GameObject is empty", FatalLevel.Normal);
            return null;
        }

        _isRefreshCompleted = false;
        (_pageSortingOrder, _pageSortingLayerName) = (order, pageSortingLayer);
        try
        {
            var page = original.Clone(panel);
            SetPageCanvas(page);
            UpdatePageCanvasAndSubCanvas(page, pageSortingLayer, order);
            return page;
        }
        finally
        {
            _isRefreshCompleted = true;
        }
    }

    /// <summary>A copy of a template. Below a page it joins the page's band.</summary>
    public static SceneObject? InstantiateGameObject(SceneObject? original, SceneObject? panel)
    {
        if (original == null) return null;
        var copy = original.Clone(panel);
        if (panel != null) UpdateCanvasWhenReplacingParent(copy, panel);
        return copy;
    }

    public static void UpdateCanvasWhenReplacingParent(SceneObject cur, SceneObject parent)
    {
        // While a page is being built, its own update comes last and covers everything.
        if (!_isRefreshCompleted || !IsNeedUpdateSortingOrder(cur)) return;
        var (layer, order) = FindCanvasLayer(parent);
        if (order < 0) return;
        SetCurrentCanvas(cur, layer, order);
        UpdateSubCanvas(cur, layer, order);
    }

    /// <summary>Layer and order of the page around an object; ("Default", -1) outside of any.</summary>
    public static (string Layer, int Order) FindCanvasLayer(SceneObject panel)
    {
        for (var at = panel; at is not null; at = at.Parent)
        {
            if (at.Get<Canvas>() is { } canvas && canvas.Order % Band == 0) return (canvas.Layer, canvas.Order);
        }

        return ("Default", -1);
    }

    public static int GetTopSortingOrder(int offset) => _pageSortingOrder + offset;

    public static void UpdatePageCanvasAndSubCanvas(SceneObject page, string layer, int order)
    {
        UpdatePageCanvas(page.Get<Canvas>(), layer, order);
        UpdateSubCanvas(page, layer, order);
        _isRefreshCompleted = true;
    }

    public static void UpdatePageCanvas(Canvas? canvas, string layer, int order)
    {
        if (canvas is null) QelLog.LogFatal(Domain, "Canvas is empty", FatalLevel.Normal);
        else (canvas.OverrideSorting, canvas.Order, canvas.Layer) = (true, order, layer);
    }

    /// <summary>Everything below the object, but not the object itself.</summary>
    public static void UpdateSubCanvas(SceneObject? obj, string layer, int order)
    {
        if (obj == null)
        {
            QelLog.LogFatal(Domain, "GameObject is empty", FatalLevel.Normal);
            return;
        }

        foreach (var child in obj.Children)
        {
            SetCurrentCanvas(child, layer, order);
            UpdateSubCanvas(child, layer, order);
        }
    }

    /// <summary>Inside a page, orders count from the page's own.</summary>
    public static void SetCurrentCanvas(SceneObject obj, string layer, int order)
    {
        if (obj.Get<Canvas>() is { } canvas) (canvas.Order, canvas.Layer) = (order + canvas.Order, layer);
        else if (obj.Get<Particles>() is { } particles) (particles.Order, particles.Layer) = (order + particles.Order, layer);
    }

    public static void SetPageCanvas(SceneObject obj)
    {
        if (obj.Get<Canvas>() is null) obj.With<Canvas>().With<Raycaster>();
    }

    public static bool IsNeedUpdateSortingOrder(SceneObject obj) => (obj.Get<Canvas>()?.Order ?? obj.Get<Particles>()?.Order ?? 0) < Band;
}
