using System.Text;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>A running map with its actors. Tracks which players see which actors.</summary>
/// <param name="clock">The server's time in ms.</param>
internal sealed class MapInstance(MapData mapData, Func<long> clock, Dungeon? dungeon = null)
{
    /// <summary>In cells. Players see their own block and the eight around it.</summary>
    private const int BlockSize = 16;

    /// <summary>In blocks. Elites and bosses are visible from farther away, so that a hero still sees what they do after he has stepped
    /// back.</summary>
    private const int ViewRange = 1, EliteViewRange = 3;

    private readonly Dictionary<int, Actor> _actors = [];
    private readonly List<Hero> _heroes = [];
    private readonly List<Monster> _monsters = [];
    private readonly Dictionary<int, DroppedItem> _droppedItems = [];
    private readonly List<(int X, int Y)> _occupiedCells = [];
    private readonly Dictionary<int, int> _penalties = [];

    public MapData Data { get; private set; } = dungeon == null || mapData.BossBarriers.Count == 0 ? mapData : mapData.WithBossBarriers();

    /// <summary>When the boss barriers opened, or the map if it has none.</summary>
    public TimeSpan TerrainChanged { get; private set; }

    /// <summary>Whether barriers still close the boss room. The boss appears when they open.</summary>
    public bool HasBossBarriers => Data != mapData;

    /// <summary>Null for a shared map.</summary>
    public Dungeon? Dungeon => dungeon;

    /// <summary>Tells apart the instances of one dungeon; 0 for a shared map.</summary>
    public int InstanceID { get; init; }

    public TimeSpan OpenedAt { get; init; }

    /// <summary>IDs of the heroes in the dungeon at the beginning of a fight with its boss. They get its rewards even without a hit of
    /// their own.</summary>
    public HashSet<int> BossFightHeroes { get; } = [];

    /// <summary>The server's time in ms.</summary>
    public long Clock => clock();

    /// <summary>Heroes whose players are connected. <see cref="WorldSimulation.HeroesExceptQuit"/> also returns disconnected
    /// ones.</summary>
    public IReadOnlyList<Hero> ConnectedHeroes => _heroes;

    public IReadOnlyList<Monster> Monsters => _monsters;

    public IEnumerable<DroppedItem> DroppedItems => _droppedItems.Values;

    public IEnumerable<DeathMarker> DeathMarkers => _actors.Values.OfType<DeathMarker>();

    /// <summary>Whether the boss is alive, or will appear later.</summary>
    public bool HasBoss => Dungeon != null && (HasBossBarriers || Boss != null);

    /// <summary>Whether disconnected heroes can return. They can return to a dungeon only until its boss is defeated.</summary>
    public bool AllowsReturn => Dungeon == null || HasBoss;

    public bool IsBossFightRunning => Boss is { } boss && (boss.Aggro.IsInCombat || boss.Life < boss.MaxLife);

    private Monster? Boss => Dungeon == null ? null : _monsters.Find(monster => monster.Definition.ID == Dungeon.BossID);

    /// <summary>Returns the center of the nearest walkable cell without a hero.</summary>
    public Position FreePositionNear(Position wanted, TimeSpan now) =>
        mapData.NearestWalkable(wanted, cell => !_heroes.Exists(hero => hero.PositionAt(now).Cell == cell));

    /// <summary>Lowers a hero's dungeon score, but not that of the others.</summary>
    public void AddPenalty(Hero hero, int penalty) => _penalties[hero.ID] = PenaltyOf(hero) + penalty;

    public int PenaltyOf(Hero hero) => _penalties.GetValueOrDefault(hero.ID);

    public Actor? Find(int id) => _actors.GetValueOrDefault(id);

    /// <summary>Adds an actor and shows it to the players in view.</summary>
    public void Add(Actor actor, TimeSpan now)
    {
        _actors.Add(actor.ID, actor);
        if (actor is Hero hero) _heroes.Add(hero);
        else if (actor is Monster monster) _monsters.Add(monster);
        actor.ViewBlock = BlockAt(actor.PositionAt(now));
        foreach (var viewer in _heroes)
            if (viewer != actor && AreNear(actor.ViewBlock, viewer.ViewBlock, ViewRangeOf(actor)))
                actor.ShowTo(viewer, now);
        if (actor is Hero arrival) SendSurroundings(arrival, now);
    }

    /// <summary>Sends all actors and dropped items in view.</summary>
    public void SendSurroundings(Hero hero, TimeSpan now)
    {
        foreach (var other in _actors.Values)
            if (other != hero && AreNear(hero.ViewBlock, other.ViewBlock, ViewRangeOf(other)))
                other.ShowTo(hero, now);
        foreach (var item in _droppedItems.Values)
            if (item.IsVisibleTo(hero) && AreNear(hero.ViewBlock, BlockAt(item.Position)))
                hero.Session.Send(CMD_SPR_NEWGOODSPACK, item.ToMessage(mapData.Code));
    }

    /// <summary>Shows or hides the objects of a quest when it has started or its goals are reached.</summary>
    public void UpdateQuestObjects(Hero hero, int monsterID, TimeSpan now)
    {
        foreach (var monster in _monsters)
        {
            if (!monster.Spawn.IsQuestOnly || monster.Definition.ID != monsterID || !AreNear(hero.ViewBlock, monster.ViewBlock))
                continue;
            if (monster.IsVisibleTo(hero)) monster.ShowTo(hero, now);
            // Clients remove the object as if the hero had gathered it.
            else hero.Session.Send(CMD_SPR_INJURE, monster.ToGatheredMessage(hero));
        }
    }

    /// <summary>Removes a dead monster. Clients do that by themselves after the death animation.</summary>
    public void RemoveDead(Monster monster)
    {
        _actors.Remove(monster.ID);
        _monsters.Remove(monster);
    }

    /// <summary>Removes a living monster.</summary>
    public void Remove(Monster monster)
    {
        RemoveDead(monster);
        BroadcastToOthers(monster, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = [monster.ID] });
    }

    public void Remove(Pet pet)
    {
        if (_actors.Remove(pet.ID)) Broadcast(pet, CMD_SPR_NEWPET, new PetData { PetId = pet.ID, OwnerRoleID = pet.Controller.ID });
    }

    public void Remove(DeathMarker marker)
    {
        if (_actors.Remove(marker.ID)) Broadcast(marker, CMD_SPR_DELFAKEROLE, $"{marker.ID}");
    }

    public void Remove(Hero hero)
    {
        if (!_actors.Remove(hero.ID))
            return;
        _heroes.Remove(hero);
        if (hero.Pet != null) Remove(hero.Pet);
        BroadcastToOthers(hero, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = [hero.ID] });
    }

    /// <summary>Moves an actor to its current block, and updates who sees what.</summary>
    public void UpdateViewBlock(Actor actor, TimeSpan now)
    {
        var before = actor.ViewBlock;
        var block = BlockAt(actor.PositionAt(now));
        if (block == before)
            return;
        actor.ViewBlock = block;
        var lost = new List<int>();
        foreach (var other in _actors.Values)
        {
            var range = Math.Max(ViewRangeOf(actor), ViewRangeOf(other));
            if (other == actor || AreNear(before, other.ViewBlock, range) == AreNear(block, other.ViewBlock, range))
                continue;
            if (AreNear(block, other.ViewBlock, range))
            {
                ShowToEachOther(actor, other, now);
                continue;
            }
            lost.Add(other.ID);
            SendRemoved(other, [actor.ID]);
        }
        var left = new List<int>();
        if (actor is Hero hero)
            foreach (var item in _droppedItems.Values.Where(droppedItem => droppedItem.IsVisibleTo(hero)))
            {
                var itemBlock = BlockAt(item.Position);
                if (AreNear(block, itemBlock) && !AreNear(before, itemBlock))
                    hero.Session.Send(CMD_SPR_NEWGOODSPACK, item.ToMessage(mapData.Code));
                else if (AreNear(before, itemBlock) && !AreNear(block, itemBlock)) left.Add(item.ID);
            }
        if (lost.Count + left.Count > 0)
            SendRemoved(actor, lost, left);
    }

    public DroppedItem? FindDroppedItem(int id) => _droppedItems.GetValueOrDefault(id);

    public bool HasDroppedItemAt((int X, int Y) cell)
    {
        foreach (var item in _droppedItems.Values)
            if (item.Position.Cell == cell)
                return true;
        return false;
    }

    public void Add(DroppedItem item)
    {
        _droppedItems.Add(item.ID, item);
        BroadcastNear(BlockAt(item.Position), null, CMD_SPR_NEWGOODSPACK, item.ToMessage(mapData.Code), item.IsVisibleTo);
    }

    /// <summary>Removes an item that a hero has picked up. His client plays an animation.</summary>
    public void RemoveTaken(DroppedItem item, Hero taker)
    {
        if (_droppedItems.Remove(item.ID))
            BroadcastNear(BlockAt(item.Position), null, CMD_SPR_DELGOODSPACK, $"{item.ID}:{taker.ID}", item.IsVisibleTo);
    }

    /// <summary>Removes an item that no hero has picked up.</summary>
    /// <returns>False if it was already gone.</returns>
    public bool RemoveExpired(DroppedItem item)
    {
        if (!_droppedItems.Remove(item.ID))
            return false;
        BroadcastNear(BlockAt(item.Position), null, CMD_OBJECTS_LEAVE, new SC_RemoveCreature { goodsPackIds = [item.ID] },
            item.IsVisibleTo);
        return true;
    }

    public void RemoveBossBarriers(TimeSpan now)
    {
        Data = mapData;
        TerrainChanged = now;
        foreach (var hero in _heroes) SendBarrierState(hero);
    }

    /// <summary>Clients show closed barriers until they get this message.</summary>
    public void SendBarrierState(Hero hero)
    {
        if (mapData.BossBarriers.Count > 0 && !HasBossBarriers) hero.Session.Send(CMD_SPR_MAPAIEVENT, "0");
    }

    /// <summary>Whether a monster is simulated: if a player sees it, or until its fight is over.</summary>
    public bool IsActive(Monster monster)
    {
        if (IsInView(monster))
            return true;
        if (!monster.IsEngaged)
            return false;
        // Without players a dungeon pauses, so that they find their fight unchanged after a reconnect.
        return Dungeon == null || _heroes.Count > 0;
    }

    private bool IsInView(Monster monster)
    {
        foreach (var hero in _heroes)
            if (AreNear(hero.ViewBlock, monster.ViewBlock, ViewRangeOf(monster)))
                return true;
        return false;
    }

    /// <summary>Returns the cells near a position where other monsters stand or will stop. The list is reused by the next call.</summary>
    public List<(int X, int Y)> OccupiedCellsNear((int X, int Y) cell, int range, Monster except)
    {
        _occupiedCells.Clear();
        foreach (var monster in _monsters)
        {
            var occupied = monster.Destination;
            if (monster != except && Math.Abs(occupied.X - cell.X) <= range && Math.Abs(occupied.Y - cell.Y) <= range)
                _occupiedCells.Add(occupied);
        }
        return _occupiedCells;
    }

    /// <summary>Sends a message to all players who see an actor, except to the player who controls it.</summary>
    public void BroadcastToOthers<T>(Actor about, TCPGameServerCmds command, T record) =>
        BroadcastNear(about.ViewBlock, about.Controller, command, record, range: ViewRangeOf(about));

    /// <summary>Sends a message to all players who see an actor, including the player who controls it.</summary>
    public void Broadcast<T>(Actor about, TCPGameServerCmds command, T record, Func<Hero, bool>? filter = null) =>
        BroadcastNear(about.ViewBlock, null, command, record, filter, ViewRangeOf(about));

    /// <summary>Serializes the message only once, and only if there is a recipient.</summary>
    private void BroadcastNear<T>((int X, int Y) block, Hero? except, TCPGameServerCmds command, T record, Func<Hero, bool>? filter = null,
        int range = ViewRange)
    {
        byte[]? body = null;
        foreach (var hero in _heroes)
        {
            if (hero == except || !AreNear(block, hero.ViewBlock, range) || filter?.Invoke(hero) == false)
                continue;
            body ??= record is string text ? Encoding.UTF8.GetBytes(text) : DataHelper.ObjectToBytes(record);
            hero.Session.SendBody(command, body);
        }
    }

    private static void ShowToEachOther(Actor one, Actor other, TimeSpan now)
    {
        if (one is Hero first)
            other.ShowTo(first, now);
        if (other is Hero second)
            one.ShowTo(second, now);
    }

    private static void SendRemoved(Actor viewer, List<int> removed, List<int>? packs = null)
    {
        if (viewer is Hero hero)
            hero.Session.Send(CMD_OBJECTS_LEAVE, new SC_RemoveCreature { otherIds = removed, goodsPackIds = packs });
    }

    private static int ViewRangeOf(Actor actor) => actor is Monster { Definition.IsEliteOrBoss: true } ? EliteViewRange : ViewRange;

    private static bool AreNear((int X, int Y) one, (int X, int Y) other, int range = ViewRange) =>
        Math.Abs(other.X - one.X) <= range && Math.Abs(other.Y - one.Y) <= range;

    private static (int, int) BlockAt(Position position) => (position.Cell.X / BlockSize, position.Cell.Y / BlockSize);
}
