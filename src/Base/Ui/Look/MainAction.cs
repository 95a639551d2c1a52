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
        if (all is [var only]) only.Owner.Get<MgrInput>()?.OnPointerClick(new PointerEvent());
    }
}
