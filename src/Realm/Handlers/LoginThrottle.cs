using System.Net;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Tries at the password of one account. Nobody is kept out, but nobody tries out a list of passwords: after some wrong ones they are looked at one by one,
/// with a pause before each. Whoever has been in before does not wait behind strangers, and no house behind another one that guesses over many lines.</summary>
internal sealed class LoginThrottle(RealmThread thread, TimeProvider time)
{
    private const int FreeAttempts = 10;

    /// <summary>Short enough for an owner who comes while somebody guesses.</summary>
    private static readonly TimeSpan AttemptInterval = TimeSpan.FromSeconds(5);

    /// <summary>Strangers guess for longer than an owner mistypes.</summary>
    private readonly RateLimit _freeAttempts = new(FreeAttempts, TimeSpan.FromHours(1), time), _freeAttemptsOfKnown = new(FreeAttempts, TimeSpan.FromMinutes(1), time);

    private readonly List<(ClientSession Visitor, bool IsKnown, TaskCompletionSource Turn)> _waiting = [];

    /// <summary>How many turns each house has had since somebody began to wait.</summary>
    private readonly Dictionary<IPAddress, int> _turnsByAddress = [];

    /// <summary>Ends when it is his turn.</summary>
    /// <param name="isKnown">He has been in before.</param>
    public Task Wait(ClientSession session, bool isKnown)
    {
        if ((isKnown ? _freeAttemptsOfKnown : _freeAttempts).TryTake())
            return Task.CompletedTask;
        var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _waiting.Add((session, isKnown, turn));
        // Not at the cost of the house that happened to come first.
        if (_waiting.Count == 1) thread.Post(async () => await ReleaseOneByOne());
        return turn.Task;
    }

    /// <summary>The last one was no guess.</summary>
    public void RefundAttempt(bool isKnown) => (isKnown ? _freeAttemptsOfKnown : _freeAttempts).Refund();

    private async Task ReleaseOneByOne()
    {
        while (_waiting.Count > 0)
        {
            await Task.Delay(AttemptInterval, time);
            // Whoever did not wait for his turn takes nobody's time.
            _waiting.RemoveAll(static one => one.Visitor.State == SessionState.Disconnected);
            if (_waiting.Count == 0)
                break;
            var next = _waiting.MinBy(one => (!one.IsKnown, _turnsByAddress.GetValueOrDefault(one.Visitor.Address)));
            _waiting.Remove(next);
            _turnsByAddress[next.Visitor.Address] = _turnsByAddress.GetValueOrDefault(next.Visitor.Address) + 1;
            next.Turn.SetResult();
        }
        _turnsByAddress.Clear();
    }
}
