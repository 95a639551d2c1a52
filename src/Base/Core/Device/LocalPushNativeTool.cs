namespace QuietPieces.Base.Core;

/// <summary>Notifications of the system. Off: there is nothing to schedule, and nothing to ask.</summary>
public static class LocalPushNativeTool
{
    public const int LocalPushAuthorizationStatusUnknown = 0;
    public const int LocalPushAuthorizationStatusOn = 1;
    public const int LocalPushAuthorizationStatusOff = 2;

    public static int LocalPushAuthorizationStatus() => LocalPushAuthorizationStatusOff;

    public static void CheckAuthorizationStatus() { }

    public static void AddLocalPush(string title, string body, string pushId, string pushType, string pushTime, string imagePath, string picId, string topicId, string contentType) { }

    public static void RemoveAllLocalPush() { }

    public static string GetLocalPushInfo() => "";
}
