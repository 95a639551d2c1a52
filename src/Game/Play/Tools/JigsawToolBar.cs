namespace QuietPieces.Game.Play;

/// <summary>Brings the tools of the play page. They stand in its corner, each for itself, or in one row at the lower left.</summary>
public sealed partial class JigsawToolBar : CornerWidget
{
    private const float sideSpace = 42;
    private const float ItemSpace = 28;

    /// <summary>1 is the row.</summary>
    public static int Type => QelXMaster.GameConfigIntValue("jigsaw_zun_tool_layout");

    public static bool NeedLayout => Type != 1;

    public static void ToolUseLogEvent(string type, int status) =>
        QelAppLogUtil.LogAppAction("jigsaw_tool_click", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?> { ["type"] = type, ["status"] = status });

    public override CorePlayButtonLayoutPosition GetLayoutPosition() => CorePlayButtonLayoutPosition.BottomLeft;

    public override CorePlayButtonLayoutPositionPriority GetPriority() => CorePlayButtonLayoutPositionPriority.JigsawToolBar;

    /// <summary>Lays the row out. The first child is its background.</summary>
    public new void Init()
    {
        float x = sideSpace;
        foreach (var tool in Owner.Children.Skip(1).Where(static tool => tool.Active))
        {
            var rect = tool.Transform;
            (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, 0.5f), new Vector2(0, 0.5f), new Vector2(0, 0.5f));
            rect.AnchoredPosition = new Vector2(x, 0);
            x += rect.Rect.Width + ItemSpace;
        }

        Transform.SizeDelta = Transform.SizeDelta with { X = x - ItemSpace + sideSpace };
        base.Init();
    }
}
