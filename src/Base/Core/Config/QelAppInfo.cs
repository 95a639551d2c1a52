namespace QuietPieces.Base.Core;

/// <summary>The editions of the framework. Their numbers stand in shipped files.</summary>
public enum ProjectID
{
    Vantor01 = 0,
    Vantor02 = 1,
    Vantor03 = 2,
    Vantor05 = 4,
    Vantor06 = 5,
    Vantor07 = 6,
}

/// <summary>What this build is, and what it logs. Ships as a file.</summary>
public sealed record QelAppInfo
{
    public int GameVersion { get; init; } = 1;

    public bool RuntimeDebug { get; init; }

    public bool NeedESEncrypt { get; init; }

    public QelLogType LogLevel { get; init; } = QelLogType.Warning;

    public QelLogImpl[] LogImpls { get; init; } = [QelLogImpl.EngineLog, QelLogImpl.FileLog];

    public int DPMaxRecordCount { get; init; } = 30000;

    public int ESBatchCount { get; init; } = 20;

    public bool ShouldRemoveAd { get; init; }

    public ProjectID Product { get; init; } = ProjectID.Vantor05;
}

/// <summary>A line of the file with the addresses.</summary>
public sealed class QelAppEnv
{
    public string key { get; set; } = "";

    public string value { get; set; } = "";
}
