using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>The maps and all who are on them, on the realm's clock.</summary>
internal sealed class WorldSimulation
{
    /// <summary>Below the numbers by which clients know their villagers.</summary>
    private const int FirstID = 1_000_000_000;

    /// <summary>Centimetres: from there nobody goes on with a fight.</summary>
    private const int EscapeDistance = 2000;

    /// <summary>Centimetres between two things that grow: the largest ones just do not touch.</summary>
    private const int GatherSpacing = 140;

    private static readonly TimeSpan SlowUpdateInterval = TimeSpan.FromSeconds(1);

    private readonly TimeProvider _time;
    private readonly long _start;
    private readonly Dictionary<int, MapInstance> _maps = [];
    private readonly List<MapInstance> _dungeons = [];

    private readonly PriorityQueue<Action, TimeSpan> _scheduled = new();
    private int _lastID = FirstID;
    private readonly EveningLight _eveningLight;
    private TimeSpan _nextSlowUpdate;
    private DateTime _startDate;

    public WorldSimulation(GameData gameData, TimeProvider time, Random random)
    {
        GameData = gameData;
        this._time = time;
        Random = random;
        _start = time.GetTimestamp();
        Messages = new MessageQueue(time);
        DisconnectedHeroes = new DisconnectedHeroes(this);
        Leveling = new Leveling(this);
        Combat = new Combat(this, gameData, random);
        Quests = new Quests(this, random);
        Loot = new Loot(this, random);
        Interactions = new Interactions(this);
        Dungeons = new Dungeons(this);
        Teams = new Teams(this);
        Rewards = new Rewards(this);
        ExperienceBonus = new ExperienceBonus(this);
        _eveningLight = new EveningLight(this);
        Announcements = new Announcements(this);
        Cutscenes = new Cutscenes(this);
        foreach (var mapData in gameData.Maps.Values)
            if (gameData.FindDungeon(mapData.Code) == null)
                _maps.Add(mapData.Code, OpenMap(mapData, null));
    }

    /// <summary>Somebody has to leave the dungeon in which he is.</summary>
    public event Action<Hero>? DungeonClosed;

    public GameData GameData { get; }

    /// <summary>Decides whatever is left to chance.</summary>
    public Random Random { get; }

    /// <summary>Brings players what others say and give to them.</summary>
    public MessageQueue Messages { get; }

    public DisconnectedHeroes DisconnectedHeroes { get; }

    public Leveling Leveling { get; }

    public Combat Combat { get; }

    public Quests Quests { get; }

    public Loot Loot { get; }

    public Interactions Interactions { get; }

    public Dungeons Dungeons { get; }

    public Teams Teams { get; }

    public Rewards Rewards { get; }

    public ExperienceBonus ExperienceBonus { get; }

    public Announcements Announcements { get; }

    public Cutscenes Cutscenes { get; }

    /// <summary>All lands, and the dungeons that are open.</summary>
    public IEnumerable<MapInstance> Maps => _maps.Values.Concat(_dungeons);

    public TimeSpan Now => _time.GetElapsedTime(_start);

    /// <summary>The time of day as clients know it. It never goes back, not even when summer ends: else skills would rest an hour longer.</summary>
    public DateTime Date
    {
        get
        {
            var date = _time.GetLocalNow().DateTime;
            var now = Now;
            if (date - now > _startDate) _startDate = date - now;
            return _startDate + now;
        }
    }

    /// <summary>The same in milliseconds.</summary>
    public long Clock => Date.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>The number of the day.</summary>
    public int Today => (int)(Clock / (long)TimeSpan.FromDays(1).TotalMilliseconds);

    /// <summary>Does something later, as part of a step.</summary>
    public void Schedule(TimeSpan delay, Action work) => _scheduled.Enqueue(work, Now + delay);

    /// <summary>A number for a monster or for something on the ground.</summary>
    public int NextID() => ++_lastID;

    /// <summary>Lets a monster appear somewhere about its home. One that was called comes there, and is at home where its caller is.</summary>
    public Monster SpawnMonster(MonsterDefinition definition, MapInstance map, Spawn spawn, Monster? summoner = null)
    {
        var monster = new Monster(NextID(), definition, map, summoner == null
            ? spawn : spawn with { Position = summoner.Spawn.Position }, FindSpawnPosition(spawn, map, definition), summoner);
        map.Add(monster, Now);
        return monster;
    }

    /// <summary>Takes a dead one away. In the open lands another comes in its place, but for who was called; a dungeon's rooms stay clear.</summary>
    public void RemoveDead(Monster monster)
    {
        var map = monster.Map;
        map.RemoveDead(monster);
        if (map.Dungeon == null && monster.Spawn.Count > 0)
            Schedule(monster.RespawnTime, () => SpawnMonster(monster.Definition, map, monster.Spawn));
        if (map.HasBossBarriers && map.Monsters.Count == 0) SpawnBoss(map);
    }

    /// <summary>One of the lands that all share.</summary>
    public MapInstance? FindMap(int code) => _maps.GetValueOrDefault(code);

    /// <summary>The land where every role begins.</summary>
    public MapData StartMap => _maps.MinBy(static entry => entry.Key).Value.Data;

    /// <summary>Makes a role ready to enter: its strength by what it wears, and life again if it had fallen, unless it comes back to where it lies.</summary>
    public void PrepareRole(Role savedRole)
    {
        var role = savedRole.Data;
        HeroStats.Compute(savedRole, GameData);
        Dungeons.ResetDailyEntries(role);
        Teams.RestoreMembership(role);
        Quests.AdaptToChangedStory(savedRole);
        Quests.SetChapterTitle(role);
        // Nothing was cast on it later than now, unless the clock was put back while it was away.
        foreach (var buff in role.BufferDataList ?? []) buff.StartTime = Math.Min(buff.StartTime, Clock);
        foreach (var (type, end) in role.skillTypeCDData ?? [])
            if (end - Clock > 2 * GameData.LongestCooldown.TotalMilliseconds) role.skillTypeCDData!.Remove(type);
        // The land where it was saved may be gone.
        if (FindMap(role.MapCode) == null && _maps.Count > 0)
            (role.MapCode, role.PosX, role.PosY) = (StartMap.Code, StartMap.RespawnPosition.X, StartMap.RespawnPosition.Y);
        var isReviving = role.LifeV <= 0 && DisconnectedHeroes.Find(role.RoleID) == null;
        if (isReviving) (role.LifeV, role.MagicV) = (role.MaxLifeV, role.MaxMagicV);
        if (FindMap(role.MapCode) is { } map
            && map.FreePositionNear(isReviving ? map.Data.RespawnPosition : new Position(role.PosX, role.PosY), Now) is var position)
            (role.PosX, role.PosY) = (position.X, position.Y);
    }

    /// <summary>Where a journey leads to: friends of whoever has been longest in a dungeon come to him, for as long as its boss stands. Null while nobody has opened it.</summary>
    public MapInstance? FindInstance(MapTransfer transfer, int team) => transfer.Dungeon == null ? FindMap(transfer.Map.Code)
        : transfer.Instance ?? FindTeamDungeon(transfer.Dungeon, team);

    /// <summary>The one copy of a dungeon to which the members of a team come.</summary>
    public MapInstance? FindTeamDungeon(Dungeon dungeon, int team) => team <= 0 ? null
        : _dungeons.Find(one => one.Dungeon == dungeon && one.HasBoss && HostOf(one) is { } host && Teams.Find(host.ID)?.ID == team);

    /// <summary>Who has been there longest. Who has gone of his own will, or is cut off and goes with nobody, is it only while nobody else is there.</summary>
    private Hero? HostOf(MapInstance dungeon) =>
        AllHeroesIn(dungeon).MinBy(hero => (hero.Session.HasQuit || hero.Session.Stage == SessionState.Gone && Teams.Find(hero.ID) == null,
            hero.EnteredAt));

    /// <summary>Whether the dungeon to which somebody comes back has closed while he loaded its map.</summary>
    public bool IsClosed(MapTransfer transfer) => transfer.Instance is { } copy && !_dungeons.Contains(copy);

    /// <summary>Lets a role appear in a dungeon, or else where it was saved; null while the realm has no such map.</summary>
    public Hero? Enter(ClientSession session, Role role, MapTransfer? transfer)
    {
        if ((transfer == null ? FindMap(role.Data.MapCode) : FindInstance(transfer, role.Data.TeamID)
            ?? OpenMap(transfer.Map, transfer.Dungeon)) is not { } map)
            return null;
        var position = map.FreePositionNear(transfer?.Position ?? new Position(role.Data.PosX, role.Data.PosY), Now);
        var before = DisconnectedHeroes.Reclaim(role.Data.RoleID);
        var hero = new Hero(session, role, map, position, GameData, Now) { Direction = role.Data.RoleDirection,
            EnteredAt = before?.Map == map ? before.EnteredAt : Now };
        Cutscenes.BeginLoading(hero);
        map.Add(hero, Now);
        // He may have come elsewhere: where he was nothing is left to do.
        if (before != null) CloseIfEmpty(before.Map);
        DisconnectedHeroes.QuitOtherHeroesOf(session);
        foreach (var monster in map.Monsters) monster.Aggro.ReplaceReturning(hero);
        hero.SummonPet(hero.PetItem, Now);
        hero.OpenDungeon = map is { Dungeon.ID: var questID, HasBoss: true } ? questID : 0;
        if (map.Dungeon is { } dungeon && transfer?.Instance == null) Dungeons.CountEntry(hero, dungeon);
        SendMapState(hero);
        // He has loaded the map for longer than anybody waits for him.
        if (!hero.IsAlive && before == null) Revival.Revive(hero, onTheSpot: false, Now);
        Combat.KillCredit.GiveQueuedRewards(hero);
        return hero;
    }

    /// <summary>His client has loaded the land once more: his line broke, or he was sent on, before the first time was over. It has forgotten everybody.</summary>
    public void ResendMap(Hero hero)
    {
        hero.Map.SendSurroundings(hero, Now);
        SendMapState(hero);
    }

    private void SendMapState(Hero hero)
    {
        var map = hero.Map;
        foreach (var npc in map.Data.Npcs) hero.Session.Send(CMD_SPR_NEWNPC, npc.ToMessage(map.Data.Code));
        if (map.Dungeon is { } dungeon) Dungeons.SendStatus(hero, dungeon, map);
        map.SendBarrierState(hero);
        Teams.OnHeroEntered(hero);
        _eveningLight.SendProgress(hero);
    }

    public void Leave(Hero hero)
    {
        hero.SavePosition(Now);
        hero.OpenDungeon = 0;
        hero.Map.Remove(hero);
        Loot.CollectForAbsent(hero.Map);
        CloseIfEmpty(hero.Map);
    }

    /// <summary>Unless somebody is there, or may come back.</summary>
    public void CloseIfEmpty(MapInstance map)
    {
        if (!AllHeroesIn(map).Any()) _dungeons.Remove(map);
    }

    /// <summary>The roles that are on a map, or have lost their line there. Who has gone of his own will may come back, but wins nothing meanwhile.</summary>
    public IEnumerable<Hero> HeroesIn(MapInstance map) => AllHeroesIn(map).Where(static hero => !hero.Session.HasQuit);

    private IEnumerable<Hero> AllHeroesIn(MapInstance map) => map.Heroes.Concat(DisconnectedHeroes.OnMap(map));

    /// <summary>What happens by itself, several times a second.</summary>
    public void Update()
    {
        var now = Now;
        while (_scheduled.TryPeek(out _, out var due) && due <= now)
            _scheduled.Dequeue()();
        var isHealing = now >= _nextSlowUpdate;
        if (isHealing)
        {
            _nextSlowUpdate = now + SlowUpdateInterval;
            Teams.Update();
            _eveningLight.Update();
        }
        foreach (var map in Maps)
        {
            foreach (var hero in map.Heroes)
            {
                map.UpdateBlock(hero, now);
                if (hero.Pet is { } pet)
                {
                    if (pet.IsTooFar(now)) pet.ReturnToOwner(now);
                    else map.UpdateBlock(pet, now);
                }
                // Whoever fights at once where a scroll has taken him would miss it a second later.
                Cutscenes.StartIfNear(hero);
                if (!isHealing)
                    continue;
                Regenerate(hero, now);
                if (hero.IsAlive) hero.RepeatServerMove(now);
                hero.Bag.DeliverQueued();
                // Nobody reads in a fight.
                if (hero.IsOutOfCombat(now)) hero.Bag.NotifyQueued();
                Combat.KillCredit.GiveQueuedRewards(hero);
                Quests.CheckPlaces(hero);
                Rewards.SendIfChanged(hero);
                ExperienceBonus.SendIfChanged(hero);
            }
            if (map.Dungeon != null && IsPaused(map))
                continue;
            // Some call others while it is their turn.
            for (var i = 0; i < map.Monsters.Count; i++)
            {
                var monster = map.Monsters[i];
                if (!map.IsActive(monster))
                    continue;
                monster.Update(Combat, Random, now);
                if (isHealing) monster.Regenerate();
                map.UpdateBlock(monster, now);
            }
        }
    }

    /// <summary>Whoever has lost his line in a dungeon finds his fight as it was, unless a friend fights on. One who lies there does not.</summary>
    private bool IsPaused(MapInstance dungeon) =>
        !dungeon.Heroes.Any(static hero => hero.IsAlive)
            && DisconnectedHeroes.OnMap(dungeon).Any(static hero => hero.IsAlive && !hero.Session.HasQuit);

    /// <summary>Makes a map with those who live on it.</summary>
    private MapInstance OpenMap(MapData mapData, Dungeon? dungeon)
    {
        var map = new MapInstance(mapData, () => Clock, dungeon) { OpenedAt = Now, InstanceID = dungeon == null ? 0 : NextID() };
        SpawnMonsters(map, isBoss: false);
        if (!map.HasBossBarriers || map.Monsters.Count == 0) SpawnBoss(map);
        if (dungeon == null)
            return map;
        _dungeons.Add(map);
        Schedule(dungeon.TimeLimit, () =>
        {
            foreach (var hero in AllHeroesIn(map).ToList()) DisconnectedHeroes.Expire(hero);
            foreach (var hero in map.Heroes.ToList())
            {
                hero.SendNotice(Dungeons.TimeUpNotice);
                DungeonClosed?.Invoke(hero);
            }
        });
        return map;
    }

    private void SpawnBoss(MapInstance map)
    {
        map.RemoveBossBarriers(Now);
        SpawnMonsters(map, isBoss: true);
    }

    /// <summary>Lets those appear who live on a map: the boss of a dungeon, or all others.</summary>
    private void SpawnMonsters(MapInstance map, bool isBoss)
    {
        foreach (var spawn in map.Data.Spawns)
            for (var i = 0; i < spawn.Count && spawn.MonsterID == map.Dungeon?.BossID == isBoss
                && GameData.Monsters.TryGetValue(spawn.MonsterID, out var definition); i++)
                SpawnMonster(definition, map, spawn);
    }

    /// <summary>Magic always comes back by itself, life once a fight is over. Nobody rests while nothing can harm him: else one could win by coming back often.</summary>
    private static void Regenerate(Hero hero, TimeSpan now)
    {
        var role = hero.Data;
        if (!hero.IsAlive || hero.InCutsceneUntil > now || role.LifeV == role.MaxLifeV && role.MagicV == role.MaxMagicV)
            return;
        role.MagicV = Math.Min(role.MaxMagicV, role.MagicV + Math.Max(1, role.MaxMagicV / 50));
        if (hero.IsOutOfCombat(now))
            hero.Life += hero.LifeRegen;
        hero.BroadcastLife();
    }

    /// <summary>Somewhere on its map, but behind no curtain: it could not come back from there.</summary>
    public Position RandomPosition(Hero hero)
    {
        var here = hero.PositionAt(Now);
        var cells = hero.Map.Data.ReachableCells(here.Cell).ToList();
        // Who reads a scroll in a fight wants to get out of it: to where nobody follows him, if there is such a place.
        if (cells.FindAll(cell => Position.CellCenter(cell.X, cell.Y).DistanceTo(here) > EscapeDistance) is { Count: > 0 } distant)
            cells = distant;
        var attackers = hero.Map.Monsters.Where(monster => monster.Target == hero).ToList();
        if (cells.FindAll(cell => !attackers
            .Exists(monster => monster.Leash.DistanceToEdge(Position.CellCenter(cell.X,
                cell.Y)) >= -monster.Definition.AttackRange)) is { Count: > 0 } unreachable)
            cells = unreachable;
        var (x, y) = cells[Random.Next(cells.Count)];
        return Position.CellCenter(x, y);
    }

    /// <summary>Somewhere in its camp, beside the others. What is gathered stays there, so it comes clear of all others while there is room: two drops
    /// would look like one whose name is written twice, and driftwood lay in driftwood.</summary>
    private Position FindSpawnPosition(Spawn spawn, MapInstance map, MonsterDefinition definition)
    {
        (Position At, double Room)? widest = null;
        for (var i = 0; i < 20; i++)
        {
            var angle = Random.NextDouble() * Math.Tau;
            var distance = Math.Sqrt(Random.NextDouble()) * spawn.Radius;
            var (x, y) = new Position(spawn.Position.X + (int)(Math.Sin(angle) * distance),
                spawn.Position.Y + (int)(Math.Cos(angle) * distance)).Cell;
            if (!map.Data.HasRoomFor((x, y), definition.Length))
                continue;
            // Great ones have their place, who is called comes at once, and who has no size is in nobody's way.
            if (definition is { CanFight: true, IsElite: false, Length: > 0 } && spawn.Count > 0)
                return map.Data.NearestWalkable(Position.CellCenter(x, y), cell => Monster.HasRoom(map, definition, cell)
                    && map.Data.IsLineWalkable((x, y), cell));
            var position = Position.CellCenter(x, y);
            var room = definition.CanFight
                ? GatherSpacing : map.Monsters
                .Select(monster => Position.CellCenter(monster.Destination.X, monster.Destination.Y).DistanceTo(position))
                    .DefaultIfEmpty(GatherSpacing).Min();
            if (room >= GatherSpacing)
                return position;
            if (widest is not { Room: var widestRoom } || room > widestRoom) widest = (position, room);
        }
        return widest?.At ?? map.Data.NearestWalkable(spawn.Position);
    }
}
