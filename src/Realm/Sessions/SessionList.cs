using System.Collections;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Sessions;

/// <summary>Everybody who is connected.</summary>
internal sealed class SessionList : IEnumerable<ClientSession>
{
    private readonly HashSet<ClientSession> _visitors = [];

    public void Add(ClientSession session) => _visitors.Add(session);

    public bool Remove(ClientSession session)
    {
        session.Leave();
        return _visitors.Remove(session);
    }

    public ClientSession? Find(Account account) =>
        _visitors.FirstOrDefault(session => session.Account == account && session.Stage != SessionState.Gone);

    public IEnumerator<ClientSession> GetEnumerator() => _visitors.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
