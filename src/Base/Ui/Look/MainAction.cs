namespace QuietPieces.Base.Ui;

/// <summary>Marks the button that a page is about. Enter presses it.</summary>
public sealed class MainAction : Component
{
    /// <summary>Where a page shows exactly one, and nothing lies over it.</summary>
    public static void Press(SceneObject page)
    {
        var all = new List<MainAction>();
        page.GetInChildren(all);
        all.RemoveAll(static action => !action.CanBeTouched());
        if (all is [var only]) only.Owner.Get<MgrInput>()?.OnPointerClick(new PointerEvent());
    }

    private bool CanBeTouched()
    {
        if (!Owner.ActiveInScene || EventSystem.Current == null) return false;
        var hits = new List<Hit>();
        EventSystem.Current.RaycastAll(Screen.ToScreen(Vector2.Transform(Transform.Rect.Center, Transform.LocalToWorld)), hits);
        for (var at = hits.FirstOrDefault().Object; at is not null; at = at.Parent)
        {
            if (ReferenceEquals(at, Owner)) return true;
        }

        return false;
    }
}
