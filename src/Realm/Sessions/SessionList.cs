/*
 * Keeps the sessions in a set that callers enumerate directly, so adding one inside such a loop
 * makes its next step throw.
 */
using System.Collections;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>The sessions of all clients. Closed ones stay until their last packets are handled.</summary>
internal sealed class SessionList : IEnumerable<ClientSession>
{
    private readonly HashSet<ClientSession> _sessions = [];

    public void Add(ClientSession session) => _sessions.Add(session);

    public bool Remove(ClientSession session)
    {
        // Comes before the removal, so that handlers of Disconnected still meet the session when
        // they enumerate.
        session.MarkDisconnected();
        return _sessions.Remove(session);
    }

    /// <summary>
    /// Skips closed sessions, which can still be listed beside the account's new one.
    /// </summary>
    public ClientSession? Find(Account account) =>
        _sessions.FirstOrDefault(session => session.Account == account && session.State != SessionState.Disconnected);

    public IEnumerator<ClientSession> GetEnumerator() => _sessions.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
