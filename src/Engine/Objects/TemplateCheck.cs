using System.Collections;
using System.Reflection;

namespace QuietPieces.Engine;

/// <summary>Finds what a template's builder filled but no clone takes over. On in debug builds and in tests.</summary>
internal static class TemplateCheck
{
#if DEBUG
    public static bool On { get; set; } = true;
#else
    public static bool On { get; set; }
#endif

    public static void Check(SceneObject template)
    {
        var components = new List<Component>();
        template.GetInChildren(components);
        var fresh = new Dictionary<Type, Component>();
        foreach (var component in components)
        {
            var type = component.GetType();
            if (!fresh.TryGetValue(type, out var untouched)) fresh[type] = untouched = ComponentSettings.Of(type).Create();
            foreach (var field in ComponentSettings.AllFields(type))
            {
                if (field.IsInitOnly && field.FieldType.IsValueType) continue;
                if (field.IsDefined(typeof(SettingAttribute), false) || field.IsDefined(typeof(DerivedAttribute), false)) continue;
                if (typeof(Delegate).IsAssignableFrom(field.FieldType)) continue;
                if (Same(field.GetValue(component), field.GetValue(untouched))) continue;
                throw new InvalidOperationException($"{component.Owner.Path}: the template fills {type.Name}.{Readable(field)}, which is no [Setting], so its clones would lack it");
            }
        }
    }

    private static bool Same(object? a, object? b)
    {
        if (Equals(a, b)) return true;
        if (a is ICollection x && b is ICollection y) return x.Count == y.Count;
        return a is not null && b is not null && a.GetType() == b.GetType() && a is not (EngineObject or string or ValueType);
    }

    private static string Readable(FieldInfo field) => field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
}
