namespace QuietPieces.Story;

// Each part has its place after its parent's, so all of them are worked out together.
public sealed partial class Puppet
{
    /// <summary>Clear pixels around a picture keep its edge soft when it turns.</summary>
    private const float Rim = 1;

    private Joint[] Joints => _joints ??= [.. _person.Parts.OrderBy(static p => p.Order).Select(static p => new Joint(p))];

    protected override void BuildMesh(MeshBuilder m)
    {
        if (_sheet is null || Texture is not { } texture || texture == null) return;
        Color32 color = Color;
        var size = new Vector2(texture.Width, texture.Height);
        foreach (ref var joint in Joints.AsSpan())
        {
            if (_sheet.Get(Picture(joint)) is not { } sprite) continue;
            float left = joint.Part.At[0] - Rim, top = joint.Part.At[1] - Rim;
            float right = left + sprite.Rect.Width + 2 * Rim, bottom = top + sprite.Rect.Height + 2 * Rim;
            Vector2 low = (sprite.Rect.Min - new Vector2(Rim)) / size, high = (sprite.Rect.Max + new Vector2(Rim)) / size;
            int first = m.Add(Upward(left, bottom, joint.Matrix), color, low);
            m.Add(Upward(left, top, joint.Matrix), color, low with { Y = high.Y });
            m.Add(Upward(right, top, joint.Matrix), color, high);
            m.Add(Upward(right, bottom, joint.Matrix), color, high with { Y = low.Y });
            m.Triangle(first, first + 1, first + 2);
            m.Triangle(first, first + 2, first + 3);
        }
    }

    private static Vector2 Upward(float x, float y, in Matrix3x2 matrix) =>
        Vector2.Transform(new Vector2(x, y), matrix) * new Vector2(1, -1);

    /// <summary>The dress counts more than the face.</summary>
    private string Picture(in Joint joint)
    {
        var files = joint.Files;
        string face = joint.Face ?? "plain";
        if (_skin == FestiveSkin)
        {
            if (joint.Face is not null && files.TryGetValue(face == "laugh" ? "festive-laugh" : "festive-blink", out string? both))
            {
                return both;
            }

            if (files.TryGetValue("festive", out string? dress)) return dress;
        }

        return files.TryGetValue(face, out string? file) || files.TryGetValue("plain", out file) ? file : "";
    }

    private void Show()
    {
        var joints = Joints;
        float flow = Smooth(_flow);
        foreach (ref var joint in joints.AsSpan())
        {
            var (there, face) = At(joint.Keys, _time);
            joint.Now = flow >= 1 ? there : PuppetStance.Between(joint.From, there, flow);
            joint.Face = face;
            joint.Placed = false;
        }

        for (int i = 0; i < joints.Length; i++) Place(joints, i);
        MarkDirty();
    }

    private static void Place(Joint[] joints, int i)
    {
        ref var joint = ref joints[i];
        if (joint.Placed) return;
        // Before the parent is asked: a circle of parents ends here.
        joint.Placed = true;
        joint.Matrix = joint.Now.Around(new Vector2(joint.Part.Pivot[0], joint.Part.Pivot[1]));
        for (int k = 0; joint.Part.Parent.Length > 0 && k < joints.Length; k++)
        {
            if (joints[k].Part.Name != joint.Part.Parent) continue;
            Place(joints, k);
            joint.Matrix *= joints[k].Matrix;
            return;
        }
    }

    private static (PuppetStance There, string? Face) At(PuppetKey[] keys, float time)
    {
        if (keys.Length == 0) return (PuppetStance.None, null);
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time) next++;
        if (next == 0) return (PuppetStance.Of(keys[0]), keys[0].Face);
        var last = keys[next - 1];
        if (next == keys.Length) return (PuppetStance.Of(last), last.Face);
        float share = (time - last.Time) / (keys[next].Time - last.Time);
        return (PuppetStance.Between(PuppetStance.Of(last), PuppetStance.Of(keys[next]), Smooth(share)), last.Face);
    }

    private static float Smooth(float u) => u * u * (3 - 2 * u);

    private struct Joint(PuppetPart part)
    {
        public readonly PuppetPart Part = part;
        /// <summary>Names as the sheet has them.</summary>
        public readonly Dictionary<string, string> Files =
            part.Files.ToDictionary(static f => f.Key, static f => Path.GetFileNameWithoutExtension(f.Value));
        public PuppetKey[] Keys = [];
        public PuppetStance From = PuppetStance.None, Now = PuppetStance.None;
        public string? Face;
        public Matrix3x2 Matrix = Matrix3x2.Identity;
        public bool Placed;
    }
}
