using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Where accounts wait while the realm is full. They are let in by the order in which they came.</summary>
internal sealed class LoginQueue(SessionList sessions, int places, TimeProvider time)
{
    private const int EstimatedSecondsPerPlayer = 60;

    private static readonly TimeSpan ReconnectWindow = TimeSpan.FromMinutes(3);

    private readonly List<(ClientSession Visitor, Action Enter)> _queue = [];

    /// <summary>Since when the accounts are missing that have lost their connection in the world.</summary>
    private readonly Dictionary<Account, long> _disconnectedAt = [];

    public void OnDisconnected(ClientSession session)
    {
        if (session is { Role: not null, HasQuit: false }) _disconnectedAt[session.Account!] = time.GetTimestamp();
    }

    /// <summary>Whether somebody comes back so soon that he need not wait again.</summary>
    public bool MaySkipQueue(Account account) => _disconnectedAt.TryGetValue(account, out var since) && time.GetElapsedTime(since) < ReconnectWindow;

    /// <summary>He is in the world again.</summary>
    public void OnReconnected(Account account) => _disconnectedAt.Remove(account);

    /// <summary>Takes a place, or a number in the queue; then the visitor goes on when there is room.</summary>
    public bool TryEnter(ClientSession session, Action later)
    {
        if (!session.HasPlayerSlot && IsFull)
        {
            session.State = SessionState.AwaitingAnswer;
            _queue.Add((session, later));
            return false;
        }
        return session.HasPlayerSlot = true;
    }

    /// <summary>Lets in whom there is room for, and tells the others how many are before them.</summary>
    public void Update()
    {
        foreach (var (account, since) in _disconnectedAt)
            if (time.GetElapsedTime(since) >= ReconnectWindow) _disconnectedAt.Remove(account);
        _queue.RemoveAll(static one => one.Visitor.State == SessionState.Disconnected);
        while (_queue.Count > 0 && !IsFull)
        {
            var (session, enter) = _queue[0];
            _queue.RemoveAt(0);
            session.State = SessionState.ChoosingRole;
            session.HasPlayerSlot = true;
            session.Send(TCPGameServerCmds.CMD_SPR_LOGIN_WAITING_INFO, "0:0");
            enter();
        }
        for (var i = 0; i < _queue.Count; i++)
            _queue[i].Visitor.Send(TCPGameServerCmds.CMD_SPR_LOGIN_WAITING_INFO, $"{i + 1}:{(i + 1) * EstimatedSecondsPerPlayer}");
    }

    private bool IsFull => places > 0 && sessions.Count(static session => session.HasPlayerSlot) >= places;
}
