using System.Net;
using System.Net.Sockets;

namespace QuietPieces.Serving;

/// <summary>Everything that the game asks of a server, on this computer alone. A test changes and breaks its answers, a person types at it.</summary>
public sealed class LocalServer : IDisposable
{
    private readonly HttpListener _listener;
    private readonly List<Asked> _asked = [];
    private readonly Dictionary<string, Fault> _faults = [];
    private readonly IServed[] _served;
    private volatile bool _closed;

    /// <summary>On any free port, unless one is named.</summary>
    public LocalServer(int? port = null, params IServed[] served)
    {
        _served = served;
        (_listener, Address) = Open(port);
        foreach (var each in served) each.Begin(Address);
        _ = Listen();
    }

    /// <summary>Any thread: a request, and how it was answered.</summary>
    public event Action<Asked, Answer>? Answered;

    /// <summary>Without a slash at its end.</summary>
    public string Address { get; }

    /// <summary>Since the last question, in their order: "GET /config/config_index.json".</summary>
    public string[] TakeAsked()
    {
        lock (_asked)
        {
            string[] all = [.. _asked.Select(static a => $"{a.Method} {a.Path}")];
            _asked.Clear();
            return all;
        }
    }

    public T Get<T>() where T : IServed => _served.OfType<T>().First();

    public void Break(string path, Fault fault)
    {
        lock (_faults) _faults[path] = fault;
    }

    public void Mend()
    {
        lock (_faults) _faults.Clear();
    }

    /// <summary>What a typed line did, in words.</summary>
    public string Take(string line)
    {
        foreach (var served in _served)
        {
            if (served.Take(line) is { } done) return done;
        }

        return "Nobody understands that";
    }

    /// <summary>
    /// From now on nobody gets an answer. The listener itself stays: when somebody asks in the very moment in which it closes, it may hang for
    /// ever, and every later one with it.
    /// </summary>
    public void Dispose() => _closed = true;

    private static (HttpListener, string) Open(int? port)
    {
        while (true)
        {
            string address = $"http://127.0.0.1:{port ?? FreePort()}";
            var listener = new HttpListener();
            listener.Prefixes.Add(address + "/");
            try
            {
                listener.Start();
                return (listener, address);
            }
            catch (Exception e) when (port is null && e is HttpListenerException or SocketException)
            {
                // Somebody else was quicker with this port.
            }
        }
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task Listen()
    {
        while (_listener.IsListening)
        {
            try
            {
                _ = Serve(await _listener.GetContextAsync());
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or InvalidOperationException)
            {
                // Closed, or somebody hung up.
            }
        }
    }

    private async Task Serve(HttpListenerContext context)
    {
        try
        {
            if (_closed)
            {
                context.Response.Abort();
                return;
            }

            using var body = new MemoryStream();
            await context.Request.InputStream.CopyToAsync(body);
            var headers = context.Request.Headers;
            var asked = new Asked(context.Request.HttpMethod, Uri.UnescapeDataString(context.Request.Url!.AbsolutePath),
                headers.AllKeys.OfType<string>().ToDictionary(static key => key, key => headers[key] ?? "", StringComparer.OrdinalIgnoreCase), body.ToArray());
            lock (_asked) _asked.Add(asked);
            Fault? fault;
            lock (_faults) _faults.TryGetValue(asked.Path, out fault);
            fault ??= new Fault();
            if (double.IsPositiveInfinity(fault.Late)) await Mended(asked.Path);
            else if (fault.Late > 0) await Task.Delay(TimeSpan.FromSeconds(fault.Late));
            var answer = fault.Status != 200 ? Answer.Text("<html>It doesn't work today</html>", fault.Status) : AnswerOf(asked);
            if (fault.Location is { } elsewhere) answer.Headers["Location"] = elsewhere;
            Answered?.Invoke(asked, answer);
            await Send(context.Response, answer, fault.CutAt);
        }
        catch (Exception e) when (e is IOException or HttpListenerException or ObjectDisposedException or InvalidOperationException)
        {
            // Whoever asked has gone.
        }
    }

    private async Task Mended(string path)
    {
        while (true)
        {
            lock (_faults)
            {
                if (!_faults.ContainsKey(path)) return;
            }

            await Task.Delay(20);
        }
    }

    private Answer AnswerOf(Asked asked)
    {
        foreach (var served in _served)
        {
            if (served.Answer(asked) is { } answer) return answer;
        }

        return Answer.NotFound;
    }

    private static async Task Send(HttpListenerResponse response, Answer answer, int? cutAt)
    {
        (response.StatusCode, response.ContentType, response.ContentLength64) = (answer.Status, answer.Type, answer.Body.Length);
        foreach (var (name, value) in answer.Headers) response.Headers[name] = value;
        if (cutAt is { } end && end < answer.Body.Length)
        {
            await response.OutputStream.WriteAsync(answer.Body.AsMemory(0, end));
            await response.OutputStream.FlushAsync();
            response.Abort();
            return;
        }

        await response.OutputStream.WriteAsync(answer.Body);
        response.Close();
    }
}
