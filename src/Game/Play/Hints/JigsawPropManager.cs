namespace QuietPieces.Game.Play;

/// <summary>The hints of one play page.</summary>
public sealed class JigsawPropManager
{
    private readonly PropPanel _propPanel;
    private JigsawFixedProp? _fixedProp;

    public JigsawPropManager(SceneObject propPanelParent, SingleStatePropUseActionModel useActionModel, PaintInfoBase paintInfo)
    {
        PropHelper.InitPropControlValues();
        _propPanel = CanvasController.InstantiateGameObject(StaticResourceLoader.Load<SceneObject>("Prefab/Prop/PropPanel"), propPanelParent)!.Get<PropPanel>()!;
        _propPanel.Init(paintInfo);
        if (!JigsawRepository.ZunManualToolSwitch) return;
        const string name = "jigsaw_manual_tools";
        _fixedProp = new JigsawFixedProp(new PropBuilder
        {
            PropName = "FixedProp",
            PropType = PropType.Fixed,
            PropAnimType = PropAnimType.FixedProp,
            RewardAdType = RewardAdType.JigsawFixed,
            AdInterstitialSwitch = QelXMaster.GameConfigBoolValue("jigsaw_manual_tool_popup_switch"),
            PropConfig = new()
            {
                AcquireToolsCount = QelXMaster.GameConfigIntValue("jigsaw_reward_acquire_number", 1),
                FloatAcquireToolsCount = QelXMaster.GameConfigIntValue("jigsaw_float_hint_number", 2),
                ToolGuideShowTime = XMasterGroupConfig.IntValue("zun_tool_guide_show_time", 10),
            },
            PropLogModel = new() { PropLogType = name, ToolsUseKey = "jigsaw_tools_use", ToolsGuideShowKey = "jigsaw_tools_guide_show" },
            PaintInfo = paintInfo,
        }, useActionModel);
        _fixedProp.Init();
    }

    /// <summary>For the hints that float over the board.</summary>
    public void FloatPropRewardCallBack(PropType type, bool shouldReward) => _fixedProp?.FloatShowFullScreenAdFinishedCallBack(type, shouldReward);

    public void DestroyProp()
    {
        _fixedProp?.DestroyProp();
        _fixedProp = null;
        if (_propPanel.Alive()) _propPanel.Owner.Destroy();
        MotionManager.Instance.UnloadMotions(
            ["zun_use_tools_move_to_area", "zun_use_tools_find_area", "zun_manual_tool_ui", "zun_click_manual_tool_feedback_1", "zun_use_tools_click_feedback", "zun_click_manual_tool_feedback_2"], null);
    }
}
