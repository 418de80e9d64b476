using System.Net;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.Desks;

/// <summary>Tries at the password of one account. Nobody is kept out, but nobody tries out a list of passwords: after some wrong ones they are looked at one by one,
/// with a pause before each. Whoever has been in before does not wait behind strangers, and no house behind another one that guesses over many lines.</summary>
internal sealed class PasswordTries(RealmThread thread, TimeProvider time)
{
    private const int QuickOnes = 10;

    /// <summary>Short enough for an owner who comes while somebody guesses.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    /// <summary>Strangers guess for longer than an owner mistypes.</summary>
    private readonly RateLimit quick = new(QuickOnes, TimeSpan.FromHours(1), time), quickForKnown = new(QuickOnes, TimeSpan.FromMinutes(1), time);

    private readonly List<(Visitor Visitor, bool IsKnown, TaskCompletionSource Turn)> waiting = [];

    /// <summary>How many turns each house has had since somebody began to wait.</summary>
    private readonly Dictionary<IPAddress, int> turns = [];

    /// <summary>Ends when it is his turn.</summary>
    /// <param name="isKnown">He has been in before.</param>
    public Task Wait(Visitor visitor, bool isKnown)
    {
        if ((isKnown ? quickForKnown : quick).Take())
            return Task.CompletedTask;
        var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        waiting.Add((visitor, isKnown, turn));
        // Not at the cost of the house that happened to come first.
        if (waiting.Count == 1) thread.Post(async () => await Call());
        return turn.Task;
    }

    /// <summary>The last one was no guess.</summary>
    public void Forgive(bool isKnown) => (isKnown ? quickForKnown : quick).GiveBack();

    private async Task Call()
    {
        while (waiting.Count > 0)
        {
            await Task.Delay(Pause, time);
            // Whoever did not wait for his turn takes nobody's time.
            waiting.RemoveAll(static one => one.Visitor.Stage == Stage.Gone);
            if (waiting.Count == 0)
                break;
            var next = waiting.MinBy(one => (!one.IsKnown, turns.GetValueOrDefault(one.Visitor.Address)));
            waiting.Remove(next);
            turns[next.Visitor.Address] = turns.GetValueOrDefault(next.Visitor.Address) + 1;
            next.Turn.SetResult();
        }
        turns.Clear();
    }
}
