namespace Dawnmere.Game;

public delegate void HttpRespondHandler(HttpRespond respond);

/// <summary>A post that somebody wants sent: bytes, or else the fields of a form.</summary>
public sealed class HttpRequestParams
{
    public string? url;
    public HttpRespondHandler? callback;
    public Dictionary<string, string>? formData;
    public byte[]? postData;

    /// <summary>Goes along with a form for a server that wants to know who asks.</summary>
    public string? token;

    /// <summary>Seconds; 0 leaves it to the queue.</summary>
    public int timeout;

    /// <summary>Carried for channels that bring a network layer of their own.</summary>
    public bool useJavaHttp;
}

/// <summary>A post that was sent and has no answer yet.</summary>
public sealed class HttpRequest
{
    public string reqID = "";
    public string url = "";
    public HttpRespondHandler? callback;

    /// <summary>Real time, in seconds, at which it is given up.</summary>
    public double timeout;

    internal WebRequest? Running;
}

/// <summary>What came back.</summary>
public sealed class HttpRespond
{
    public byte[]? bytes;

    /// <summary>Null after success.</summary>
    public string? error;

    public string? text;
}
