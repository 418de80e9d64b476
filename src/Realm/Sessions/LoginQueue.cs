using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Where accounts wait while the realm is full. They are let in by the order in which they came.</summary>
internal sealed class LoginQueue(SessionList sessions, int places, TimeProvider time)
{
    private const int SecondsForEach = 60;

    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    private readonly List<(ClientSession Visitor, Action Enter)> _queue = [];

    /// <summary>Since when the accounts are missing that have lost their connection in the world.</summary>
    private readonly Dictionary<Account, long> _missing = [];

    public void Miss(ClientSession session)
    {
        if (session is { Role: not null, HasQuit: false }) _missing[session.Account!] = time.GetTimestamp();
    }

    /// <summary>Whether somebody comes back so soon that he need not wait again.</summary>
    public bool IsMissed(Account account) => _missing.TryGetValue(account, out var since) && time.GetElapsedTime(since) < Patience;

    /// <summary>He is in the world again.</summary>
    public void Find(Account account) => _missing.Remove(account);

    /// <summary>Takes a place, or a number in the queue; then the visitor goes on when there is room.</summary>
    public bool TryEnter(ClientSession session, Action later)
    {
        if (!session.HasPlace && IsFull)
        {
            session.Stage = SessionState.Waiting;
            _queue.Add((session, later));
            return false;
        }
        return session.HasPlace = true;
    }

    /// <summary>Lets in whom there is room for, and tells the others how many are before them.</summary>
    public void Step()
    {
        foreach (var (account, since) in _missing)
            if (time.GetElapsedTime(since) >= Patience) _missing.Remove(account);
        _queue.RemoveAll(static one => one.Visitor.Stage == SessionState.Gone);
        while (_queue.Count > 0 && !IsFull)
        {
            var (session, enter) = _queue[0];
            _queue.RemoveAt(0);
            session.Stage = SessionState.Choosing;
            session.HasPlace = true;
            session.Send(TCPGameServerCmds.CMD_SPR_LOGIN_WAITING_INFO, "0:0");
            enter();
        }
        for (var i = 0; i < _queue.Count; i++)
            _queue[i].Visitor.Send(TCPGameServerCmds.CMD_SPR_LOGIN_WAITING_INFO, $"{i + 1}:{(i + 1) * SecondsForEach}");
    }

    private bool IsFull => places > 0 && sessions.Count(static session => session.HasPlace) >= places;
}
