namespace QuietPieces.Engine;

/// <summary>
/// Clicks and drags as a player makes them: through real hit testing, at the middle of the target. The host says what a frame is.
/// </summary>
public sealed class Hands(Action step)
{
    private const float StepSeconds = HeadlessHost.StepSeconds;
    private Vector2 _pointer;

    /// <summary>A target is a path ("**/BtnStart"), an object, a component or a screen point.</summary>
    public void Click(object target)
    {
        Press(target);
        step();
        Release();
    }

    public void Press(object target)
    {
        _pointer = PlaceOf(target, out var wanted);
        if (wanted is not null) ExpectOnTop(wanted);
        InputQueue.Add(new InputReport(InputKind.Press, 0, _pointer));
        step();
    }

    public void MoveTo(object target, float seconds = 0) => MoveTo(PlaceOf(target, out _), seconds);

    public void MoveTo(float x, float y, float seconds = 0) => MoveTo(new Vector2(x, y), seconds);

    public void Release()
    {
        InputQueue.Add(new InputReport(InputKind.Release, 0, _pointer));
        step();
    }

    public void Drag(object from, object to, float seconds)
    {
        Press(from);
        MoveTo(to, seconds);
        Release();
    }

    /// <summary>Positive notches turn away from the hand: towards the beginning of a list.</summary>
    public void Wheel(object target, float notches)
    {
        _pointer = PlaceOf(target, out _);
        InputQueue.Add(new InputReport(InputKind.Wheel, 0, _pointer, new Vector2(0, notches)));
        for (int i = 0; i < 9; i++) step();
    }

    public void Type(string text)
    {
        foreach (char c in text)
        {
            InputQueue.Add(new InputReport(InputKind.Text, Text: c.ToString()));
            step();
        }
    }

    /// <summary>All of it at once.</summary>
    public void Paste(string text)
    {
        InputQueue.Add(new InputReport(InputKind.Text, Text: text));
        step();
    }

    public void Key(Key key, Modifiers with = Modifiers.None)
    {
        InputQueue.Add(new InputReport(InputKind.Key, Key: key, With: with));
        step();
    }

    /// <summary>"**/Name" is any depth, "A/B" from the roots. Inactive objects too.</summary>
    public static SceneObject? Find(string path)
    {
        if (!path.StartsWith("**/", StringComparison.Ordinal)) return Scene.Find(path);
        SceneObject? inactive = null;
        return FindDeep(Scene.Roots, path.AsSpan(3), ref inactive) ?? inactive;
    }

    private static SceneObject? FindDeep(IReadOnlyList<SceneObject> among, ReadOnlySpan<char> path, ref SceneObject? inactive)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        for (int i = among.Count - 1; i >= 0; i--)
        {
            var o = among[i];
            if (name.SequenceEqual(o.Name))
            {
                var found = slash < 0 ? o : o.Find(path[(slash + 1)..]);
                if (found is { ActiveInScene: true }) return found;
                inactive ??= found;
            }

            if (FindDeep(o.Children, path, ref inactive) is { } below) return below;
        }

        return null;
    }

    private void MoveTo(Vector2 to, float seconds)
    {
        var from = _pointer;
        int steps = Math.Max(1, (int)MathF.Round(seconds / StepSeconds));
        for (int i = 1; i <= steps; i++)
        {
            _pointer = Vector2.Lerp(from, to, (float)i / steps);
            InputQueue.Add(new InputReport(InputKind.Move, 0, _pointer));
            step();
        }
    }

    private Vector2 PlaceOf(object target, out SceneObject? wanted)
    {
        wanted = null;
        if (target is Vector2 place) return place;
        wanted = target switch
        {
            SceneObject o => o,
            Component c => c.Owner,
            string path => Find(path) ?? throw new InvalidOperationException($"There is no \"{path}\". Near it: {Nearest(path)}"),
            _ => throw new ArgumentException($"{target.GetType().Name} is no target"),
        };
        if (!wanted.ActiveInScene) throw new InvalidOperationException($"{wanted.Path} is not active");
        return MiddleOf(wanted);
    }

    /// <summary>It is there, and nothing lies on top of its middle.</summary>
    public static bool CanTouch(string path) => Find(path) is { ActiveInScene: true } wanted && Covers(wanted, MiddleOf(wanted)) is null;

    /// <summary>All of this name that can be touched now, as one reads a page.</summary>
    public static List<SceneObject> Seen(string name)
    {
        var all = new List<SceneObject>();
        foreach (var root in Scene.Roots) Collect(root, all);
        return [.. all.Where(o => o.Name == name && o.ActiveInScene && Covers(o, MiddleOf(o)) is null).OrderByDescending(static o => MathF.Round(MiddleOf(o).Y)).ThenBy(static o => MiddleOf(o).X)];
    }

    /// <summary>What shows these words and can be touched; null for nothing.</summary>
    public static SceneObject? Said(string words)
    {
        var all = new List<SceneObject>();
        foreach (var root in Scene.Roots) Collect(root, all);
        return all.Find(o => o.ActiveInScene && o.Get<Label>()?.Text == words && Covers(o, MiddleOf(o)) is null);
    }

    private static Vector2 MiddleOf(SceneObject o) => Screen.ToScreen(Vector2.Transform(o.Transform.Rect.Center, o.Transform.LocalToWorld));

    private void ExpectOnTop(SceneObject wanted)
    {
        if (Covers(wanted, _pointer) is { } fault) throw new InvalidOperationException(fault);
    }

    /// <summary>What is in the way, in words; null for nothing.</summary>
    private static string? Covers(SceneObject wanted, Vector2 place)
    {
        LayoutPass.Run();
        if (EventSystem.Top(place) is not { } hit) return $"Nothing can be touched at {wanted.Path}, {place}";
        for (var at = hit; at is not null; at = at.Parent)
        {
            if (ReferenceEquals(at, wanted)) return null;
        }

        // A label on a button that catches no touches itself.
        for (var at = wanted; at is not null; at = at.Parent)
        {
            if (ReferenceEquals(at, hit)) return null;
        }

        return $"{hit.Path} lies on top of {wanted.Path}";
    }

    private static string Nearest(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        var all = new List<SceneObject>();
        foreach (var root in Scene.Roots) Collect(root, all);
        return string.Join(", ", all.Select(o => (o.Path, Distance: Differ(o.Name, name))).OrderBy(o => o.Distance).Take(5).Select(o => o.Path));
    }

    private static void Collect(SceneObject o, List<SceneObject> into)
    {
        into.Add(o);
        foreach (var child in o.Children) Collect(child, into);
    }

    /// <summary>Letters to change from one name to the other.</summary>
    private static int Differ(string a, string b)
    {
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int corner = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int next = Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1));
                (corner, row[j]) = (row[j], next);
            }
        }

        return row[b.Length];
    }
}
