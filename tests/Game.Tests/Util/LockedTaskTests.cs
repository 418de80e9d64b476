using System.Collections;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Coroutines with a result, with and without a lock.</summary>
public sealed class LockedTaskTests : IDisposable
{
    private readonly SceneObject _host = new("Host");
    private readonly Worker _worker;
    private readonly List<string> _events = [];

    public LockedTaskTests() => _worker = _host.AddComponent<Worker>();

    public void Dispose() => EngineObject.DestroyNow(_host);

    [Fact]
    public void Coroutine_ends_with_a_value_of_its_result_type()
    {
        var task = _worker.StartCoroutine<bool>(Steps());
        Assert.False(task.IsDone);
        GameLoop.Step(0.1);
        Assert.True(task.IsDone);
        Assert.True(task.Value);
        Assert.Equal(["cleaned up"], _events);

        IEnumerator Steps()
        {
            try
            {
                yield return 1;
                yield return true;
                _events.Add("went on");
            }
            finally
            {
                _events.Add("cleaned up");
            }
        }
    }

    [Theory]
    [InlineData(1f, 0f, "first")]
    [InlineData(1f, 2f, "first second")]
    [InlineData(3f, 2f, "first gave up")]
    public void Second_coroutine_waits_for_the_lock_until_its_timeout(float firstTakes, float mayWait, string expected)
    {
        _worker.StartCoroutine<bool>(Work("first", firstTakes), "door", 5);
        var second = _worker.StartCoroutine<bool>(Work("second", 0), "door", mayWait);
        second.exceptionHandler = () => _events.Add("gave up");
        for (var i = 0; i < 20; i++)
            GameLoop.Step(0.25);
        Assert.Equal(expected, string.Join(' ', _events));
        Assert.True(second.IsDone);
        Assert.False(_worker.LockedCoroutineQueue!.Contains("door"));
        if (expected.EndsWith("gave up"))
            Assert.Contains("coroutine door bailing! due to timeout: 2", Assert.Throws<TimeoutException>(() => second.Value).Message);
    }

    [Fact]
    public void Failed_coroutine_releases_its_lock()
    {
        _worker.StartCoroutine<bool>(Fail(), "door", 5);
        _worker.StartCoroutine<bool>(Work("next", 0), "door", 5);
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        Assert.Equal(["next"], _events);

        static IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("on purpose");
        }
    }

    private IEnumerator Work(string name, float seconds)
    {
        _events.Add(name);
        yield return new WaitForSeconds(seconds);
    }

    private sealed class Worker : VoZadaRezavidiv;
}
