namespace QuietPieces.Base.Ui;

/// <summary>A dialog over a dimmed page. Its model says which page it counts as.</summary>
public abstract class BasePopupUi : BaseUI
{
    protected BaseAlertModel? BaseAlertModel;

    public virtual PageSourceType GetDefaultPageName() => PageSourceType.BaseAlert;

    public sealed override PageSourceType GetPageName() => GetPageSourceTypeByBaseAlertModel(GetDefaultPageName());

    public override UIType getUiType() => UIType.UITypePop;

    /// <summary>A covered dialog stays where it is.</summary>
    public override TransitionStyle GetTransitionStyle() => new(false, false, true);

    protected override bool initData()
    {
        BaseAlertModel = _param is [BaseAlertModel model, ..] ? model : null;
        if (panel.Get<Image>() is { } backdrop) backdrop.Color = Tokens.Dim;
        return base.initData();
    }

    protected PageSourceType GetPageSourceTypeByBaseAlertModel(PageSourceType defaultType) => _param is [BaseAlertModel model, ..] ? model.PageSourceType : defaultType;

    /// <summary>Just below the screen.</summary>
    protected void InitAlertPosition(RectTransform box) => box.LocalPosition = new Vector2(0, -0.5f * panel.Transform.Rect.Height - box.Rect.Height);
}
