using System.Net;
using System.Net.Http.Headers;

namespace Dawnmere.Engine;

/// <summary>An HTTP request, or the reading of a local file. Coroutines can wait for it. Local files are complete at once.</summary>
public sealed class WebRequest : IWait, IDisposable
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler
    {
        AutomaticDecompression = DecompressionMethods.All,
        // No proxy: the game's server may run on this computer, and the game connects to it directly anyway.
        UseProxy = false,
        ConnectTimeout = TimeSpan.FromSeconds(15),
    })
    { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Size limits for answers, because they are kept in memory: for POST requests, documents and files.</summary>
    private const int MaxReplyBytes = 4 << 20, MaxDocumentBytes = 8 << 20, MaxFileBytes = 256 << 20;

    private readonly CancellationTokenSource _cancel = new();
    private volatile bool _isCancelled;
    private int _maxBytes = MaxReplyBytes;
    private DateTime _deadline = DateTime.MaxValue;
    private string? _text;
    private Bundle? _bundle;

    private WebRequest(string url) => Url = url;

    /// <summary>How long to wait while the server sends nothing.</summary>
    public static TimeSpan IdleTimeout { get; set; } = TimeSpan.FromSeconds(30);

    /// <summary>How long a document may take in total. Without it a server could keep the request open for ever by sending a byte now and
    /// then.</summary>
    public static TimeSpan DocumentTimeout { get; set; } = TimeSpan.FromMinutes(1);

    public string Url { get; }

    public bool IsDone { get; private set; }

    /// <summary>Fraction of the answer received, from 0 to 1. Stays 0 until the end if the length is unknown.</summary>
    public float Progress { get; private set; }

    /// <summary>Number of bytes received.</summary>
    public long Received { get; private set; }

    /// <summary>Describes what went wrong. Null after success.</summary>
    public string? Error { get; private set; }

    /// <summary>Whether the server answered with an error status.</summary>
    public bool IsHttpError { get; private set; }

    /// <summary>Whether no complete answer came, or the file could not be read.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>Whether the connection timed out.</summary>
    public bool IsTimeOut { get; private set; }

    public int StatusCode { get; private set; }

    /// <summary>The answer.</summary>
    public byte[] Bytes { get; private set; } = [];

    public string Text => _text ??= System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');

    /// <summary>The answer as a bundle, or null if it is none. Opened when first read.</summary>
    public Bundle? Bundle => _bundle ??= Bundle.LooksLikeBundle(Bytes) ? Bundle.Open(Bytes, Path.GetFileName(Url)) : null;

    /// <summary>Requests an http or https address, or reads a "file://" address or a plain path.</summary>
    public static WebRequest Get(string url) => LocalPath(url) is { } file ? new WebRequest(url).ReadFile(file) : GetRemote(url);

    /// <summary>Requests an address that came from a server. Refuses local files.</summary>
    public static WebRequest GetRemote(string url) => new WebRequest(url) { _maxBytes = MaxFileBytes }.Start(HttpMethod.Get, null);

    /// <summary>Like <see cref="GetRemote"/>, with lower limits for size and time. For documents that the player waits for.</summary>
    public static WebRequest GetDocument(string url) =>
        new WebRequest(url) { _maxBytes = MaxDocumentBytes, _deadline = DateTime.UtcNow + DocumentTimeout }.Start(HttpMethod.Get, null);

    public static WebRequest Post(string url, byte[] body, string contentType = "application/octet-stream")
    {
        var content = new ByteArrayContent(body);
        content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        return new WebRequest(url).Start(HttpMethod.Post, content);
    }

    /// <param name="token">Bearer token that identifies the user.</param>
    public static WebRequest Post(string url, IReadOnlyDictionary<string, string> form, string? token = null) =>
        new WebRequest(url).Start(HttpMethod.Post, new FormUrlEncodedContent(form), token);

    /// <summary>Cancels the request. An answer that arrives later is ignored.</summary>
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
            // On another thread from the start, because the DNS lookup may block.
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
            // Absolute paths may follow two or three slashes. Windows paths start with a drive letter.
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
        // Log only the host, because the query may contain keys.
        var host = message.RequestUri!.Host;
        try
        {
            ResetTimeout();
            const HttpCompletionOption withoutBody = HttpCompletionOption.ResponseHeadersRead;
            using var answer = await Client.SendAsync(message, withoutBody, _cancel.Token).ConfigureAwait(false);
            Bytes = await ReadBody(answer).ConfigureAwait(false);
            StatusCode = (int)answer.StatusCode;
            if (answer.IsSuccessStatusCode)
                Finish(null);
            else
                Finish($"{host} answered {StatusCode} {answer.ReasonPhrase}", http: true);
        }
        catch (OperationCanceledException)
        {
            IsTimeOut = !_isCancelled;
            Finish(_isCancelled ? "cancelled" : $"{host}: timeout", network: true);
        }
        catch (Exception error)
        {
            // Any other error must complete the request as well, because code waits for it.
            Finish($"{host}: {error.Message}", network: true);
        }
    }

    private async Task<byte[]> ReadBody(HttpResponseMessage answer)
    {
        var length = answer.Content.Headers.ContentLength;
        using var body = new MemoryStream();
        using var source = await answer.Content.ReadAsStreamAsync(_cancel.Token).ConfigureAwait(false);
        var buffer = new byte[64 * 1024];
        int read;
        while ((read = await source.ReadAsync(buffer, _cancel.Token).ConfigureAwait(false)) > 0)
        {
            ResetTimeout();
            body.Write(buffer, 0, read);
            Received += read;
            if (Received > _maxBytes)
                throw new IOException($"the answer is longer than {_maxBytes} bytes");
            if (length > 0)
                Progress = (float)Received / length.Value;
        }
        if (length is { } expected && body.Length < expected)
            throw new IOException($"the answer was cut off after {body.Length} of {expected} bytes");
        return body.ToArray();
    }

    private void ResetTimeout()
    {
        if (_isCancelled)
            return;
        var left = _deadline - DateTime.UtcNow;
        if (left < TimeSpan.Zero)
            left = TimeSpan.Zero;
        _cancel.CancelAfter(left < IdleTimeout ? left : IdleTimeout);
    }

    /// <summary>Completes the request on the main thread, in the next frame.</summary>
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
