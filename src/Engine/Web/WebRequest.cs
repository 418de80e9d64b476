namespace Dawnmere.Engine;

/// <summary>One request to a web address or a local file. Frame tasks can wait for it.</summary>
[Pending]
public sealed class WebRequest : IWait, IDisposable
{
    public string Url { get; private init; } = "";

    public bool IsDone { get; private set; }

    /// <summary>Part of the answer that has arrived, 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>Null after success, else what went wrong, in words.</summary>
    public string? Error { get; private set; }

    /// <summary>The server answered, but with a refusal.</summary>
    public bool IsHttpError { get; private set; }

    /// <summary>The server could not be reached, or the file is not there.</summary>
    public bool IsNetworkError { get; private set; }

    public int StatusCode { get; private set; }

    public byte[] Bytes { get; private set; } = [];

    public string Text => System.Text.Encoding.UTF8.GetString(Bytes);

    /// <summary>Fetches an http or https address, a "file://" one, or a plain path. Local files are complete at once.</summary>
    public static WebRequest Get(string url) => new() { Url = url, IsDone = true, Error = "not built", IsNetworkError = true };

    /// <summary>Fetches straight into a file: into a temporary one first, renamed when all has come.</summary>
    public static WebRequest Download(string url, string path) => Get(url);

    public static WebRequest Post(string url, byte[] body, string contentType = "application/octet-stream") => Get(url);

    public static WebRequest Post(string url, IReadOnlyDictionary<string, string> form) => Get(url);

    /// <summary>Ends it; an answer still on its way is dropped.</summary>
    public void Dispose()
    {
    }
}
