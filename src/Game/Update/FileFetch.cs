using System.Net;
using System.Net.Http.Headers;

namespace Dawnmere.Game;

/// <summary>Downloads one file. It resumes an interrupted download, ends when the server is silent for too long, and replaces the old file
/// only with a complete one that has the listed checksum.</summary>
/// <param name="path">Where the file is stored.</param>
/// <param name="listed">Size and checksums from the list of files.</param>
public sealed class FileFetch(string url, string path, FileFingerprint listed) : IWait, IDisposable
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler { UseProxy = false, ConnectTimeout = TimeSpan.FromSeconds(10) })
    { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource _cancel = new();
    private readonly string _part = path + ".part";
    private volatile bool _isCancelled;

    /// <summary>How long the server may send nothing.</summary>
    public static TimeSpan SilenceTimeout { get; set; } = TimeSpan.FromSeconds(10);

    public FileFingerprint Listed => listed;

    public bool IsDone { get; private set; }

    /// <summary>Null after success.</summary>
    public string? Error { get; private set; }

    public bool IsDiskFull { get; private set; }

    /// <summary>Whether the server could not be reached, or the connection broke.</summary>
    public bool IsAway { get; private set; }

    /// <summary>Bytes on the disk.</summary>
    public long Received { get; private set; }

    public float Progress => IsDone && Error == null ? 1 : listed.Size > 0 ? Math.Min(1, (float)Received / listed.Size) : 0;

    /// <summary>The URL without its query, which may hold keys.</summary>
    private string Name => url.Split('?')[0];

    /// <summary>Returns the URL of a file on the server. Characters such as '#' and '?' in its name are escaped.</summary>
    /// <param name="home">Ends with a slash.</param>
    /// <param name="version">Makes caches fetch a new version of the file; may be "".</param>
    public static string Address(string home, string name, string version)
    {
        var address = home + string.Join('/', name.Split('/').Select(Uri.EscapeDataString));
        return version.Length > 0 ? $"{address}?v={Uri.EscapeDataString(version)}" : address;
    }

    /// <summary>Whether the error means that the disk is full, on Unix or Windows.</summary>
    internal static bool IsNoRoom(Exception error) => (error.HResult & 0xffff) is 28 or 112;

    /// <summary>Starts the download on a thread of its own. Coroutines can wait for it.</summary>
    public static FileFetch Start(string url, string path, FileFingerprint listed)
    {
        var fetch = new FileFetch(url, path, listed);
        new Thread(() =>
        {
            var error = fetch.Run();
            GameLoop.Post(() => (fetch.Error, fetch.IsDone) = (error, true));
        })
        { IsBackground = true, Name = "download" }.Start();
        return fetch;
    }

    /// <summary>Downloads the file on this thread.</summary>
    /// <returns>The error, or null.</returns>
    public string? Run()
    {
        try
        {
            // Another game on this machine may be downloading the same file.
            using var turn = FileLock.Acquire(_part + ".turn", onWaiting: FollowOther);
            if (File.Exists(path) && FindFault(path) == null)
                return null;
            var isResumed = File.Exists(_part);
            Receive();
            if (isResumed && FindFault(_part) != null)
            {
                // The part belonged to another version of the file.
                File.Delete(_part);
                Receive();
            }
            if (FindFault(_part) is { } fault)
            {
                File.Delete(_part);
                return fault;
            }
            AtomicFile.Move(_part, path);
            return null;
        }
        catch (OperationCanceledException)
        {
            IsAway = !_isCancelled;
            return $"{Name}: {(IsAway ? "the server sends nothing" : "cancelled")}";
        }
        catch (Exception error) when (error is HttpRequestException or IOException or UnauthorizedAccessException or UriFormatException or
            InvalidOperationException or NotSupportedException)
        {
            IsDiskFull = IsNoRoom(error);
            IsAway = error is HttpRequestException { StatusCode: null };
            return $"{Name}: {error.Message}";
        }
    }

    /// <summary>Cancels the download. The next one resumes it.</summary>
    public void Dispose()
    {
        _isCancelled = true;
        _cancel.Cancel();
    }

    private void Receive()
    {
        var part = new FileInfo(_part);
        var start = part.Exists ? part.Length : 0;
        if (start >= listed.Size && part.Exists)
            return;
        var request = new HttpRequestMessage(HttpMethod.Get, url);
        if (start > 0)
            request.Headers.Range = new RangeHeaderValue(start, null);
        RestartTimeout();
        using var answer = Client.Send(request, HttpCompletionOption.ResponseHeadersRead, _cancel.Token);
        if (answer.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable)
            return;
        answer.EnsureSuccessStatusCode();
        // Some servers ignore the requested range and send the file from its beginning. Then begin the file again.
        var mode = answer.StatusCode == HttpStatusCode.PartialContent ? FileMode.Append : FileMode.Create;
        using var file = new FileStream(_part, mode, FileAccess.Write);
        using var body = answer.Content.ReadAsStream(_cancel.Token);
        var buffer = new byte[64 << 10];
        for (int read; file.Length <= listed.Size && (read = Read(body, buffer)) > 0; RestartTimeout())
        {
            file.Write(buffer, 0, read);
            Received = file.Length;
        }
        file.Flush(flushToDisk: true);
    }

    /// <summary>A connection that breaks is reported like a server that cannot be reached.</summary>
    private int Read(Stream body, byte[] buffer)
    {
        try
        {
            return body.ReadAsync(buffer, _cancel.Token).AsTask().GetAwaiter().GetResult();
        }
        catch (IOException error)
        {
            throw new HttpRequestException(error.Message, error);
        }
    }

    private void RestartTimeout()
    {
        if (!_isCancelled)
            _cancel.CancelAfter(SilenceTimeout);
    }

    private void FollowOther()
    {
        _cancel.Token.ThrowIfCancellationRequested();
        if (new FileInfo(_part) is { Exists: true, Length: var length })
            Received = length;
    }

    private string? FindFault(string file)
    {
        using var content = File.OpenRead(file);
        return content.Length != listed.Size ? $"{Name} has {content.Length} bytes instead of {listed.Size}"
            : listed.Fits(content) ? null : $"{Name} has another checksum than listed";
    }
}
