using System.Text;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A map while somebody may be on it: who is where, and who sees whom.</summary>
/// <param name="clock">The time of day as clients know it.</param>
internal sealed class MapInstance(MapData land, Func<long> clock, Dungeon? dungeon = null)
{
    /// <summary>Cells of a block. One sees one's own block and the eight around it.</summary>
    private const int BlockSize = 16;

    /// <summary>In blocks. Great ones are seen from as far as they follow: whoever fights one sees what it does when he has stepped back.</summary>
    private const int Sight = 1, SightOfGreat = 3;

    private readonly Dictionary<int, Actor> _actors = [];
    private readonly List<Hero> _heroes = [];
    private readonly List<Monster> _beasts = [];
    private readonly Dictionary<int, DroppedItem> _packs = [];
    private readonly List<(int X, int Y)> _taken = [];
    private readonly Dictionary<int, int> _faults = [];

    public MapData Land { get; private set; } = dungeon == null || land.Curtains.Count == 0 ? land : land.Curtained();

    /// <summary>Since when it is the same for those who walk there.</summary>
    public TimeSpan Changed { get; private set; }

    /// <summary>Curtains bar the last room, and its boss has not come yet.</summary>
    public bool IsCurtained => Land != land;

    /// <summary>None for the lands that all share.</summary>
    public Dungeon? Dungeon => dungeon;

    /// <summary>The number of a dungeon's copy: several can be open at once, each for those who go together. 0 for the lands that all share.</summary>
    public int Copy { get; init; }

    public TimeSpan Opened { get; init; }

    /// <summary>Who was in a dungeon when the fight with its boss began: it is theirs when it falls.</summary>
    public HashSet<int> Company { get; } = [];

    /// <summary>The time of day as clients know it, in milliseconds.</summary>
    public long Clock => clock();

    public IReadOnlyList<Hero> Heroes => _heroes;

    public IReadOnlyList<Monster> Beasts => _beasts;

    public IEnumerable<DroppedItem> Packs => _packs.Values;

    public IEnumerable<Corpse> Bodies => _actors.Values.OfType<Corpse>();

    /// <summary>A dungeon whose boss still stands, or comes when all before him have fallen.</summary>
    public bool HasBoss => Dungeon != null && (IsCurtained || Boss != null);

    /// <summary>Whoever was there may come back: a dungeon is over when its boss has fallen.</summary>
    public bool IsOpen => Dungeon == null || HasBoss;

    /// <summary>Until its boss has fallen, or is whole again.</summary>
    public bool IsFought => Boss is { } boss && (boss.Feud.HasBegun || boss.Life < boss.MaxLife);

    private Monster? Boss => Dungeon == null ? null : _beasts.Find(beast => beast.Kind.ID == Dungeon.Boss);

    /// <summary>Where somebody can appear: nobody stands in another one.</summary>
    public Position PlaceFor(Position wish, TimeSpan now) => land.NearestFree(wish, cell => !_heroes.Exists(hero => hero.At(now).Cell == cell));

    /// <summary>What somebody lets happen to him in a dungeon spoils it for nobody else.</summary>
    public void Blame(Hero hero, int faults) => this._faults[hero.ID] = FaultsOf(hero) + faults;

    public int FaultsOf(Hero hero) => _faults.GetValueOrDefault(hero.ID);

    public Actor? Find(int id) => _actors.GetValueOrDefault(id);

    /// <summary>Puts somebody on the map and shows both sides to each other.</summary>
    public void Add(Actor actor, TimeSpan now)
    {
        _actors.Add(actor.ID, actor);
        if (actor is Hero hero) _heroes.Add(hero);
        else if (actor is Monster beast) _beasts.Add(beast);
        actor.Block = BlockAt(actor.At(now));
        foreach (var watcher in _heroes)
            if (watcher != actor && AreNear(actor.Block, watcher.Block, SightOf(actor)))
                actor.Show(watcher, now);
        if (actor is Hero arrival) ShowAround(arrival, now);
    }

    /// <summary>Shows a hero everybody who is near, and what lies there.</summary>
    public void ShowAround(Hero hero, TimeSpan now)
    {
        foreach (var other in _actors.Values)
            if (other != hero && AreNear(hero.Block, other.Block, SightOf(other)))
                other.Show(hero, now);
        foreach (var pack in _packs.Values)
            if (pack.IsSeenBy(hero) && AreNear(hero.Block, BlockAt(pack.At)))
                hero.Visitor.Send(CMD_SPR_NEWGOODSPACK, pack.ToSend(land.Code));
    }

    /// <summary>A quest begins or ceases to want what grows for it alone.</summary>
    public void ShowForQuest(Hero hero, int kind, TimeSpan now)
    {
        foreach (var beast in _beasts.Where(beast => beast.Home.IsForQuest && beast.Kind.ID == kind && AreNear(hero.Block, beast.Block)))
            if (beast.IsThereFor(hero)) beast.Show(hero, now);
            // They go as the last one did that he has taken.
            else hero.Visitor.Send(CMD_SPR_INJURE, beast.PickedBy(hero));
    }

    /// <summary>Takes away a dead monster: clients remove it by themselves, once it has fallen.</summary>
    public void Bury(Monster beast)
    {
        _actors.Remove(beast.ID);
        _beasts.Remove(beast);
    }

    /// <summary>It goes away alive.</summary>
    public void Remove(Monster beast)
    {
        Bury(beast);
        Tell(beast, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = [beast.ID] });
    }

    public void Remove(Pet pet)
    {
        if (_actors.Remove(pet.ID)) TellAll(pet, CMD_SPR_NEWPET, new PetData { PetId = pet.ID, OwnerRoleID = pet.Player.ID });
    }

    public void Remove(Corpse relic)
    {
        if (_actors.Remove(relic.ID)) TellAll(relic, CMD_SPR_DELFAKEROLE, $"{relic.ID}");
    }

    public void Remove(Hero hero)
    {
        if (!_actors.Remove(hero.ID))
            return;
        _heroes.Remove(hero);
        if (hero.Pet != null) Remove(hero.Pet);
        Tell(hero, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = [hero.ID] });
    }

    /// <summary>Who has come into another block meets those there and leaves others behind.</summary>
    public void Follow(Actor actor, TimeSpan now)
    {
        var before = actor.Block;
        var block = BlockAt(actor.At(now));
        if (block == before)
            return;
        actor.Block = block;
        var lost = new List<int>();
        foreach (var other in _actors.Values)
        {
            var far = Math.Max(SightOf(actor), SightOf(other));
            if (other == actor || AreNear(before, other.Block, far) == AreNear(block, other.Block, far))
                continue;
            if (AreNear(block, other.Block, far))
            {
                Meet(actor, other, now);
                continue;
            }
            lost.Add(other.ID);
            Part(other, [actor.ID]);
        }
        var left = new List<int>();
        if (actor is Hero hero)
            foreach (var pack in _packs.Values.Where(pack => pack.IsSeenBy(hero)))
            {
                var there = BlockAt(pack.At);
                if (AreNear(block, there) && !AreNear(before, there)) hero.Visitor.Send(CMD_SPR_NEWGOODSPACK, pack.ToSend(land.Code));
                else if (AreNear(before, there) && !AreNear(block, there)) left.Add(pack.ID);
            }
        if (lost.Count + left.Count > 0)
            Part(actor, lost, left);
    }

    public DroppedItem? FindPack(int id) => _packs.GetValueOrDefault(id);

    public bool HasPackAt((int X, int Y) cell)
    {
        foreach (var pack in _packs.Values)
            if (pack.At.Cell == cell)
                return true;
        return false;
    }

    public void Add(DroppedItem pack)
    {
        _packs.Add(pack.ID, pack);
        Send(BlockAt(pack.At), null, CMD_SPR_NEWGOODSPACK, pack.ToSend(land.Code), pack.IsSeenBy);
    }

    /// <summary>Everybody sees who has taken it.</summary>
    public void Take(DroppedItem pack, Hero taker)
    {
        if (_packs.Remove(pack.ID))
            Send(BlockAt(pack.At), null, CMD_SPR_DELGOODSPACK, $"{pack.ID}:{taker.ID}", pack.IsSeenBy);
    }

    /// <summary>Nobody wanted it.</summary>
    /// <returns>Whether it still lay there.</returns>
    public bool Clear(DroppedItem pack)
    {
        if (!_packs.Remove(pack.ID))
            return false;
        Send(BlockAt(pack.At), null, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { goodsPackIds = [pack.ID] }, pack.IsSeenBy);
        return true;
    }

    public void LiftCurtains(TimeSpan now)
    {
        Land = land;
        Changed = now;
        foreach (var hero in _heroes) TellOfCurtains(hero);
    }

    /// <summary>A client lets them hang until it hears otherwise.</summary>
    public void TellOfCurtains(Hero hero)
    {
        if (land.Curtains.Count > 0 && !IsCurtained) hero.Visitor.Send(CMD_SPR_MAPAIEVENT, "0");
    }

    /// <summary>Whether time passes for a monster.</summary>
    public bool GoesOn(Monster beast)
    {
        if (IsSeen(beast))
            return true;
        if (!beast.IsBusy)
            return false;
        // Who loses his line in a dungeon finds his fight as it was.
        return Dungeon == null || _heroes.Count > 0;
    }

    private bool IsSeen(Monster beast)
    {
        foreach (var hero in _heroes)
            if (AreNear(hero.Block, beast.Block, SightOf(beast)))
                return true;
        return false;
    }

    /// <summary>Where monsters stand or are about to stand, near a cell. Good until somebody else asks.</summary>
    public List<(int X, int Y)> TakenAround((int X, int Y) cell, int far, Monster except)
    {
        _taken.Clear();
        foreach (var beast in _beasts)
            if (beast != except && beast.Goal is var goal && Math.Abs(goal.X - cell.X) <= far && Math.Abs(goal.Y - cell.Y) <= far)
                _taken.Add(goal);
        return _taken;
    }

    /// <summary>Sends the same to all players who see somebody, but not to the one who leads him.</summary>
    public void Tell<T>(Actor about, TCPGameServerCmds command, T record) => Send(about.Block, about.Player, command, record, far: SightOf(about));

    /// <summary>And to the one whom it is about, too.</summary>
    public void TellAll<T>(Actor about, TCPGameServerCmds command, T record, Func<Hero, bool>? isMeant = null) => Send(about.Block, null, command, record, isMeant, SightOf(about));

    /// <summary>What many get is written down once, and not at all when nobody is there.</summary>
    private void Send<T>((int X, int Y) block, Hero? except, TCPGameServerCmds command, T record, Func<Hero, bool>? isMeant = null, int far = Sight)
    {
        byte[]? body = null;
        foreach (var hero in _heroes)
            if (hero != except && AreNear(block, hero.Block, far) && isMeant?.Invoke(hero) != false)
                hero.Visitor.SendBody(command, body ??= record is string text ? Encoding.UTF8.GetBytes(text) : DataHelper.ObjectToBytes(record));
    }

    private static void Meet(Actor one, Actor other, TimeSpan now)
    {
        if (one is Hero first)
            other.Show(first, now);
        if (other is Hero second)
            one.Show(second, now);
    }

    private static void Part(Actor watcher, List<int> gone, List<int>? packs = null)
    {
        if (watcher is Hero hero)
            hero.Visitor.Send(CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = gone, goodsPackIds = packs });
    }

    private static int SightOf(Actor actor) => actor is Monster { Kind.IsGreat: true } ? SightOfGreat : Sight;

    private static bool AreNear((int X, int Y) one, (int X, int Y) other, int far = Sight) => Math.Abs(other.X - one.X) <= far && Math.Abs(other.Y - one.Y) <= far;

    private static (int, int) BlockAt(Position place) => (place.Cell.X / BlockSize, place.Cell.Y / BlockSize);
}
