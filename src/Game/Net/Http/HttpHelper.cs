using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Sends POST requests, at most one per frame. Each one that is sent calls back exactly once: with the answer, or after its
/// timeout.</summary>
public sealed class HttpHelper : Behaviour
{
    public const int DEFAULT_TIMEOUT = 10;

    /// <summary>Error text after a timeout.</summary>
    internal const string TimeoutError = "timout";

    public static readonly Dictionary<string, HttpRequest> ActiveHttpRequests = [];

    public static HttpHelper? instance;

    private readonly Queue<HttpRequestParams> _queue = [];
    private double _nextCheckTimeOutTime;

    /// <summary>The id of the next request.</summary>
    public static int ReqID { get; private set; }

    public static void HttpPost(string? url, Dictionary<string, string>? formData, byte[]? postData, HttpRespondHandler? callback,
        int timeout = 0, bool useJavaHttp = false) => HttpPost(new HttpRequestParams
        {
            url = url,
            formData = formData,
            postData = postData,
            callback = callback,
            timeout = timeout,
            useJavaHttp = useJavaHttp,
        });

    public static void HttpPost(HttpRequestParams parameters)
    {
        if (parameters.url == null || parameters.formData == null && parameters.postData == null)
            return;
        SingletonComponents.GetOrCreate(ref instance)._queue.Enqueue(parameters);
    }

    /// <summary>Passes an answer to the caller. An answer after the timeout is dropped.</summary>
    public static void OnHttpRespond(string reqID, byte[]? bytes, string? error, string? text)
    {
        if (!ActiveHttpRequests.Remove(reqID, out var request))
        {
            OBDebug.LogError("Timeout Http Request get Respond");
            return;
        }
        request.callback?.Invoke(new HttpRespond { bytes = bytes, error = error, text = text });
    }

    protected override void OnUpdate()
    {
        if (_queue.TryDequeue(out var next))
            StartTask(Send(next));
        if (GameTime.RealTime <= _nextCheckTimeOutTime)
            return;
        _nextCheckTimeOutTime = GameTime.RealTime + 1;
        if (ActiveHttpRequests.Count > 0)
            EndTimedOutRequests();
    }

    private static IEnumerator Send(HttpRequestParams parameters)
    {
        var request = new HttpRequest
        {
            reqID = ReqID++.ToString(CultureInfo.InvariantCulture),
            url = parameters.url!,
            callback = parameters.callback,
            timeout = GameTime.RealTime + (parameters.timeout == 0 ? DEFAULT_TIMEOUT : parameters.timeout),
        };
        ActiveHttpRequests[request.reqID] = request;
        var web = request.Running = parameters.postData != null
            ? WebRequest.Post(request.url, parameters.postData)
            : WebRequest.Post(request.url, parameters.formData!, parameters.token);
        yield return web;
        if (ActiveHttpRequests.ContainsKey(request.reqID))
            OnHttpRespond(request.reqID, web.Bytes, web.Error, web.Text);
    }

    private static void EndTimedOutRequests()
    {
        foreach (var request in ActiveHttpRequests.Values.Where(static request => request.timeout < GameTime.RealTime).ToArray())
        {
            // Log the address only up to the "?", because the rest can contain keys.
            EngineLog.Error("Http Request Timeout ! " + request.url.Split('?')[0]);
            request.Running?.Dispose();
            OnHttpRespond(request.reqID, null, TimeoutError, null);
        }
    }
}
