using System.Net;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Tries at the password of one account. Nobody is kept out, but nobody tries out a list of passwords: after some wrong ones they are looked at one by one,
/// with a pause before each. Whoever has been in before does not wait behind strangers, and no house behind another one that guesses over many lines.</summary>
internal sealed class LoginThrottle(RealmThread thread, TimeProvider time)
{
    private const int QuickOnes = 10;

    /// <summary>Short enough for an owner who comes while somebody guesses.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(5);

    /// <summary>Strangers guess for longer than an owner mistypes.</summary>
    private readonly RateLimit _quick = new(QuickOnes, TimeSpan.FromHours(1), time), _quickForKnown = new(QuickOnes, TimeSpan.FromMinutes(1), time);

    private readonly List<(ClientSession Visitor, bool IsKnown, TaskCompletionSource Turn)> _waiting = [];

    /// <summary>How many turns each house has had since somebody began to wait.</summary>
    private readonly Dictionary<IPAddress, int> _turns = [];

    /// <summary>Ends when it is his turn.</summary>
    /// <param name="isKnown">He has been in before.</param>
    public Task Wait(ClientSession session, bool isKnown)
    {
        if ((isKnown ? _quickForKnown : _quick).Take())
            return Task.CompletedTask;
        var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _waiting.Add((session, isKnown, turn));
        // Not at the cost of the house that happened to come first.
        if (_waiting.Count == 1) thread.Post(async () => await Call());
        return turn.Task;
    }

    /// <summary>The last one was no guess.</summary>
    public void Forgive(bool isKnown) => (isKnown ? _quickForKnown : _quick).GiveBack();

    private async Task Call()
    {
        while (_waiting.Count > 0)
        {
            await Task.Delay(Pause, time);
            // Whoever did not wait for his turn takes nobody's time.
            _waiting.RemoveAll(static one => one.Visitor.Stage == SessionState.Gone);
            if (_waiting.Count == 0)
                break;
            var next = _waiting.MinBy(one => (!one.IsKnown, _turns.GetValueOrDefault(one.Visitor.Address)));
            _waiting.Remove(next);
            _turns[next.Visitor.Address] = _turns.GetValueOrDefault(next.Visitor.Address) + 1;
            next.Turn.SetResult();
        }
        _turns.Clear();
    }
}
