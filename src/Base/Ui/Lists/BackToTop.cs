namespace QuietPieces.Base.Ui;

/// <summary>When a button back to the top of a long list is wanted, and how it comes and goes.</summary>
internal static class BackToTop
{
    /// <summary>Nearer to the top it is of no use.</summary>
    public const float Deep = 4000;
    private const float Moves = 0.28f;
    private const float Fades = 0.18f;

    /// <summary>A hand on the list, or on the wheel.</summary>
    public static bool IsDriven => Input.Touches > 0 || Input.Scrolling;

    public static void Show(RectTransform back, CanvasGroup group, bool active, float y)
    {
        Tween.Kill(back);
        Tween.Kill(group);
        if (back.Owner.Get<Graphic>() is { } graphic) graphic.RaycastTarget = active;
        group.FadeTo(active ? 1 : 0, active ? Moves : Fades).Ease(Ease.OutQuart);
        back.MoveYTo(y, Moves).Ease(Ease.OutQuart);
    }
}
