using System.Net;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Limits attempts to log in to one account, so that an attacker cannot try out a list of passwords. After some free attempts the
/// others are checked one by one, with a pause before each. Clients that have logged in before come first, then the IP address that has had
/// the fewest turns. So an attacker cannot keep the owner out.</summary>
internal sealed class LoginThrottle(RealmThread thread, TimeProvider time)
{
    private const int FreeAttempts = 10;

    /// <summary>Time between two checks of the same account. Short enough that its owner can log in while an attacker tries out
    /// passwords.</summary>
    private static readonly TimeSpan AttemptInterval = TimeSpan.FromSeconds(5);

    private readonly RateLimit _freeAttempts = new(FreeAttempts, TimeSpan.FromHours(1), time);

    /// <summary>For clients that have logged in before. They get free attempts more often, because they only mistype.</summary>
    private readonly RateLimit _freeAttemptsOfKnown = new(FreeAttempts, TimeSpan.FromMinutes(1), time);

    private readonly List<(ClientSession Session, bool IsKnown, TaskCompletionSource Turn)> _waiting = [];

    /// <summary>How many turns each IP address has had since the queue was last empty.</summary>
    private readonly Dictionary<IPAddress, int> _turnsByAddress = [];

    /// <summary>Waits until the password may be checked.</summary>
    /// <param name="isKnown">Whether the client has logged in to the account before.</param>
    public Task Wait(ClientSession session, bool isKnown)
    {
        if ((isKnown ? _freeAttemptsOfKnown : _freeAttempts).TryTake())
            return Task.CompletedTask;
        var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _waiting.Add((session, isKnown, turn));
        // Posted, so that the IP address that came first is not charged for the whole queue.
        if (_waiting.Count == 1) thread.Post(async () => await ReleaseOneByOne());
        return turn.Task;
    }

    /// <summary>Makes the last attempt not count, because the password was right.</summary>
    public void RefundAttempt(bool isKnown) => (isKnown ? _freeAttemptsOfKnown : _freeAttempts).Refund();

    private async Task ReleaseOneByOne()
    {
        while (_waiting.Count > 0)
        {
            await Task.Delay(AttemptInterval, time);
            _waiting.RemoveAll(static attempt => attempt.Session.State == SessionState.Disconnected);
            if (_waiting.Count == 0)
                break;
            var next = _waiting.MinBy(attempt => (!attempt.IsKnown, _turnsByAddress.GetValueOrDefault(attempt.Session.Address)));
            _waiting.Remove(next);
            _turnsByAddress[next.Session.Address] = _turnsByAddress.GetValueOrDefault(next.Session.Address) + 1;
            next.Turn.SetResult();
        }
        _turnsByAddress.Clear();
    }
}
