using System.Collections;
using System.Reflection;

namespace QuietPieces.Engine;

/// <summary>What a clone takes over from a component of one type: its fields marked [Setting].</summary>
internal sealed class ComponentSettings
{
    private static readonly Dictionary<Type, ComponentSettings> Types = [];
    private readonly Type _type;
    private readonly ConstructorInvoker _create;
    private readonly Field[] _fields;

    private ComponentSettings(Type type)
    {
        _type = type;
        _create = ConstructorInvoker.Create(type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes)
            ?? throw new InvalidOperationException($"{type.Name} needs a constructor without parameters"));
        _fields = [.. AllFields(type).Where(f => f.IsDefined(typeof(SettingAttribute), false)).Select(f => new Field(f))];
    }

    public static ComponentSettings Of(Type type) => Types.TryGetValue(type, out var found) ? found : Types[type] = new ComponentSettings(type);

    /// <summary>Own and inherited fields up to Component.</summary>
    public static IEnumerable<FieldInfo> AllFields(Type type)
    {
        for (var at = type; at is not null && at != typeof(Component); at = at.BaseType)
        {
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)) yield return field;
        }
    }

    public Component Create() => (Component)_create.Invoke();

    public void Copy(Component from, Component to, Dictionary<EngineObject, EngineObject> copies)
    {
        foreach (var field in _fields)
        {
            object? value = field.Info.GetValue(from);
            if (value is null && !field.MayHoldObjects) continue;
            if (field.MayHoldObjects) value = Map(value, copies);
            field.Info.SetValue(to, value);
        }
    }

    public override string ToString() => _type.Name;

    private static object? Map(object? value, Dictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case EngineObject one:
                return copies.GetValueOrDefault(one, one);
            case Array array when array.Rank == 1:
                var newArray = (Array)array.Clone();
                for (int i = 0; i < newArray.Length; i++)
                {
                    if (newArray.GetValue(i) is EngineObject item && copies.TryGetValue(item, out var copy)) newArray.SetValue(copy, i);
                }

                return newArray;
            case IList list when value.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>):
                var newList = (IList)Activator.CreateInstance(type)!;
                foreach (object? item in list) newList.Add(item is EngineObject e ? copies.GetValueOrDefault(e, e) : item);
                return newList;
            default:
                return value;
        }
    }

    private sealed class Field(FieldInfo info)
    {
        public readonly FieldInfo Info = info;

        /// <summary>Values and texts need no look inside.</summary>
        public readonly bool MayHoldObjects = !info.FieldType.IsValueType && info.FieldType != typeof(string);
    }
}
