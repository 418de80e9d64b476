using Xunit;

namespace Dawnmere.Game.Tests.Net;

/// <summary>One POST request is sent per frame, and each gets one answer.</summary>
public sealed class HttpHelperTests : IDisposable
{
    private readonly LocalSite _site = new();
    private readonly List<string> _answers = [];

    /// <summary>Requests of other tests would be sent first.</summary>
    public HttpHelperTests() => Clear();

    public void Dispose()
    {
        _site.Dispose();
        Clear();
    }

    [Fact]
    public void POST_prefers_bytes_to_a_form_and_reports_errors()
    {
        _site.Answers["/ok"] = "fine"u8.ToArray();
        HttpHelper.HttpPost(_site.Address + "ok", new() { ["a"] = "1" }, "raw"u8.ToArray(), OnAnswer);
        HttpHelper.HttpPost(_site.Address + "ok", new() { ["a"] = "ä b" }, null, OnAnswer);
        HttpHelper.HttpPost(_site.Address + "gone", null, [], OnAnswer);
        _site.Answers["/endless"] = new byte[5 << 20];
        HttpHelper.HttpPost(_site.Address + "endless", null, [], OnAnswer);
        HttpHelper.HttpPost(null, null, [], OnAnswer);
        HttpHelper.HttpPost(_site.Address + "ok", null, null, OnAnswer);
        GameLoop.Step(0.1);
        Assert.Single(HttpHelper.ActiveHttpRequests);
        StepUntil(4);
        _answers.Sort(StringComparer.Ordinal);
        Assert.Equal(["127.0.0.1 answered 404 Not Found", "127.0.0.1: the answer is longer than 4194304 bytes", "fine", "fine"], _answers);
        Assert.Equal(["POST /endless ", "POST /gone ", "POST /ok a=%C3%A4+b", "POST /ok raw"],
            _site.Requests.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Answer_after_the_timeout_is_ignored()
    {
        var lateAnswer = new TaskCompletionSource();
        _site.Opening = lateAnswer.Task;
        HttpHelper.HttpPost(_site.Address, null, [], OnAnswer, timeout: 2);
        for (var i = 0; i < 6; i++)
            GameLoop.Step(1);
        Assert.Equal(["timout"], _answers);
        lateAnswer.SetResult();
        Thread.Sleep(100);
        GameLoop.Step(1);
        Assert.Single(_answers);
    }

    private static void Clear()
    {
        HttpHelper.ActiveHttpRequests.Clear();
        World.Clear(survivorsToo: true);
    }

    private void OnAnswer(HttpRespond respond) => _answers.Add(respond.error ?? respond.text!);

    private void StepUntil(int answers)
    {
        for (var i = 0; i < 500 && _answers.Count < answers; i++)
        {
            GameLoop.Step(0.001);
            Thread.Sleep(5);
        }
    }
}
