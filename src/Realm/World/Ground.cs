using System.Text;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A map while somebody may be on it: who is where, and who sees whom.</summary>
internal sealed class Ground(Land land)
{
    /// <summary>Cells of a block. One sees one's own block and the eight around it.</summary>
    private const int BlockSize = 16;

    private readonly Dictionary<int, Actor> actors = [];
    private readonly List<Hero> heroes = [];
    private readonly List<Beast> beasts = [];

    public Land Land => land;

    public IReadOnlyList<Hero> Heroes => heroes;

    public IReadOnlyList<Beast> Beasts => beasts;

    public Actor? Find(int id) => actors.GetValueOrDefault(id);

    /// <summary>Puts somebody on the map and shows both sides to each other.</summary>
    public void Add(Actor actor, TimeSpan now)
    {
        actors.Add(actor.ID, actor);
        if (actor is Hero hero) heroes.Add(hero);
        else if (actor is Beast beast) beasts.Add(beast);
        actor.Block = BlockAt(actor.At(now));
        foreach (var other in actors.Values)
            if (other != actor && AreNear(actor.Block, other.Block))
                Meet(actor, other, now);
    }

    /// <summary>Takes away a dead monster: clients remove it by themselves, once it has fallen.</summary>
    public void Bury(Beast beast)
    {
        actors.Remove(beast.ID);
        beasts.Remove(beast);
    }

    public void Remove(Hero hero)
    {
        if (!actors.Remove(hero.ID))
            return;
        heroes.Remove(hero);
        Tell(hero, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = [hero.ID] });
    }

    /// <summary>Who has come into another block meets those there and leaves others behind.</summary>
    public void Follow(Actor actor, TimeSpan now)
    {
        var (before, block) = (actor.Block, BlockAt(actor.At(now)));
        if (block == before)
            return;
        actor.Block = block;
        var lost = new List<int>();
        foreach (var other in actors.Values)
        {
            if (other == actor || AreNear(before, other.Block) == AreNear(block, other.Block))
                continue;
            if (AreNear(block, other.Block))
            {
                Meet(actor, other, now);
                continue;
            }
            lost.Add(other.ID);
            Part(other, [actor.ID]);
        }
        if (lost.Count > 0)
            Part(actor, lost);
    }

    public bool IsSeen(Beast beast)
    {
        foreach (var hero in heroes)
            if (AreNear(hero.Block, beast.Block))
                return true;
        return false;
    }

    /// <summary>Sends the same to all players who see somebody.</summary>
    public void Tell<T>(Actor about, TCPGameServerCmds command, T record) => Send(about, command, record, itself: false);

    /// <summary>And to the one whom it is about, too.</summary>
    public void TellAll<T>(Actor about, TCPGameServerCmds command, T record) => Send(about, command, record, itself: true);

    /// <summary>What many get is written down once, and not at all when nobody is there.</summary>
    private void Send<T>(Actor about, TCPGameServerCmds command, T record, bool itself)
    {
        byte[]? body = null;
        foreach (var hero in heroes)
            if (hero == about ? itself : AreNear(about.Block, hero.Block))
                hero.Visitor.SendBody(command, body ??= record is string text ? Encoding.UTF8.GetBytes(text) : DataHelper.ObjectToBytes(record));
    }

    private static void Meet(Actor one, Actor other, TimeSpan now)
    {
        if (one is Hero first)
            other.Show(first.Visitor, now);
        if (other is Hero second)
            one.Show(second.Visitor, now);
    }

    private static void Part(Actor watcher, List<int> gone)
    {
        if (watcher is Hero hero)
            hero.Visitor.Send(CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = gone });
    }

    private static bool AreNear((int X, int Y) one, (int X, int Y) other) => Math.Abs(other.X - one.X) <= 1 && Math.Abs(other.Y - one.Y) <= 1;

    private static (int, int) BlockAt(Place place) => (place.Cell.X / BlockSize, place.Cell.Y / BlockSize);
}
