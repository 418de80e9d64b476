using System.Collections;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Visitors;

/// <summary>Everybody who is connected.</summary>
internal sealed class Crowd : IEnumerable<Visitor>
{
    private readonly HashSet<Visitor> visitors = [];

    public void Add(Visitor visitor) => visitors.Add(visitor);

    public bool Remove(Visitor visitor)
    {
        visitor.Leave();
        return visitors.Remove(visitor);
    }

    public Visitor? Find(Account account) =>
        visitors.FirstOrDefault(visitor => visitor.Account == account && visitor.Stage != Stage.Gone);

    public IEnumerator<Visitor> GetEnumerator() => visitors.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
