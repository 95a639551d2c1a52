namespace QuietPieces.Base.Analytics;

/// <summary>Takes one kind of records. Everything here is called on the worker's thread.</summary>
public interface IDPRecordKit
{
    string Id { get; }

    void AddRecord(Dictionary<string, object?> content, OnBatchUploadCallback callback);

    /// <summary>All that wait.</summary>
    void UploadImmediately(OnBatchUploadCallback callback);
}

/// <summary>What a kit wants to have sent.</summary>
public delegate void OnBatchUploadCallback(string url, string key, IReadOnlyDictionary<string, string>? headersDict, string content);
