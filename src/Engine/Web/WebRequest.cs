using System.Net;
using System.Net.Http.Headers;

namespace Dawnmere.Engine;

/// <summary>One request to a web address or a local file. Frame tasks can wait for it; local files are complete at once.</summary>
public sealed class WebRequest : IWait, IDisposable
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        // The realm is often on this machine, and is played over a line of its own in any case: what only a proxy reaches is of no use.
        UseProxy = false,
        ConnectTimeout = TimeSpan.FromSeconds(15),
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>All of an answer is kept in memory, so none may go on for ever: what services say to a post, and files.</summary>
    private const int MaxReplyBytes = 4 << 20, MaxDocumentBytes = 8 << 20, MaxFileBytes = 256 << 20;

    private readonly CancellationTokenSource _cancel = new();
    private volatile bool _isCancelled;
    private int _maxBytes = MaxReplyBytes;
    private DateTime _deadline = DateTime.MaxValue;
    private string? _text;
    private Bundle? _bundle;

    private WebRequest(string url) => Url = url;

    /// <summary>For how long a server may say nothing.</summary>
    public static TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(30);

    /// <summary>How long a document may take. A server that sends a byte now and then is never silent.</summary>
    public static TimeSpan DocumentTimeout { get; set; } = TimeSpan.FromMinutes(1);

    public string Url { get; }

    public bool IsDone { get; private set; }

    /// <summary>Part of the answer that has arrived, 0 to 1; stays 0 while the length is unknown.</summary>
    public float Progress { get; private set; }

    /// <summary>Bytes that have arrived.</summary>
    public long Received { get; private set; }

    /// <summary>Null after success, else what went wrong, in words.</summary>
    public string? Error { get; private set; }

    /// <summary>The server answered, but with a refusal.</summary>
    public bool IsHttpError { get; private set; }

    /// <summary>The server could not be reached, or the file is not there.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The server could be reached, but said nothing more.</summary>
    public bool IsTimeOut { get; private set; }

    public int StatusCode { get; private set; }

    /// <summary>The answer.</summary>
    public byte[] Bytes { get; private set; } = [];

    public string Text => _text ??= System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    /// <summary>The answer as a bundle, when it is one; opened at the first reading.</summary>
    public Bundle? Bundle => _bundle ??= Bundle.LooksLikeBundle(Bytes) ? Bundle.Open(Bytes, Path.GetFileName(Url)) : null;

    /// <summary>Fetches an http or https address, a "file://" one, or a plain path.</summary>
    public static WebRequest Get(string url) => LocalPath(url) is { } file ? new WebRequest(url).ReadFile(file) : GetRemote(url);

    /// <summary>Fetches an address that a server named: a web address, and no file of this machine.</summary>
    public static WebRequest GetRemote(string url) => new WebRequest(url) { _maxBytes = MaxFileBytes }.Start(HttpMethod.Get, null);

    /// <summary>The same for what the player waits for, and what is read at once between two frames.</summary>
    public static WebRequest GetDocument(string url) =>
        new WebRequest(url) { _maxBytes = MaxDocumentBytes, _deadline = DateTime.UtcNow + DocumentTimeout }.Start(HttpMethod.Get, null);

    public static WebRequest Post(string url, byte[] body, string contentType = "application/octet-stream")
    {
        var content = new ByteArrayContent(body);
        content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        return new WebRequest(url).Start(HttpMethod.Post, content);
    }

    /// <param name="token">Proves to the server who asks.</param>
    public static WebRequest Post(string url, IReadOnlyDictionary<string, string> form, string? token = null) =>
        new WebRequest(url).Start(HttpMethod.Post, new FormUrlEncodedContent(form), token);

    /// <summary>Ends it; an answer still on its way is dropped.</summary>
    public void Dispose()
    {
        _isCancelled = true;
        if (!IsDone)
            _cancel.Cancel();
    }

    private WebRequest Start(HttpMethod method, HttpContent? body, string? token = null)
    {
        if (Uri.TryCreate(Url, UriKind.Absolute, out var address) && address.Scheme is "http" or "https")
        {
            var message = new HttpRequestMessage(method, address) { Content = body };
            if (!string.IsNullOrEmpty(token)) message.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
            // On another thread from the start: looking up a server may take its time.
            _ = Task.Run(() => Send(message));
        }
        else
            Fail($"\"{Url}\" is no address", network: true);
        return this;
    }

    private static string? LocalPath(string url)
    {
        if (url.StartsWith("file://", StringComparison.OrdinalIgnoreCase))
        {
            // "file:///" and one slash more both occur before absolute paths; a drive letter stands without any.
            var path = Uri.UnescapeDataString(url[7..].Split('?')[0]).TrimStart('/');
            return path.Length > 1 && path[1] == ':' ? path : "/" + path;
        }
        return url.Length > 0 && !url.Contains("://", StringComparison.Ordinal) ? url : null;
    }

    private WebRequest ReadFile(string path)
    {
        try
        {
            Bytes = File.ReadAllBytes(path);
            IsDone = true;
            Progress = 1;
            StatusCode = 200;
            Received = Bytes.Length;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Fail(error.Message, network: true);
        }
        return this;
    }

    private async Task Send(HttpRequestMessage message)
    {
        try
        {
            Touch();
            using var answer = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, _cancel.Token).ConfigureAwait(false);
            var length = answer.Content.Headers.ContentLength;
            using var target = new MemoryStream();
            using (var source = await answer.Content.ReadAsStreamAsync(_cancel.Token).ConfigureAwait(false))
            {
                var buffer = new byte[64 * 1024];
                int read;
                while ((read = await source.ReadAsync(buffer, _cancel.Token).ConfigureAwait(false)) > 0)
                {
                    Touch();
                    target.Write(buffer, 0, read);
                    Received += read;
                    if (Received > _maxBytes)
                        throw new IOException($"the answer is longer than {_maxBytes} bytes");
                    if (length > 0)
                        Progress = (float)Received / length.Value;
                }
            }
            if (length is { } expected && target.Length < expected)
                throw new IOException($"the answer was cut off after {target.Length} of {expected} bytes");
            Bytes = target.ToArray();
            StatusCode = (int)answer.StatusCode;
            if (answer.IsSuccessStatusCode)
                Finish(null);
            else
                Finish($"{Host()} answered {StatusCode} {answer.ReasonPhrase}", http: true);
        }
        catch (OperationCanceledException)
        {
            IsTimeOut = !_isCancelled;
            Finish(_isCancelled ? "given up" : $"{Host()} fell silent", network: true);
        }
        catch (Exception error)
        {
            // Whatever it was (a damaged archive in the answer, no room on the disk), somebody waits for the end.
            Finish($"{Host()}: {error.Message}", network: true);
        }

        // Addresses may carry keys in their query: only the host goes into messages.
        string Host() => message.RequestUri!.Host;

        void Touch()
        {
            if (!_isCancelled)
                _cancel.CancelAfter(_deadline - DateTime.UtcNow is var left && left < IdleTimeout ? left > TimeSpan.Zero ? left : TimeSpan.Zero : IdleTimeout);
        }
    }

    /// <summary>Lets the main thread see the end between two frames.</summary>
    private void Finish(string? error, bool network = false, bool http = false) => GameLoop.Post(() =>
    {
        Error = error;
        IsNetworkError = network;
        IsHttpError = http;
        Progress = error == null ? 1 : Progress;
        IsDone = true;
    });

    private void Fail(string error, bool network) => (Error, IsNetworkError, IsDone) = (error, network, true);
}
