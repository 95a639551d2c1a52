using System.Globalization;
using System.Text;

namespace QuietPieces.Base.Ui;

/// <summary>Small operations on objects, colours, rectangles, dates and collections.</summary>
public static partial class ExtensionTool
{
    public static SceneObject Hide(this SceneObject obj)
    {
        obj.Active = false;
        return obj;
    }

    public static SceneObject Show(this SceneObject obj)
    {
        obj.Active = true;
        return obj;
    }

    public static bool SetActive(this Component? component, bool active)
    {
        if (component == null) return false;
        component.Owner.Active = active;
        return true;
    }

    /// <summary>Puts it into the middle of its new parent, unturned and unscaled, and into the band of its page.</summary>
    public static bool SetParent(SceneObject? obj, SceneObject? parent)
    {
        if (obj == null || parent == null) return false;
        obj.SetParent(parent);
        (obj.Transform.LocalPosition, obj.Transform.LocalRotation, obj.Transform.LocalScale) = (Vector2.Zero, 0, Vector2.One);
        CanvasController.UpdateCanvasWhenReplacingParent(obj, parent);
        return true;
    }

    /// <summary>Leaves scale and canvases as they are.</summary>
    public static bool SetParent(Component? component, SceneObject? parent)
    {
        if (component == null || parent == null) return false;
        component.Owner.SetParent(parent);
        (component.Transform.LocalPosition, component.Transform.LocalRotation) = (Vector2.Zero, 0);
        return true;
    }

    public static void SetClickAble(this Component component, bool clickAble) => component.Owner.SetClickAble(clickAble);

    public static void SetClickAble(this SceneObject obj, bool clickAble)
    {
        var casters = ListPool<Raycaster>.Get();
        obj.GetInChildren(casters);
        foreach (var caster in casters) caster.Enabled = clickAble;
        ListPool<Raycaster>.Release(casters);
    }

    /// <summary>"/UIRoot/CanvasSlide/Page/Button".</summary>
    public static string GetFullName(this SceneObject obj)
    {
        var name = new StringBuilder();
        for (var at = obj; at is not null; at = at.Parent) name.Insert(0, "/" + at.Name);
        return name.ToString();
    }

    public static T GetOrAddComponent<T>(this RectTransform transform) where T : Component, new() => transform.Owner.Get<T>() ?? transform.Owner.Add<T>();

    public static T SetLocalPositionY<T>(this T component, float y) where T : Component
    {
        component.Transform.LocalPosition = component.Transform.LocalPosition with { Y = y };
        return component;
    }

    public static RectTransform SetAnchoredPositionX(this RectTransform rt, float value)
    {
        rt.AnchoredPosition = rt.AnchoredPosition with { X = value };
        return rt;
    }

    public static RectTransform SetAnchoredPositionY(this RectTransform rt, float value)
    {
        rt.AnchoredPosition = rt.AnchoredPosition with { Y = value };
        return rt;
    }

    /// <summary>A click on its middle would reach it, or something in it.</summary>
    public static bool IsInFront(this RectTransform rt)
    {
        if (!rt.Owner.ActiveInScene || EventSystem.Current == null) return false;
        var hits = new List<Hit>();
        EventSystem.Current.RaycastAll(Screen.ToScreen(Vector2.Transform(rt.Rect.Center, rt.LocalToWorld)), hits);
        for (var at = hits.FirstOrDefault().Object; at is not null; at = at.Parent)
        {
            if (ReferenceEquals(at, rt.Owner)) return true;
        }

        return false;
    }

    public static RectTransform SetSizeDeltaX(this RectTransform rt, float x)
    {
        rt.SizeDelta = rt.SizeDelta with { X = x };
        return rt;
    }

    public static void CopyValue(this RectTransform dest, RectTransform source)
    {
        dest.Pivot = source.Pivot;
        dest.AnchoredPosition = source.AnchoredPosition;
        dest.AnchorMin = source.AnchorMin;
        dest.AnchorMax = source.AnchorMax;
        dest.SizeDelta = source.SizeDelta;
    }

    public static Rect MoveToPos(this Rect rect, Vector2 pos) => rect with { X = pos.X - rect.Width / 2, Y = pos.Y - rect.Height / 2 };

    public static Rect MoveOffset(this Rect rect, Vector2 offset) => rect.MoveToPos(rect.Center + offset);

    public static Color CreatClearColor(this Color color) => color with { A = 0 };

    /// <summary>Red, green and blue from 0 to 255, alpha from 0 to 1; 0 keeps what is there.</summary>
    public static Color Copy(this Color source, float r = 0, float g = 0, float b = 0, float a = 0) =>
        new(r >= 1 ? r / 255 : source.R, g >= 1 ? g / 255 : source.G, b >= 1 ? b / 255 : source.B, a > 0 ? a : source.A);

    public static void SetAlpha(this Graphic graphic, float value) => graphic.Color = graphic.Color with { A = value };

    public static void SetColorRed(this Graphic graphic, float value) => graphic.Color = graphic.Color with { R = value };

    public static void SetColorGreen(this Graphic graphic, float value) => graphic.Color = graphic.Color with { G = value };

    public static void SetColorBlue(this Graphic graphic, float value) => graphic.Color = graphic.Color with { B = value };

    public static void AddVert(this MeshBuilder mesh, Vector2 position, Color32 color, Vector2 uv0, Vector2 uv1, Vector2 uv2) => mesh.Add(position, color, uv0, uv1, uv2);

    public static string ToCultureString(this DateTime dateTime, string? format = null, IFormatProvider? provider = null) =>
        dateTime.ToString(format ?? CultureInfo.InvariantCulture.DateTimeFormat.FullDateTimePattern, provider ?? CultureInfo.InvariantCulture);

    /// <summary>The time as it is given; a local one gets the Z, too.</summary>
    public static string ToEsString(this DateTime time) => time.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture);

    public static bool TryParseWithCulture(this string? text, out int num) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out num);

    public static IEnumerable<T> ForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        foreach (var item in sequence) action(item);
        return sequence;
    }

    public static T[] ForEach<T>(this T[] array, Action<T> action)
    {
        Array.ForEach(array, action);
        return array;
    }

    public static Dictionary<TKey, TValue> AddOrReplace<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key, TValue value) where TKey : notnull
    {
        dict[key] = value;
        return dict;
    }

    public static TValue TryGet<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey? key, TValue defaultValue) where TKey : notnull =>
        key is not null && dict.TryGetValue(key, out var value) ? value : defaultValue;

    public static List<T> Swap<T>(this List<T> list, int indexA, int indexB)
    {
        (list[indexA], list[indexB]) = (list[indexB], list[indexA]);
        return list;
    }
}
