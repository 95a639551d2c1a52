namespace QuietPieces.Base.Feedback;

public abstract partial class PropertyBridge
{
    private static PropertyBridge? Make(string propertyName) => propertyName switch
    {
        "m_AnchoredPosition.x" => new AnchoredPosition(0),
        "m_AnchoredPosition.y" => new AnchoredPosition(1),
        "m_SizeDelta.x" => new SizeDelta(0),
        "m_SizeDelta.y" => new SizeDelta(1),
        "m_AnchorMin.x" => new AnchorMin(0),
        "m_AnchorMin.y" => new AnchorMin(1),
        "m_AnchorMax.x" => new AnchorMax(0),
        "m_AnchorMax.y" => new AnchorMax(1),
        "m_Pivot.x" => new Pivot(0),
        "m_Pivot.y" => new Pivot(1),
        "m_LocalPosition.x" => new LocalPosition(0),
        "m_LocalPosition.y" => new LocalPosition(1),
        "m_LocalPosition.z" => new LocalPosition(2),
        "m_LocalScale.x" => new LocalScale(0),
        "m_LocalScale.y" => new LocalScale(1),
        "m_LocalScale.z" => new LocalScale(2),
        "localEulerAnglesRaw.x" => new LocalEulerAngle(0),
        "localEulerAnglesRaw.y" => new LocalEulerAngle(1),
        "localEulerAnglesRaw.z" => new LocalEulerAngle(2),
        "m_Color.r" => new GraphicColor(0),
        "m_Color.g" => new GraphicColor(1),
        "m_Color.b" => new GraphicColor(2),
        "m_Color.a" => new GraphicColor(3),
        "m_Alpha" => new CanvasGroupAlpha(0),
        "m_IsActive" => new Active(0),
        "m_Enabled" => new Enable(0),
        _ => null,
    };

    /// <summary>As recorded flags are read: everything but 0 is on.</summary>
    private static bool IsOn(float value) => MathF.Abs(value) >= 8 * float.Epsilon;

    /// <summary>Writes one number and leaves the other as it stands. A depth has no place here: it reads as resting and takes nothing.</summary>
    public abstract class Pair(int index, float depth = 0) : PropertyBridge<RectTransform>(index)
    {
        public override float Value
        {
            get => Index == 2 ? depth : All[Index];
            set
            {
                if (Index == 2) return;
                var all = All;
                all[Index] = value;
                All = all;
            }
        }

        protected abstract Vector2 All { get; set; }
    }

    public sealed class AnchoredPosition(int index) : Pair(index)
    {
        protected override Vector2 All { get => Target!.AnchoredPosition; set => Target!.AnchoredPosition = value; }
    }

    public sealed class SizeDelta(int index) : Pair(index)
    {
        protected override Vector2 All { get => Target!.SizeDelta; set => Target!.SizeDelta = value; }
    }

    public sealed class AnchorMin(int index) : Pair(index)
    {
        protected override Vector2 All { get => Target!.AnchorMin; set => Target!.AnchorMin = value; }
    }

    public sealed class AnchorMax(int index) : Pair(index)
    {
        protected override Vector2 All { get => Target!.AnchorMax; set => Target!.AnchorMax = value; }
    }

    public sealed class Pivot(int index) : Pair(index)
    {
        protected override Vector2 All { get => Target!.Pivot; set => Target!.Pivot = value; }
    }

    public sealed class LocalPosition(int index) : Pair(index)
    {
        protected override Vector2 All { get => Target!.LocalPosition; set => Target!.LocalPosition = value; }
    }

    public sealed class LocalScale(int index) : Pair(index, depth: 1)
    {
        protected override Vector2 All { get => Target!.LocalScale; set => Target!.LocalScale = value; }
    }

    /// <summary>Turns in world space; only the third angle can be seen.</summary>
    public sealed class LocalEulerAngle(int index) : PropertyBridge<RectTransform>(index)
    {
        public float[] ShareBuffer { get; set; } = [];

        public override float Value
        {
            get => Index == 2 ? Angle : 0;
            set
            {
                ShareBuffer[Index] = value;
                Target!.Rotation = ShareBuffer[2];
            }
        }

        private float Angle => (Target!.Rotation % 360 + 360) % 360;

        public override void LateInit() => (ShareBuffer[0], ShareBuffer[1], ShareBuffer[2]) = (0, 0, Angle);
    }

    public sealed class GraphicColor(int index) : PropertyBridge<Graphic>(index)
    {
        public override float Value
        {
            get => Index switch { 0 => Target!.Color.R, 1 => Target!.Color.G, 2 => Target!.Color.B, _ => Target!.Color.A };
            set => Target!.Color = Index switch
            {
                0 => Target.Color with { R = value },
                1 => Target.Color with { G = value },
                2 => Target.Color with { B = value },
                _ => Target.Color with { A = value },
            };
        }
    }

    public sealed class CanvasGroupAlpha(int index) : PropertyBridge<CanvasGroup>(index)
    {
        public override float Value { get => Target!.Alpha; set => Target!.Alpha = value; }
    }

    public sealed class Active(int index) : PropertyBridge<SceneObject>(index)
    {
        public override float Value { get => Target!.Active ? 1 : 0; set => Target!.Active = IsOn(value); }
    }

    public sealed class Enable(int index) : PropertyBridge<Component>(index)
    {
        public override float Value { get => Target!.Enabled ? 1 : 0; set => Target!.Enabled = IsOn(value); }
    }
}
