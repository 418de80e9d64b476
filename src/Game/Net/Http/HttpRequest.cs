namespace Dawnmere.Game;

public delegate void HttpRespondHandler(HttpRespond respond);

/// <summary>A POST request to be sent: bytes, or otherwise the fields of a form.</summary>
public sealed class HttpRequestParams
{
    public string? url;
    public HttpRespondHandler? callback;
    public Dictionary<string, string>? formData;
    public byte[]? postData;

    /// <summary>Identifies the player to the server. Sent together with a form.</summary>
    public string? token;

    /// <summary>In seconds; 0 for the default.</summary>
    public int timeout;

    /// <summary>Not used here. Some channels have their own network library.</summary>
    public bool useJavaHttp;
}

/// <summary>A POST request that was sent and has no answer yet.</summary>
public sealed class HttpRequest
{
    public string reqID = "";
    public string url = "";
    public HttpRespondHandler? callback;

    /// <summary>Real time in seconds at which the request ends without an answer.</summary>
    public double timeout;

    internal WebRequest? Running;
}

/// <summary>The answer to a POST request.</summary>
public sealed class HttpRespond
{
    public byte[]? bytes;

    /// <summary>Null after a success.</summary>
    public string? error;

    public string? text;
}
