namespace QuietPieces.Base.Core;

/// <summary>Asks for permissions. A desktop needs none, so the way goes on at once.</summary>
public sealed class PermissionChecker : Singleton<PermissionChecker>
{
    public static void RequestLocalPushPermission() { }

    public void CheckStoragePermission(Action callback, Action? finished = null) => callback();
}
