using System.Text.Json.Serialization;

namespace QuietPieces.Base.Feedback;

/// <summary>A recorded animation: a curve for each property that moves. A JSON file, or made by a function.</summary>
public sealed class DoTweenClip
{
    public string m_ClipGuid = "";
    public float m_Duration;
    public float m_FrameRate = 60;
    public DoTweenClipCurve[] m_Curves = [];

    /// <summary>In seconds.</summary>
    [JsonIgnore]
    public float Duration => m_Duration;

    [JsonIgnore]
    public float FrameRate => m_FrameRate;

    [JsonIgnore]
    public DoTweenClipCurve[] Curves => m_Curves;

    /// <summary>Lets the curves of this name end elsewhere, in every later play too.</summary>
    public void SetLastKeyCurveValue(string curveName, float value, RectTransform root)
    {
        foreach (var bridge in ExtensionTool.GetPropertyBridges(this, root))
        {
            if (bridge.Name == curveName) bridge.SetLastFrameValue(value);
        }
    }
}

/// <summary>One property of one object below the root, over time.</summary>
public sealed class DoTweenClipCurve
{
    /// <summary>Files name types out of this list; none is ever looked up by its name.</summary>
    private static readonly Dictionary<string, Type> Types = new Type[]
    {
        typeof(SceneObject), typeof(RectTransform), typeof(Graphic), typeof(Image), typeof(RawImage), typeof(Label),
        typeof(CanvasGroup), typeof(Canvas), typeof(RectMask), typeof(Particles),
    }.ToDictionary(static t => t.Name);

    public string m_Name = "";
    public string m_Path = "";
    public string m_TypeAssemblyQualifiedName = "";
    public string m_PropertyName = "";
    public CurveKey[] m_Curve = [];
    private Curve? _curve;

    [JsonIgnore]
    public string Name => m_Name;

    /// <summary>"A/B" below the root; empty for the root itself.</summary>
    [JsonIgnore]
    public string Path => m_Path;

    [JsonIgnore]
    public string PropertyName => m_PropertyName;

    [JsonIgnore]
    public Curve Curve => _curve ??= new Curve(m_Curve);

    [JsonIgnore]
    public Type? TargetType
    {
        get => Types.GetValueOrDefault(m_TypeAssemblyQualifiedName);
        set => m_TypeAssemblyQualifiedName = value?.Name ?? "";
    }

    /// <summary>The object or component that the curve moves.</summary>
    public object? FindRefTarget(RectTransform root)
    {
        if (TargetType is not { } type || (m_Path.Length == 0 ? root.Owner : root.Owner.Find(m_Path)) is not { } target) return null;
        if (type == typeof(SceneObject)) return target;
        return type == typeof(RectTransform) ? target.Transform : target.Get(type);
    }

    /// <summary>Its time and slopes stay. The change holds for as long as the clip is loaded.</summary>
    public void SetKeyValue(int index, float value)
    {
        m_Curve[index] = m_Curve[index] with { Value = value };
        _curve = null;
    }
}

/// <summary>Marks objects that recorded clips move.</summary>
public sealed class DoTweenClipBinder : Component;
