using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Limits the number of players. If the server is full, new players wait and enter in the order in which they came.</summary>
/// <param name="maxPlayers">0 for no limit.</param>
internal sealed class LoginQueue(SessionList sessions, int maxPlayers, TimeProvider time)
{
    /// <summary>Used to estimate the waiting time that players see.</summary>
    private const int EstimatedSecondsPerPlayer = 60;

    private static readonly TimeSpan ReconnectWindow = TimeSpan.FromMinutes(3);

    private readonly List<(ClientSession Session, Action Enter)> _queue = [];

    /// <summary>When each account lost its connection in the world.</summary>
    private readonly Dictionary<Account, long> _disconnectedAt = [];

    public void OnDisconnected(ClientSession session)
    {
        if (session is { Role: not null, HasQuit: false }) _disconnectedAt[session.Account!] = time.GetTimestamp();
    }

    /// <summary>Whether the player lost his connection a moment ago, so that he need not wait again.</summary>
    public bool MaySkipQueue(Account account) =>
        _disconnectedAt.TryGetValue(account, out var since) && time.GetElapsedTime(since) < ReconnectWindow;

    /// <summary>Called when a player begins to enter the world.</summary>
    public void OnReconnected(Account account) => _disconnectedAt.Remove(account);

    /// <summary>Reserves a player slot. If the server is full, queues the session and returns false.</summary>
    /// <param name="enter">Called later for a queued session, when a slot is free.</param>
    public bool TryEnter(ClientSession session, Action enter)
    {
        if (!session.HasPlayerSlot && IsFull)
        {
            session.State = SessionState.AwaitingAnswer;
            _queue.Add((session, enter));
            return false;
        }
        session.HasPlayerSlot = true;
        return true;
    }

    /// <summary>Lets queued players in, and tells the others their place in the queue.</summary>
    public void Update()
    {
        foreach (var (account, since) in _disconnectedAt)
            if (time.GetElapsedTime(since) >= ReconnectWindow) _disconnectedAt.Remove(account);
        _queue.RemoveAll(static entry => entry.Session.State == SessionState.Disconnected);
        while (_queue.Count > 0 && !IsFull)
        {
            var (session, enter) = _queue[0];
            _queue.RemoveAt(0);
            session.State = SessionState.ChoosingRole;
            session.HasPlayerSlot = true;
            session.Send(CMD_SPR_LOGIN_WAITING_INFO, "0:0");
            enter();
        }
        for (var i = 0; i < _queue.Count; i++)
            _queue[i].Session.Send(CMD_SPR_LOGIN_WAITING_INFO, $"{i + 1}:{(i + 1) * EstimatedSecondsPerPlayer}");
    }

    private bool IsFull => maxPlayers > 0 && sessions.Count(static session => session.HasPlayerSlot) >= maxPlayers;
}
