using System.Collections;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Visitors;

/// <summary>Everybody who is connected.</summary>
internal sealed class SessionList : IEnumerable<ClientSession>
{
    private readonly HashSet<ClientSession> _visitors = [];

    public void Add(ClientSession visitor) => _visitors.Add(visitor);

    public bool Remove(ClientSession visitor)
    {
        visitor.Leave();
        return _visitors.Remove(visitor);
    }

    public ClientSession? Find(Account account) =>
        _visitors.FirstOrDefault(visitor => visitor.Account == account && visitor.Stage != SessionState.Gone);

    public IEnumerator<ClientSession> GetEnumerator() => _visitors.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
