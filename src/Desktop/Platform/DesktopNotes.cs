using System.Collections.Concurrent;
using Tmds.DBus.Protocol;

namespace QuietPieces.Desktop;

/// <summary>Notes that stand on the desktop, shown by its own notification service. The connection is made with the first one.</summary>
internal sealed class DesktopNotes(string? bus = null) : IDisposable
{
    private const string Service = "org.freedesktop.Notifications", Place = "/org/freedesktop/Notifications";
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);
    private readonly ConcurrentDictionary<uint, string> _payloads = [];
    private DBusConnection? _connection;

    /// <summary>Any thread.</summary>
    public event Action<string> Clicked = delegate { };

    /// <summary>The player put one away, or it went by itself. Any thread.</summary>
    public event Action Closed = delegate { };

    /// <summary>Windows and macOS want a registered or signed application for this.</summary>
    public static bool AreThere => OperatingSystem.IsLinux() && !string.IsNullOrEmpty(DBusAddress.Session);

    /// <summary>False, with one line in the log, where the system can't show it.</summary>
    public async Task<bool> Show(string title, string text, string picture, string payload)
    {
        try
        {
            await Send(title, text, picture, payload).WaitAsync(Patience).ConfigureAwait(false);
            return true;
        }
        catch (Exception e) when (
            e is DBusExceptionBase or TimeoutException or IOException or InvalidOperationException or System.Net.Sockets.SocketException)
        {
            Log.Warning($"No notification can be shown: {e.Message}");
            return false;
        }
    }

    public void Dispose() => _connection?.Dispose();

    private static MessageBuffer Message(DBusConnection connection, string title, string text, string picture)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Place, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Quiet Pieces");
        writer.WriteUInt32(0);
        writer.WriteString("");
        writer.WriteString(title);
        writer.WriteString(text);
        // The one that a click on the note itself means.
        writer.WriteArray(new[] { "default", "Open" });
        var hints = new Dictionary<string, VariantValue> { ["desktop-entry"] = "quiet-pieces" };
        if (picture.Length > 0) hints["image-path"] = new Uri(picture).AbsoluteUri;
        writer.WriteDictionary(hints);
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }

    private async Task Send(string title, string text, string picture, string payload)
    {
        var connection = _connection ??= await Connect().ConfigureAwait(false);
        uint id = await connection.CallMethodAsync(Message(connection, title, text, picture), static (message, _) =>
            message.GetBodyReader().ReadUInt32(), null)
            .ConfigureAwait(false);
        _payloads[id] = payload;
    }

    private async Task<DBusConnection> Connect()
    {
        var connection = new DBusConnection(bus ?? DBusAddress.Session ?? throw new InvalidOperationException("this desktop has no session bus"));
        await connection.ConnectAsync().ConfigureAwait(false);
        await Watch("ActionInvoked", id =>
        {
            if (_payloads.TryRemove(id, out string? payload)) Clicked(payload);
        }).ConfigureAwait(false);
        await Watch("NotificationClosed", id =>
        {
            if (_payloads.TryRemove(id, out _)) Closed();
        }).ConfigureAwait(false);
        return connection;

        // Both signals begin with the number of the note.
        ValueTask<IDisposable> Watch(string signal, Action<uint> then) => connection.WatchSignalAsync(
            Service, Place, Service, signal, static (message, _) => message.GetBodyReader().ReadUInt32(),
            (Notification<uint> said) =>
            {
                if (said.HasValue) then(said.Value);
            }, ObserverFlags.None, false, null);
    }
}
