using System.Net;
using Microsoft.Extensions.Time.Testing;

namespace Dawnmere.Realms.Tests;

/// <summary>A house that wants much waits for the others, never they for it.</summary>
public sealed class FairSchedulingTests
{
    [Fact]
    public void WhoHasHadLeastComesFirst()
    {
        var listener = new ConnectionListener(isOpen: true);
        var thread = new RealmThread("test", TimeProvider.System);
        var busy = new AddressBudget(IPAddress.Parse("127.0.0.2"), listener);
        var quiet = new AddressBudget(IPAddress.Loopback, listener);
        var done = new List<string>();
        var ready = new ManualResetEventSlim();
        thread.Post(ready.Wait);
        busy.Pay(TimeSpan.FromSeconds(0.1));
        for (var i = 0; i < 3; i++) thread.QueueFor(busy).Post(() => done.Add("busy"));
        thread.QueueFor(quiet).Post(() => done.Add("quiet"));
        thread.Post(() => done.Add("realm"));
        ready.Set();
        thread.End();
        Assert.Equal(["realm", "quiet", "busy", "busy", "busy"], done);
    }

    /// <summary>What it awaits is not paid for by whoever happens to come next.</summary>
    [Fact]
    public async Task AHousePaysForAllThatIsDoneForItAndThenWaits()
    {
        var listener = new ConnectionListener(isOpen: true);
        var thread = new RealmThread("test", TimeProvider.System);
        var budget = new AddressBudget(IPAddress.Loopback, listener);
        var isOver = new TaskCompletionSource();
        thread.QueueFor(budget).Post(async () =>
        {
            await Task.Delay(1);
            Assert.Same(thread.QueueFor(budget), SynchronizationContext.Current);
            Thread.Sleep(1100);
            isOver.SetResult();
        });
        await isOver.Task.WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        await thread.Ask(static () => 0);
        Assert.True(budget.WaitTime > TimeSpan.Zero);
        var next = thread.QueueFor(budget).Ask(static () => 0);
        await thread.Ask(static () => 0);
        Assert.False(next.IsCompleted);
        await next.WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        thread.End();

        // While nobody else can come nobody has to wait.
        budget.Pay(TimeSpan.FromSeconds(100));
        listener.IsOpen = false;
        Assert.Equal(TimeSpan.Zero, budget.WaitTime);
    }

    [Fact]
    public async Task NobodyWaitsAtTheDoorForWhatOthersDoInside()
    {
        using var stays = new ManualResetEventSlim();
        var first = new ConnectionListener(isOpen: true).TryServe(new IPEndPoint(IPAddress.Loopback, 1), _ => Task.FromResult(stays.Wait(TimeSpan.FromSeconds(30))));
        Assert.False(first.IsCompleted);
        stays.Set();
        Assert.True(await first);
    }

    /// <summary>A realm that is too slow for its own clock still answers and ends.</summary>
    [Fact]
    public async Task WorkThatTakesLongerThanItsTurnLeavesTimeToOthers()
    {
        var thread = new RealmThread("test", TimeProvider.System);
        var begun = new TaskCompletionSource();
        thread.RunEvery(TimeSpan.FromMilliseconds(1), () =>
        {
            begun.TrySetResult();
            Thread.Sleep(20);
        });
        await begun.Task;
        var queue = thread.QueueFor(new AddressBudget(IPAddress.Loopback, new ConnectionListener(isOpen: false)));
        await queue.Ask(static () => 0).WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
        await Task.Run(thread.End, TestContext.Current.CancellationToken).WaitAsync(TimeSpan.FromSeconds(10), TestContext.Current.CancellationToken);
    }

    /// <summary>Whoever set the clock went on alone for as long as the machine had been slow: monsters stood still while heroes struck them.</summary>
    [Fact]
    public async Task SlowWorkMissesNoTurnOfAClockThatIsSetByHand()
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
