using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Base.Analytics;

/// <summary>How records are written, kept and sealed.</summary>
public static class DPUtils
{
    /// <summary>The folder is made when the first queue is.</summary>
    public static string GetFileRecordPath(string name)
    {
        string folder = Path.Combine(QelFileUtil.RootPersistentDataPath(), "DPFileLog");
        Directory.CreateDirectory(folder);
        return Path.Combine(folder, name + ".data");
    }

    /// <summary>What the collector reads: no initial value, and the letters of the key as they are.</summary>
    public static string GetEncryptContent(DPUploadItem item)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.ASCII.GetBytes(item.key);
        return Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(item.content), PaddingMode.PKCS7));
    }

    public static string GetEncryptHsa256String(DPUploadItem item) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(item.key), Encoding.UTF8.GetBytes(item.content)));

    /// <summary>The head, then the stored records, newest first. One that can't be read is left out and reported.</summary>
    public static string CombineESRecords(IReadOnlyDictionary<string, object?> header, string batchKey, List<string> records)
    {
        var events = new List<Dictionary<string, object?>>(records.Count);
        for (int i = records.Count - 1; i >= 0; i--)
        {
            string content = "";
            try
            {
                var item = DPRecordItem.Read(records[i]);
                content = item.content;
                events.Add(Stamped(RecordJson.Read(content), item.logtime));
            }
            catch (Exception e)
            {
                InvalidCatchReporter.Instance.SaveRecord("deadpool-There is a problem with this one:" + content, e);
            }
        }

        return Batch(header, batchKey, events);
    }

    /// <summary>One record alone, as a batch of one.</summary>
    public static string BuildESUploadContent(IReadOnlyDictionary<string, object?> header, string batchKey, Dictionary<string, object?> eContent) =>
        Batch(header, batchKey, [Stamped(eContent, Clock.UtcNow.ToEsString())]);

    private static Dictionary<string, object?> Stamped(Dictionary<string, object?> record, string time)
    {
        record["event_id"] = Guid.NewGuid().ToString();
        record["log_time"] = time;
        return record;
    }

    private static string Batch(IReadOnlyDictionary<string, object?> header, string batchKey, List<Dictionary<string, object?>> events) =>
        RecordJson.Write(new Dictionary<string, object?>(header) { [batchKey] = events });
}
