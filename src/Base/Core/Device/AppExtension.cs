namespace QuietPieces.Base.Core;

/// <summary>The occasions at which the product may add to a report.</summary>
public enum EventChance
{
    PageShow,
}

/// <summary>May change the fields or put others in their place.</summary>
public delegate void ReportEventDelegate(object? extraInfos, ref Dictionary<string, object?> data);

public static class AppExtension
{
    private static readonly Dictionary<EventChance, List<ReportEventDelegate>> reportEventDelegates = [];

    static AppExtension() => Statics.OnReset(reportEventDelegates.Clear);

    public static void AddReportEvent(EventChance eventChance, ReportEventDelegate reportEventDelegate)
    {
        if (!reportEventDelegates.TryGetValue(eventChance, out var delegates)) reportEventDelegates[eventChance] = delegates = [];
        delegates.Add(reportEventDelegate);
    }

    public static void LogEvent(EventChance eventChance, object? extraInfos, ref Dictionary<string, object?> data)
    {
        foreach (var each in reportEventDelegates.GetValueOrDefault(eventChance) ?? [])
        {
            try
            {
                each(extraInfos, ref data);
            }
            catch (Exception e)
            {
                Engine.Log.Error(e.ToString());
            }
        }
    }
}
