namespace QuietPieces.Game.Play;

/// <summary>The same choice for a picture that is begun: go on, or cut it anew.</summary>
public sealed class JigsawReSelectDifficultyControl : JigsawSelectDifficultyControl
{
    private JigsawReselectDifficultyView? _reselectDifficultyView;

    protected override string GetPrefabPath() => SelectDifficultyTemplates.Reselect;

    public override void OnCreated()
    {
        base.OnCreated();
        _reselectDifficultyView = panel.Get<JigsawReselectDifficultyView>();
        Report("jigsaw_reselect_difficulty_page_show");
    }

    protected override bool ReselectMode() => true;

    protected override void Refresh()
    {
        base.Refresh();
        _reselectDifficultyView?.Refresh(SelectedDifficulty, Begun);
    }

    protected override void Close()
    {
        base.Close();
        Report("jigsaw_reselect_difficulty_page_exit");
    }

    private void Report(string action) => QelAppLogUtil.LogAppAction(action, QelAppLogUtil.PLATFORM_ES, "pic_id", Record.PictureMeta.GetID());
}
