using System.Collections.Concurrent;

namespace QuietPieces.Game.Tests;

/// <summary>Takes the records of a kit, in its place.</summary>
internal sealed class Listener(string id) : IDPRecordKit
{
    public ConcurrentQueue<Dictionary<string, object?>> Heard { get; } = [];

    public string Id => id;

    public void AddRecord(Dictionary<string, object?> content, OnBatchUploadCallback callback) => Heard.Enqueue(content);

    public void UploadImmediately(OnBatchUploadCallback callback) { }
}

internal static class Waiting
{
    /// <summary>For what another thread or a real server does: the game goes on in the meantime, at its real speed. Patient, because a busy machine is no fault.</summary>
    public static void Await(this HeadlessHost game, Func<bool> test, float atMost = 90)
    {
        for (var end = DateTime.UtcNow + TimeSpan.FromSeconds(atMost); !test(); Thread.Sleep(15))
        {
            if (DateTime.UtcNow > end) throw new TimeoutException($"Not true after {atMost} s");
            game.Step();
        }
    }
}
