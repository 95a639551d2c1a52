namespace QuietPieces.Game.Play;

/// <summary>The hint button of a puzzle. A busy tray answers as soon as it rests.</summary>
public sealed class JigsawFixedProp(PropBuilder builder, SingleStatePropUseActionModel useActionModel, JigsawPenHolder? tray = null) : SingleStateProp(builder, useActionModel)
{
    private const string ToldCounted = "Jigsaw_HintsCounted";
    private const float Quiet = 1.5f, TimeToRead = 6;
    private readonly AsyncAbortController _abortController = new("JigsawFixedProp");
    private readonly bool _isRescueGame = DataManager.Instance.IsRescuePictures(builder.PaintInfo!.PictureMeta.GetID());

    public override void DestroyProp()
    {
        _abortController.Abort();
        base.DestroyProp();
    }

    protected override void _LoadSingleStatePropView(Action<SingleStatePropObject> loaded)
    {
        QelLog.LogTrace("JigsawFixedProp _InitFixedPropView");
        string motion = JigsawRepository.IsJigsawLightToolUI ? "zun_jigsaw_manual_tool_ui_3" : _isRescueGame ? "zun_jigsaw_manual_tool_ui_2" : "zun_jigsaw_manual_tool_ui";
        MotionManager.Instance.MotionOccur(motion, _abortController, model =>
        {
            QelLog.LogTrace("FixedProp zun_jigsaw_manual_tool_ui callback");
            if (MotionManager.ResourceFormat<SingleStatePropObject>(model.Objects, 0) is { } look) loaded(look);
        });
    }

    /// <summary>Sparks belong to the story.</summary>
    protected override PropViewBuilder Dress(PropViewBuilder builder) =>
        builder with { CanShowEffect = _isRescueGame, UseThemeColor = !_isRescueGame || JigsawRepository.IsJigsawLightToolUI };

    /// <summary>The first hints were free. Once they are counted, one line says so, and where new ones come from.</summary>
    protected override void OnCounted(FixedPropView button)
    {
        // Not a routine of the button, which isn't on its page yet.
        if (!QelPreferences.GetBool(ToldCounted)) Routines.Start(TellCounted(button));
    }

    protected override void AddGetToolsFromFixedViewActions() => JigsawConfig.GetInstance().AddViewActions(new ViewAction(ActionDefinition.ActionToolsGetFromFixed));

    protected override void AddGetToolsFromFloatViewActions() => JigsawConfig.GetInstance().AddViewActions(new ViewAction(ActionDefinition.ActionToolsGetFromFloat));

    protected override void AddRewardDidShowViewActions()
    {
        JigsawConfig.GetInstance().AddViewActions(new ViewAction(ActionDefinition.ActionAdRewardDidShow));
        QelAppLogUtil.ABLogAppAction("jigsaw_reward_didshow_source", 1);
    }

    protected override void _ClickedSingleStateProp()
    {
        if (tray is null) Answer();
        else tray.WhenItRests(Answer);
    }

    private void Answer()
    {
        base._ClickedSingleStateProp();
        QelAppLogUtil.LogAppAction("jigsaw_tool_click", QelAppLogUtil.PLATFORM_ES, new Dictionary<string, object?> { ["type"] = "puzzle_props", ["status"] = 1 });
    }

    /// <summary>As soon as nothing else lies over the table.</summary>
    private static IEnumerator<Wait?> TellCounted(FixedPropView button)
    {
        for (float quiet = 0; quiet < Quiet; quiet = button.Owner.ActiveInScene && Turns.MayComeToTable ? quiet + Clock.Delta : 0)
        {
            yield return null;
            if (!button.Alive()) yield break;
        }

        QelPreferences.SetBool(ToldCounted, true);
        var style = PropPanel.GetPropPositionType() == PropPositionType.TopRight ? HintStyle.AtLeftBottom : HintStyle.AtLeftTop;
        ToolHint.Show(button.Transform, QelLanguage.GetTextWithId(5003321, "Hints are limited from now on.\nFinished puzzles bring new ones."), style, TimeToRead);
    }
}
