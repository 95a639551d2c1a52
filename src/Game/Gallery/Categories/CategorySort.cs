namespace QuietPieces.Game.Gallery;

/// <summary>A button with the orders in which a page can be shown.</summary>
public sealed class CategorySort : Component
{
    [Setting] public SceneObject _sortBtn = null!;
    [Setting] public SceneObject _sortIcon = null!;
    [Setting] public SceneObject _sortOptions = null!;
    [Setting] public SceneObject _sortItemPrefab = null!;
    private readonly Dictionary<CategorySortRule, Label> _names = new(ReferenceEqualityComparer.Instance);

    public delegate void SelectedOptions(CategorySortRule rule);

    /// <summary>Once for each button.</summary>
    public void Init(List<CategorySortRule> optionIds, SelectedOptions? selectedOptions, Pipe<int> hiddenOption)
    {
        foreach (var rule in optionIds)
        {
            var option = CanvasController.InstantiateGameObject(_sortItemPrefab, _sortOptions)!;
            option.Active = true;
            option.Transform.AnchoredPosition = new Vector2(0,
                -CategoryDetailTemplate.OptionPadding - (_sortOptions.Children.Count - 2) * CategoryDetailTemplate.OptionHeight);
            option.Find("Line")!.Active = rule != optionIds[0];
            option.Find("Text")!.Get<LocalizationText>()!.LocalizationID = rule.LocalizationId;
            _names[rule] = option.Part<Label>("Text");
            MgrInput.Get(option).onClick = _ => OnOptionSelected(rule, selectedOptions);
        }

        FitAlike();
        ShowChosen();
        MgrInput.Get(_sortBtn).onClick = _ =>
        {
            if (!_sortOptions.Active) QelAppLogUtil.LogAppAction("category_sort_click", QelAppLogUtil.PLATFORM_ES);
            ChangeSortOptionsStatus();
        };
        MgrInput.Get(_sortOptions).onClick = _ => ChangeSortOptionsStatus();
        // The list is no page: without this Escape would leave the page below it.
        _sortOptions.With<ClosesWithEscape>(c => c.Close = HiddenSortOptions);
        hiddenOption.output(_ => HiddenSortOptions());
    }

    public void ChangeSortOptionsStatus()
    {
        _sortOptions.Active = !_sortOptions.Active;
        _sortIcon.Transform.LocalRotation = _sortOptions.Active ? 180 : 0;
        // The list hangs down over the pictures.
        if (_sortOptions.Active && Owner.Parent is { Parent: { } list } row) row.SiblingIndex = list.Children.Count - 1;
    }

    public void HiddenSortOptions()
    {
        if (_sortOptions.Active) ChangeSortOptionsStatus();
    }

    /// <summary>The longest entry decides how large all of them are.</summary>
    private void FitAlike()
    {
        float fits = _names.Values.Min(static name => name.Transform.Rect.Width / MathF.Max(1, name.PreferredWidth));
        if (fits >= 1) return;
        foreach (var name in _names.Values) name.FontSize = MathF.Floor(name.FontSize * fits);
    }

    private void ShowChosen()
    {
        foreach (var (rule, name) in _names) name.Color = rule.Selected ? Tokens.Teal : Tokens.Ink;
    }

    private void OnOptionSelected(CategorySortRule rule, SelectedOptions? selectedOptions)
    {
        foreach (var other in _names.Keys) other.Selected = ReferenceEquals(other, rule);
        ShowChosen();
        selectedOptions?.Invoke(rule);
        QelAppLogUtil.LogAppAction(rule.ReportString, QelAppLogUtil.PLATFORM_ES);
    }
}
