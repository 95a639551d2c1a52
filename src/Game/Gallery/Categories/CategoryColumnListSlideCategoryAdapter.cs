namespace QuietPieces.Game.Gallery;

/// <summary>The names of all themes; one of them is chosen.</summary>
public sealed class CategoryColumnListSlideCategoryAdapter : RecycleAdapter<ViewHolder>
{
    private readonly List<CategoryColumnListSlideCategoryViewHolder> _rows = [];
    private List<CmsCategoryRawMeta> _categoryRawMetas = [];
    private CmsCategoryRawMeta? _currentRawMeta;
    private Action<CmsCategoryRawMeta>? _onCategorySelected;

    public void Init(List<CmsCategoryRawMeta> categories, int index, Action<CmsCategoryRawMeta> onCategorySelected)
    {
        (_categoryRawMetas, _onCategorySelected) = (categories, onCategorySelected);
        _currentRawMeta = categories.ElementAtOrDefault(index) ?? categories.FirstOrDefault();
    }

    public override ViewHolder OnCreateView(SceneObject parent, int viewType)
    {
        var row = CanvasController.InstantiateGameObject(GetViewTemp(viewType), parent)!.Get<CategoryColumnListSlideCategoryViewHolder>()!;
        MgrInput.Get(row.Owner).onClick = _ => Choose(row.Category);
        _rows.Add(row);
        return row;
    }

    public override void OnBindView(ViewHolder view, int position) =>
        ((CategoryColumnListSlideCategoryViewHolder)view).Show(_categoryRawMetas[position], _currentRawMeta);

    /// <summary>All rows are equal.</summary>
    public override object? Lengths => this;

    public override int GetItemCount() => _categoryRawMetas.Count;

    private void Choose(CmsCategoryRawMeta category)
    {
        if (category == _currentRawMeta) return;
        _currentRawMeta = category;
        AudioManager.Instance.PlayWithKey("zun_button_click_audio");
        QelAppLogUtil.LogAppAction("category_childpage_category_click", QelAppLogUtil.PLATFORM_ES, "category_name", $"{category.Id}");
        _onCategorySelected?.Invoke(category);
        foreach (var row in _rows) row.Show(row.Category, _currentRawMeta);
    }
}

public sealed class CategoryColumnListSlideCategoryViewHolder : ViewHolder
{
    public const float Height = 141;
    [Setting] public Label name0 = null!;

    /// <summary>What is chosen lies on the page, and not on the column.</summary>
    [Setting] public SceneObject arc = null!;

    public CmsCategoryRawMeta Category { get; private set; } = null!;

    public override float GetSize(object? meta) => Height;

    public void Show(CmsCategoryRawMeta category, CmsCategoryRawMeta? chosen)
    {
        Category = category;
        bool selected = category == chosen;
        (name0.Text, name0.FontSize, name0.Color) = (category.GetName(), selected ? 42 : 36, selected ? Tokens.Ink : Tokens.Soft);
        arc.Active = selected;
    }
}
