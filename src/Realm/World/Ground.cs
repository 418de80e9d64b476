using System.Text;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A map while somebody may be on it: who is where, and who sees whom.</summary>
internal sealed class Ground(Land land)
{
    /// <summary>Cells of a block. One sees one's own block and the eight around it.</summary>
    private const int BlockSize = 16;

    private readonly Dictionary<int, Actor> actors = [];

    public Land Land => land;

    public IReadOnlyCollection<Actor> Actors => actors.Values;

    public Actor? Find(int id) => actors.GetValueOrDefault(id);

    /// <summary>Puts somebody on the map and shows both sides to each other.</summary>
    public void Add(Actor actor, TimeSpan now)
    {
        actors.Add(actor.ID, actor);
        actor.Block = BlockAt(actor.At(now));
        foreach (var other in Around(actor))
            Meet(actor, other, now);
    }

    /// <summary>Takes away a dead monster: clients remove it by themselves, once it has fallen.</summary>
    public void Bury(Beast beast) => actors.Remove(beast.ID);

    public void Remove(Actor actor)
    {
        if (!actors.Remove(actor.ID))
            return;
        foreach (var other in Around(actor))
            Part(other, [actor.ID]);
    }

    /// <summary>Who has come into another block meets those there and leaves others behind.</summary>
    public void Follow(Actor actor, TimeSpan now)
    {
        var block = BlockAt(actor.At(now));
        if (block == actor.Block)
            return;
        var before = Around(actor).ToHashSet();
        actor.Block = block;
        var after = Around(actor).ToHashSet();
        var lost = before.Except(after).ToList();
        foreach (var other in lost)
            Part(other, [actor.ID]);
        if (lost.Count > 0)
            Part(actor, lost.ConvertAll(static other => other.ID));
        foreach (var other in after.Except(before))
            Meet(actor, other, now);
    }

    /// <summary>Everybody who is near enough to see it, itself left out.</summary>
    public IEnumerable<Actor> Around(Actor actor) => actors.Values.Where(other =>
        other != actor && Math.Abs(other.Block.X - actor.Block.X) <= 1 && Math.Abs(other.Block.Y - actor.Block.Y) <= 1);

    /// <summary>Sends the same to all players who see somebody.</summary>
    public void Tell<T>(Actor about, TCPGameServerCmds command, T record) => Send(Around(about), command, record);

    /// <summary>And to the one whom it is about, too.</summary>
    public void TellAll<T>(Actor about, TCPGameServerCmds command, T record) => Send(Around(about).Append(about), command, record);

    private static void Send<T>(IEnumerable<Actor> watchers, TCPGameServerCmds command, T record)
    {
        byte[]? body = null;
        foreach (var watcher in watchers.OfType<Hero>())
            watcher.Visitor.SendBody(command, body ??= record is string text ? Encoding.UTF8.GetBytes(text) : DataHelper.ObjectToBytes(record));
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

    private static (int, int) BlockAt(Place place) => (place.Cell.X / BlockSize, place.Cell.Y / BlockSize);
}
