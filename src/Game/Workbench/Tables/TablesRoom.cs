namespace QuietPieces.Game.Workbench;

/// <summary>The editor of the tables, as it lies over the running game.</summary>
public sealed class TablesRoom : Room
{
    public override void Build(SceneObject page)
    {
        if (!QelXMaster.IsInitializeFinished)
        {
            QelXMaster.SetConfigMapper(RowTypes.Config);
            QelXMaster.SetCmsMapper(RowTypes.Cms);
            QelXMaster.Initialize(null);
        }

        page.Button("Tables", 700, 140, DebugPagesRoom.Open<DebugMockUI>).Top(300);
        DebugPagesRoom.Open<DebugMockUI>();
    }
}
