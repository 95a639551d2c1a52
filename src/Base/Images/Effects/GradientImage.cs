namespace QuietPieces.Base.Images;

/// <summary>Colours and opacities, each at places from 0 to 1 in ascending order.</summary>
public sealed record Gradient((float At, Color Color)[] ColorKeys, (float At, float Alpha)[] AlphaKeys)
{
    public Color Evaluate(float time) =>
        Between(ColorKeys, time, Color.White, Color.Lerp).WithAlpha(Between(AlphaKeys, time, 1, static (a, b, t) => a + (b - a) * t));

    private static T Between<T>((float At, T Value)[] keys, float time, T otherwise, Func<T, T, float, T> mix)
    {
        if (keys.Length == 0) return otherwise;
        int next = Array.FindIndex(keys, key => key.At >= time);
        if (next <= 0) return keys[next < 0 ? ^1 : 0].Value;
        var (from, to) = (keys[next - 1], keys[next]);
        return mix(from.Value, to.Value, (time - from.At) / (to.At - from.At));
    }
}

/// <summary>A rectangle that is filled with a gradient, from the left or from the top.</summary>
public sealed class GradientImage : Graphic
{
    private static readonly List<float> WorkList = [];
    [Setting] public Gradient? gradient;
    [Setting] public Direct direct;

    public enum Direct
    {
        Horizontal,
        Vertical,
    }

    protected override void BuildMesh(MeshBuilder m)
    {
        var rect = Transform.Rect;
        if (gradient is null)
        {
            Quad(m, rect, Color, Color);
            return;
        }

        if (!Enum.IsDefined(direct)) throw new InvalidOperationException($"No gradient runs in the direction {direct}");
        WorkList.Clear();
        foreach (var (at, _) in gradient.ColorKeys) WorkList.Add(at);
        foreach (var (at, _) in gradient.AlphaKeys) WorkList.Add(at);
        WorkList.Sort();
        for (int i = 1; i < WorkList.Count; i++)
        {
            float from = WorkList[i - 1], to = WorkList[i];
            var part = direct == Direct.Horizontal
                ? rect with { X = rect.X + rect.Width * from, Width = rect.Width * (to - from) }
                : rect with { Y = rect.Top - rect.Height * to, Height = rect.Height * (to - from) };
            Quad(m, part, gradient.Evaluate(from) * Color, gradient.Evaluate(to) * Color);
        }
    }

    private void Quad(MeshBuilder m, Rect r, Color32 first, Color32 second)
    {
        bool across = direct == Direct.Horizontal;
        int corner = m.Add(new(r.X, r.Top), first, new(0, 0));
        m.Add(new(r.Right, r.Top), across ? second : first, new(0, 1));
        m.Add(new(r.Right, r.Y), second, new(1, 1));
        m.Add(new(r.X, r.Y), across ? first : second, new(1, 0));
        m.Triangle(corner, corner + 1, corner + 2);
        m.Triangle(corner, corner + 2, corner + 3);
    }
}
