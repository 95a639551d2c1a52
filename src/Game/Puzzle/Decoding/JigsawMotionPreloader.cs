namespace QuietPieces.Game.Puzzle;

/// <summary>Sounds and effects of the play page, ready before it opens.</summary>
public sealed class JigsawMotionPreloader : Preloader
{
    private static readonly string[] ToolMotions =
        ["zun_click_manual_tool_feedback_1", "zun_use_tools_click_feedback", "zun_click_manual_tool_feedback_2", "zun_use_tools_move_to_area"];

    private readonly MotionGroup _group = new("JigsawMotionPreloader");

    public override FloatVariable Progress => _group.Progress;

    public override void Preload(PictureMeta picture, Action? finished)
    {
        if (finished is not null) _group.Complete.Subscribe(finished);
        if (JigsawRepository.ZunManualToolSwitch)
        {
            string bar = JigsawRepository.IsJigsawLightToolUI ? "_3" : DataManager.Instance.IsRescuePictures(picture.GetID()) ? "_2" : "";
            _group.AddMotion("zun_jigsaw_manual_tool_ui" + bar, null);
            foreach (string motion in ToolMotions) _group.AddMotion(motion, null);
        }

        foreach (var motion in AudioManager.Instance.GetJigsawPreloadMotion()) _group.AddMotion(motion.MotionName, motion.MotionCallback);
        _group.Start();
    }

    public override void Abort() => _group.Abort();
}
