namespace QuietPieces.Game.Workbench;

/// <summary>A report about this moment, with its picture.</summary>
public sealed class JiraReporterUI : BaseUI
{
    private JiraReporter _reporter = null!;

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.TestPanel;

    protected override string GetPrefabPath() => JiraReporter.Path;

    public override void OnCreated()
    {
        base.OnCreated();
        _reporter = Part<JiraReporter>();
    }

    public override void OnWillAppear()
    {
        base.OnWillAppear();
        _reporter.SetScreenImage(_param is [Texture picture, ..] ? picture : null);
    }
}
