namespace QuietPieces.Base.Ui;

/// <summary>Marks the button that a page is about. Enter presses it.</summary>
public sealed class MainAction : Component
{
    /// <summary>Where a page shows exactly one, and nothing lies over it.</summary>
    public static void Press(SceneObject page)
    {
        var all = new List<MainAction>();
        page.GetInChildren(all);
        all.RemoveAll(static action => !action.Transform.IsInFront());
        // As with a click, whatever it lies on may answer.
        if (all is [var only]) only.Owner.GetInParents<MgrInput>()?.OnPointerClick(new PointerEvent());
    }
}
