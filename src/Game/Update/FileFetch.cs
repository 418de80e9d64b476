using System.Net;
using System.Net.Http.Headers;

namespace Dawnmere.Game;

/// <summary>Brings a file from a server onto the disk. It goes on where an earlier attempt stopped, gives up when the server
/// falls silent, and lets the file take its place only when it is whole and as listed. What another game on this machine is
/// fetching already comes once for both.</summary>
public sealed class FileFetch(string url, string path) : IWait, IDisposable
{
    private static readonly HttpClient Client = new(new SocketsHttpHandler { UseProxy = false, ConnectTimeout = TimeSpan.FromSeconds(10) })
    { Timeout = Timeout.InfiniteTimeSpan };

    internal const string PartExtension = ".part";
    private const string TurnExtension = ".turn";

    /// <summary>So many times a game looks whether another one gets on with a file, until that one has to have all of it.</summary>
    private const int MostLooks = 20;

    private readonly CancellationTokenSource _silence = new();
    private volatile bool _isGivenUp;
    private string _part = path + PartExtension;

    /// <summary>For how long a server may say nothing.</summary>
    public static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>What the list of files says. Without a sum nothing is continued: it could be another file by now.</summary>
    public FileFingerprint Listed { get; init; } = new(-1, "");

    public bool IsDone { get; private set; }

    /// <summary>Null after success.</summary>
    public string? Error { get; private set; }

    /// <summary>It failed because there is no room for it.</summary>
    public bool IsDiskFull { get; private set; }

    /// <summary>It failed because nobody answered.</summary>
    public bool IsAway { get; private set; }

    /// <summary>It came, but is not what the list says.</summary>
    public bool IsOther { get; private set; }

    /// <summary>What lies on the disk of it by now.</summary>
    public long Received { get; private set; }

    public float Progress => IsDone && Error == null ? 1 : Listed.Size > 0 ? Math.Min(1, (float)Received / Listed.Size) : 0;

    /// <summary>Where a server has a file. Names are escaped here alone: some signs would end the address.</summary>
    /// <param name="home">Ends with a slash.</param>
    /// <param name="form">No cache on the way may answer with another one; "" for any.</param>
    public static string Address(string home, string name, string form) =>
        home + string.Join('/', name.Split('/').Select(Uri.EscapeDataString)) + (form.Length > 0 ? "?v=" + Uri.EscapeDataString(form) : "");

    /// <summary>As Unix and Windows say it.</summary>
    internal static bool IsNoRoom(Exception error) => (error.HResult & 0xffff) is 28 or 112;

    /// <summary>Fetches on a thread of its own, or slow ones would hold up whoever reads a file; frame tasks can wait for it.</summary>
    public static FileFetch Start(string url, string path, FileFingerprint listed)
    {
        var fetch = new FileFetch(url, path) { Listed = listed };
        new Thread(() =>
        {
            var error = fetch.Run();
            GameLoop.Post(() => (fetch.Error, fetch.IsDone) = (error, true));
        })
        { IsBackground = true, Name = "download" }.Start();
        return fetch;
    }

    /// <summary>Deletes what a broken download has left, unless another game goes on with it.</summary>
    public static void DeletePart(string part)
    {
        try
        {
            using var turn = FileLock.Acquire(part + TurnExtension, TimeSpan.Zero);
            File.Delete(part);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.Log("cannot delete ", part, error.Message);
        }
    }

    /// <summary>Fetches on this thread.</summary>
    /// <returns>What went wrong, or null.</returns>
    public string? Run()
    {
        if (Listed.Size > FileIndex.LargestFile)
            return $"{Name} has {Listed.Size} bytes, which is too much for one file";
        try
        {
            using var turn = TakeTurn();
            var fault = Listed.IsKnown && File.Exists(path) && FindFault(path) == null ? null : Bring();
            if (fault == null && Listed.IsKnown)
                DownloadedFiles.Prove(path);
            return fault;
        }
        catch (OperationCanceledException)
        {
            IsAway = !_isGivenUp;
            return IsAway ? $"{Name}: the server fell silent" : $"{Name}: given up";
        }
        catch (Exception error) when (error is HttpRequestException or IOException or UnauthorizedAccessException or UriFormatException or
            InvalidOperationException or NotSupportedException)
        {
            IsDiskFull = IsNoRoom(error);
            IsAway = error is HttpRequestException { StatusCode: null };
            return $"{Name}: {error.Message}";
        }
    }

    /// <summary>Ends it; what has come stays for the next attempt.</summary>
    public void Dispose()
    {
        _isGivenUp = true;
        _silence.Cancel();
    }

    /// <summary>Addresses may carry keys in their query.</summary>
    private string Name => url.Split('?')[0];

    /// <summary>Another game works on the usual part, and does not get on.</summary>
    private bool IsAlone => _part != path + PartExtension;

    /// <summary>One game after the other works on a part. The other one may be in a world whose server sends a byte now and then: who would wait for that
    /// fetches the file for himself.</summary>
    private IDisposable TakeTurn()
    {
        while (true)
        {
            var before = Received;
            try
            {
                return FileLock.Acquire(_part + TurnExtension, IsAlone ? null : LongestSilence / 2, FollowOther);
            }
            catch (IOException) when (!IsAlone)
            {
                if (Received - before <= Listed.Size / MostLooks) _part = $"{path}.{Environment.ProcessId}{PartExtension}";
            }
        }
    }

    private string? Bring()
    {
        try
        {
            var isContinued = Listed.IsKnown && File.Exists(_part);
            Receive(isContinued);
            var fault = FindFault(_part);
            if (fault != null && isContinued)
            {
                // What lay there was another form of the file.
                Receive(false);
                fault = FindFault(_part);
            }
            IsOther = fault != null;
            if (fault != null)
                File.Delete(_part);
            else
                AtomicFile.Move(_part, path);
            return fault;
        }
        finally
        {
            // Nobody could go on with it.
            if (!Listed.IsKnown || IsAlone)
                DownLoadUtils.TryDeleteFile(_part);
        }
    }

    private void Receive(bool isContinued)
    {
        // Not to be appended to: a server that sends the whole file again begins at the front.
        using var file = new FileStream(_part, isContinued ? FileMode.OpenOrCreate : FileMode.Create, FileAccess.Write);
        file.Seek(0, SeekOrigin.End);
        if (isContinued && file.Length >= Listed.Size && Listed.Size >= 0)
            return;
        var request = new HttpRequestMessage(HttpMethod.Get, url);
        if (file.Length > 0)
            request.Headers.Range = new RangeHeaderValue(file.Length, null);
        Touch();
        using var answer = Client.Send(request, HttpCompletionOption.ResponseHeadersRead, _silence.Token);
        if (answer.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable && file.Length > 0)
            return; // there is no more of it
        answer.EnsureSuccessStatusCode();
        if (answer.StatusCode != HttpStatusCode.PartialContent && file.Length > 0)
            file.SetLength(0);
        Received = file.Length;
        using var body = answer.Content.ReadAsStream(_silence.Token);
        var buffer = new byte[64 << 10];
        for (int read; (read = Read(body, buffer)) > 0; Touch())
        {
            file.Write(buffer, 0, read);
            Received = file.Length;
            if (file.Length > (Listed.Size >= 0 ? Listed.Size : FileIndex.LargestFile))
                return;
        }
        file.Flush(flushToDisk: true);
    }

    /// <summary>Whose line breaks in the middle of the answer is as far away as who does not answer.</summary>
    private int Read(Stream body, byte[] buffer)
    {
        try
        {
            return body.ReadAsync(buffer, _silence.Token).AsTask().GetAwaiter().GetResult();
        }
        catch (IOException error)
        {
            throw new HttpRequestException(error.Message, error);
        }
    }

    private void Touch()
    {
        if (!_isGivenUp)
            _silence.CancelAfter(LongestSilence);
    }

    /// <summary>The other game brings it.</summary>
    private void FollowOther()
    {
        _silence.Token.ThrowIfCancellationRequested();
        if (new FileInfo(_part) is { Exists: true, Length: var length })
            Received = length;
    }

    private string? FindFault(string place)
    {
        using var file = File.OpenRead(place);
        return Listed.Size >= 0 && file.Length != Listed.Size ? $"{Name} has {file.Length} bytes instead of {Listed.Size}"
            : Listed.Fits(file) ? null : $"{Name} is not the file that was listed";
    }
}
