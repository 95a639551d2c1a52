namespace QuietPieces.Game.Workbench;

// Places for a developer's own experiments. Nothing happens in them.

public sealed class DebugFileSystemTester : Component;

public sealed class DebugIOSIcon : Component;

public sealed class SlowScript : Component
{
    [Setting] public int level = 1;
    [Setting] public bool isEnable;
}
