using System.Net;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>CPU time is shared fairly between IP addresses.</summary>
public sealed class FairSchedulingTests
{
    [Fact]
    public void Address_that_has_used_the_least_CPU_time_goes_first()
    {
        var listener = new ConnectionListener(isOpen: true);
        var thread = new RealmThread("test", TimeProvider.System);
        var busyAddress = new AddressBudget(IPAddress.Parse("127.0.0.2"), listener);
        var quietAddress = new AddressBudget(IPAddress.Loopback, listener);
        var done = new List<string>();
        var ready = new ManualResetEventSlim();
        thread.Post(ready.Wait);
        busyAddress.Pay(TimeSpan.FromSeconds(0.1));
        for (var i = 0; i < 3; i++) thread.QueueFor(busyAddress).Post(() => done.Add("busy"));
        thread.QueueFor(quietAddress).Post(() => done.Add("quiet"));
        thread.Post(() => done.Add("realm"));
        ready.Set();
        thread.End();
        Assert.Equal(["realm", "quiet", "busy", "busy", "busy"], done);
    }

    /// <summary>Work after an await is also charged to the address that caused it, not to the one whose work runs next.</summary>
    [Fact]
    public async Task Address_that_has_used_up_its_CPU_time_waits()
    {
        var listener = new ConnectionListener(isOpen: true);
        var thread = new RealmThread("test", TimeProvider.System);
        var budget = new AddressBudget(IPAddress.Loopback, listener);
        var completion = new TaskCompletionSource();
        thread.QueueFor(budget).Post(async () =>
        {
            await Task.Delay(1);
            Assert.Same(thread.QueueFor(budget), SynchronizationContext.Current);
            Thread.Sleep(1100);
            completion.SetResult();
        });
        await completion.Task.WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        await thread.Ask(static () => 0);
        Assert.True(budget.WaitTime > TimeSpan.Zero);
        var next = thread.QueueFor(budget).Ask(static () => 0);
        await thread.Ask(static () => 0);
        Assert.False(next.IsCompleted);
        await next.WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        thread.End();

        // A server that is closed for other machines does not limit anyone.
        budget.Pay(TimeSpan.FromSeconds(100));
        listener.IsOpen = false;
        Assert.Equal(TimeSpan.Zero, budget.WaitTime);
    }

    [Fact]
    public async Task Slow_request_does_not_block_new_connections()
    {
        using var release = new ManualResetEventSlim();
        var first = new ConnectionListener(isOpen: true).TryServe(new IPEndPoint(IPAddress.Loopback, 1),
            _ => Task.FromResult(release.Wait(TimeSpan.FromSeconds(30))));
        Assert.False(first.IsCompleted);
        release.Set();
        Assert.True(await first);
    }

    /// <summary>Even a server that is too slow for its update interval has to answer and to stop.</summary>
    [Fact]
    public async Task Slow_periodic_work_leaves_time_for_requests()
    {
        var thread = new RealmThread("test", TimeProvider.System);
        var started = new TaskCompletionSource();
        thread.RunEvery(TimeSpan.FromMilliseconds(1), () =>
        {
            started.TrySetResult();
            Thread.Sleep(20);
        });
        await started.Task;
        var queue = thread.QueueFor(new AddressBudget(IPAddress.Loopback, new ConnectionListener(isOpen: false)));
        await queue.Ask(static () => 0).WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        await Task.Run(thread.End, TestContext.Current.CancellationToken).WaitAsync(TimeSpan.FromSeconds(10),
            TestContext.Current.CancellationToken);
    }

    /// <summary>Regression: after a slow update the next ones were skipped, so that in tests monsters stood still while heroes attacked
    /// them.</summary>
    [Fact]
    public async Task Slow_work_skips_no_update_of_a_fake_clock()
    {
        var time = new FakeTimeProvider();
        var rounds = 0;
        var thread = new RealmThread("test", time);
        thread.RunEvery(TimeSpan.FromMilliseconds(1), () => Thread.Sleep(++rounds == 1 ? 500 : 0));
        var queue = thread.QueueFor(new AddressBudget(IPAddress.Loopback, new ConnectionListener(isOpen: false)));
        await queue.Ask(static () => 0);
        for (var i = 0; i < 3; i++)
        {
            time.Advance(TimeSpan.FromMilliseconds(1));
            await queue.Ask(static () => 0);
        }
        Assert.Equal(3, rounds);
        thread.End();
    }
}
