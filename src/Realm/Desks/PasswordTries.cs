using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.Desks;

/// <summary>Tries at the password of one account. Nobody is kept out, but nobody tries out a list of passwords: after some wrong ones within a minute
/// they are looked at one by one, with a pause before each. Then whoever has been in before does not wait behind strangers.</summary>
internal sealed class PasswordTries(TimeProvider time)
{
    private const int QuickOnes = 10;

    /// <summary>Short enough for an owner who comes while somebody guesses.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    private readonly RateLimit quick = new(QuickOnes, TimeSpan.FromMinutes(1), time);
    private readonly List<(Visitor Visitor, bool IsKnown, TaskCompletionSource Turn)> waiting = [];
    private bool isCalling;

    /// <summary>Ends when it is his turn.</summary>
    public Task Wait(Visitor visitor, bool isKnown)
    {
        if (quick.Take())
            return Task.CompletedTask;
        var turn = new TaskCompletionSource();
        waiting.Add((visitor, isKnown, turn));
        if (!isCalling) _ = Call();
        return turn.Task;
    }

    /// <summary>The last one was no guess.</summary>
    public void Forgive() => quick.GiveBack();

    private async Task Call()
    {
        for (isCalling = true; waiting.Count > 0;)
        {
            await Task.Delay(Pause, time);
            // Whoever did not wait for his turn takes nobody's time.
            waiting.RemoveAll(static one => one.Visitor.Stage == Stage.Gone);
            if (waiting.Count == 0)
                break;
            var next = Math.Max(0, waiting.FindIndex(static one => one.IsKnown));
            var turn = waiting[next].Turn;
            waiting.RemoveAt(next);
            turn.SetResult();
        }
        isCalling = false;
    }
}
