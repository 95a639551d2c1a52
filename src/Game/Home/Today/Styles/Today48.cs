namespace QuietPieces.Game.Home;

/// <summary>The names above large pictures.</summary>
public sealed class Today48 : BaseTodayScrollTag
{
    [Setting] public Label _calculateBoldText = null!;
    [Setting] public Label _calculateRegularText = null!;
    [Setting] public Image logo = null!;

    protected override float Interval => 60;

    public override void Init(List<TodayTagVm>? categories)
    {
        if (categories is not null) CalculateTagsWidth(categories);
        base.Init(categories);
        if (categories is [var first, ..]) OnTagSelectChanged(first, true, false);
        RefreshLogo();
    }

    public void RefreshLogo() => logo.Sprite = StaticResourceLoader.Load<Sprite>("ResArt/Image/Common/imgHomeLogo") ?? logo.Sprite;

    public void CalculateTagsWidth(List<TodayTagVm> categories)
    {
        foreach (var tag in categories)
        {
            _calculateBoldText.Text = _calculateRegularText.Text = tag.Meta.GetTagName();
            (tag.TagBigTextWidth, tag.TagSmallTextWidth) = (_calculateBoldText.PreferredWidth, _calculateRegularText.PreferredWidth);
        }
    }

    protected override string GetItemPath() => "Prefab/uGUI/today/TodayPage4/48Item";
}

public sealed class TodayTagItem48 : BaseTagItem
{
    protected override void Selected(TodayTagVm vm, bool selected)
    {
        if (MgrFont.Load(vm.Selected ? 900 : 800) is { } font) _text.Font = font;
        _text.Color = vm.Selected ? Tokens.Ink : Tokens.Soft;
        Transform.SetSizeDeltaX(vm.TextWidth);
    }
}
