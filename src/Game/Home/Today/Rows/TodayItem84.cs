namespace QuietPieces.Game.Home;

/// <summary>Empty room on a list, as high as its maker says.</summary>
public sealed class TodayItem84 : BaseTodayItem
{
    private float _height;

    public float Height
    {
        get => _height;
        set
        {
            _height = value;
            Transform.SizeDelta = Transform.SizeDelta with { Y = value };
        }
    }

    public override bool ShouldDisable() => true;

    protected override void Init() { }

    protected override int GetHeight(TodayItemMeta meta) => (int)Height;

    [Asset("Prefab/uGUI/today/common/TodayItem84")]
    private static SceneObject Template() => new SceneObject("Row").Row(0).With<TodayItem84>();
}
