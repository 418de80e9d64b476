using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>Runs all maps and their actors.</summary>
internal sealed class WorldSimulation
{
    /// <summary>The IDs of <see cref="NextID"/> begin here, below <see cref="Interactions.FirstNpcID"/>.</summary>
    private const int FirstID = 1_000_000_000;

    /// <summary>In cm. A random teleport leads farther away than this, if the map allows it.</summary>
    private const int EscapeDistance = 2000;

    /// <summary>In cm. Plants keep this distance from each other and from monsters, if there is room.</summary>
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
        _time = time;
        Random = random;
        _start = time.GetTimestamp();
        Messages = new MessageQueue(time);
        DisconnectedHeroes = new DisconnectedHeroes(this);
        Leveling = new Leveling(this);
        Combat = new Combat(this, gameData, random);
        Quests = new Quests(this, random);
        Loot = new Loot(this, random);
        Interactions = new Interactions(this);
        DungeonRuns = new DungeonRuns(this);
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

    /// <summary>Raised when the time limit of a dungeon is over, for each hero still inside.</summary>
    public event Action<Hero>? DungeonClosed;

    public GameData GameData { get; }

    public Random Random { get; }

    /// <summary>Sends chat messages, announcements and red envelopes to players.</summary>
    public MessageQueue Messages { get; }

    public DisconnectedHeroes DisconnectedHeroes { get; }

    public Leveling Leveling { get; }

    public Combat Combat { get; }

    public Quests Quests { get; }

    public Loot Loot { get; }

    public Interactions Interactions { get; }

    public DungeonRuns DungeonRuns { get; }

    public Teams Teams { get; }

    public Rewards Rewards { get; }

    public ExperienceBonus ExperienceBonus { get; }

    public Announcements Announcements { get; }

    public Cutscenes Cutscenes { get; }

    /// <summary>Shared maps and open dungeons.</summary>
    public IEnumerable<MapInstance> Maps => _maps.Values.Concat(_dungeons);

    public TimeSpan Now => _time.GetElapsedTime(_start);

    /// <summary>The server's local time, to which clients set their clock. It never goes back, even when daylight saving time ends, or
    /// cooldowns would last an hour longer.</summary>
    public DateTime LocalTime
    {
        get
        {
            var date = _time.GetLocalNow().DateTime;
            var now = Now;
            if (date - now > _startDate) _startDate = date - now;
            return _startDate + now;
        }
    }

    /// <summary>The server's time in ms.</summary>
    public long Clock => LocalTime.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>The number of the current day.</summary>
    public int Today => (int)(Clock / (long)TimeSpan.FromDays(1).TotalMilliseconds);

    /// <summary>Runs an action during a later update.</summary>
    public void Schedule(TimeSpan delay, Action work) => _scheduled.Enqueue(work, Now + delay);

    /// <summary>Returns a new ID for a monster, corpse, grave lamp, ground effect, dropped item or dungeon instance.</summary>
    public int NextID() => ++_lastID;

    /// <summary>Adds a monster near a spawn point. A summoned monster keeps the spawn point of its summoner.</summary>
    public Monster SpawnMonster(MonsterDefinition definition, MapInstance map, Spawn spawn, Monster? summoner = null)
    {
        var ownSpawn = summoner == null ? spawn : spawn with { Position = summoner.Spawn.Position };
        var monster = new Monster(NextID(), definition, map, ownSpawn, FindSpawnPosition(spawn, map, definition), summoner);
        map.Add(monster, Now);
        return monster;
    }

    /// <summary>Removes a dead monster. On shared maps it respawns, unless it was summoned.</summary>
    public void RemoveDead(Monster monster)
    {
        var map = monster.Map;
        map.RemoveDead(monster);
        if (map.Dungeon == null && monster.Spawn.Count > 0)
            Schedule(monster.RespawnTime, () => SpawnMonster(monster.Definition, map, monster.Spawn));
        if (map.HasBossBarriers && map.Monsters.Count == 0) SpawnBoss(map);
    }

    /// <summary>Returns a shared map.</summary>
    public MapInstance? FindMap(int code) => _maps.GetValueOrDefault(code);

    /// <summary>The map where new heroes start.</summary>
    public MapData StartMap => _maps.MinBy(static entry => entry.Key).Value.Data;

    /// <summary>Updates a saved role before it enters: stats, quests, cooldowns, team and position. Dead heroes are revived, unless they
    /// return to where they died.</summary>
    public void PrepareRole(Role savedRole)
    {
        var role = savedRole.Data;
        HeroStats.Compute(savedRole, GameData);
        DungeonRuns.ResetDailyEntries(role);
        Teams.RestoreMembership(role);
        Quests.AdaptToChangedStory(savedRole);
        Quests.SetChapterTitle(role);
        // Only possible if the server's clock was set back.
        foreach (var buff in role.BufferDataList ?? []) buff.StartTime = Math.Min(buff.StartTime, Clock);
        foreach (var (type, end) in role.skillTypeCDData ?? [])
            if (end - Clock > 2 * GameData.LongestCooldown.TotalMilliseconds) role.skillTypeCDData!.Remove(type);
        // The map may no longer exist.
        if (FindMap(role.MapCode) == null && _maps.Count > 0)
        {
            role.MapCode = StartMap.Code;
            role.PosX = StartMap.RespawnPosition.X;
            role.PosY = StartMap.RespawnPosition.Y;
        }
        var isReviving = role.LifeV <= 0 && DisconnectedHeroes.Find(role.RoleID) == null;
        if (isReviving)
        {
            role.LifeV = role.MaxLifeV;
            role.MagicV = role.MaxMagicV;
        }
        if (FindMap(role.MapCode) is not { } map)
            return;
        var wanted = isReviving ? map.Data.RespawnPosition : new Position(role.PosX, role.PosY);
        var position = map.FreePositionNear(wanted, Now);
        role.PosX = position.X;
        role.PosY = position.Y;
    }

    /// <summary>Returns the map or dungeon to which a transfer leads; null if the dungeon has to be opened first.</summary>
    public MapInstance? FindInstance(MapTransfer transfer, int team)
    {
        if (transfer.Dungeon == null)
            return FindMap(transfer.Map.Code);
        return transfer.Instance ?? FindTeamDungeon(transfer.Dungeon, team);
    }

    /// <summary>Returns the instance of a dungeon that belongs to a team, until its boss is defeated.</summary>
    public MapInstance? FindTeamDungeon(Dungeon dungeon, int team)
    {
        return team <= 0 ? null : _dungeons.Find(one => one.Dungeon == dungeon && one.HasBoss && IsOfTeam(one));

        bool IsOfTeam(MapInstance instance) => HostOf(instance) is { } host && Teams.Find(host.ID)?.ID == team;
    }

    /// <summary>Returns the hero who has been in a dungeon longest. Heroes who have quit, or who are disconnected and without a team, only
    /// count if there is no other.</summary>
    private Hero? HostOf(MapInstance dungeon) =>
        HeroesIncludingQuit(dungeon).MinBy(hero => (IsUnlikelyToReturn(hero), hero.EnteredAt));

    private bool IsUnlikelyToReturn(Hero hero) =>
        hero.Session.HasQuit || hero.Session.State == SessionState.Disconnected && Teams.Find(hero.ID) == null;

    /// <summary>Whether the dungeon has closed while the hero's client was loading it.</summary>
    public bool IsClosed(MapTransfer transfer) => transfer.Instance is { } copy && !_dungeons.Contains(copy);

    /// <summary>Adds a hero to a dungeon, or to the map where he was saved. Returns null if the map does not exist.</summary>
    public Hero? Enter(ClientSession session, Role role, MapTransfer? transfer)
    {
        var map = transfer == null ? FindMap(role.Data.MapCode)
            : FindInstance(transfer, role.Data.TeamID) ?? OpenMap(transfer.Map, transfer.Dungeon);
        if (map == null)
            return null;
        var position = map.FreePositionNear(transfer?.Position ?? new Position(role.Data.PosX, role.Data.PosY), Now);
        var before = DisconnectedHeroes.Reclaim(role.Data.RoleID);
        var hero = new Hero(session, role, map, position, GameData, Now)
        {
            Direction = role.Data.RoleDirection,
            EnteredAt = before?.Map == map ? before.EnteredAt : Now,
        };
        Cutscenes.BeginLoading(hero);
        map.Add(hero, Now);
        // Close the dungeon in which the hero was before, if he has gone elsewhere.
        if (before != null) CloseIfEmpty(before.Map);
        DisconnectedHeroes.QuitOtherHeroesOf(session);
        foreach (var monster in map.Monsters) monster.Aggro.ReplaceReturning(hero);
        hero.SummonPet(hero.PetItem, Now);
        hero.OpenDungeon = map is { Dungeon.ID: var dungeonID, HasBoss: true } ? dungeonID : 0;
        if (map.Dungeon is { } dungeon && transfer?.Instance == null) DungeonRuns.CountEntry(hero, dungeon);
        SendMapState(hero);
        // The hero was to return to where he died, but loading took too long.
        if (!hero.IsAlive && before == null) Revival.Revive(hero, onTheSpot: false, Now);
        Combat.KillCredit.GiveQueuedRewards(hero);
        return hero;
    }

    /// <summary>Sends everything again to a client that has loaded the map again.</summary>
    public void ResendMap(Hero hero)
    {
        hero.Map.SendSurroundings(hero, Now);
        SendMapState(hero);
    }

    private void SendMapState(Hero hero)
    {
        var map = hero.Map;
        foreach (var npc in map.Data.Npcs) hero.Session.Send(CMD_SPR_NEWNPC, npc.ToMessage(map.Data.Code));
        if (map.Dungeon is { } dungeon) DungeonRuns.SendStatus(hero, dungeon, map);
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

    /// <summary>Closes a dungeon, unless a hero is there or may come back.</summary>
    public void CloseIfEmpty(MapInstance map)
    {
        if (!HeroesIncludingQuit(map).Any()) _dungeons.Remove(map);
    }

    /// <summary>Returns connected and disconnected heroes on a map, except after their player has quit. Such a player may come back, but
    /// gets nothing for kills meanwhile.</summary>
    public IEnumerable<Hero> HeroesExceptQuit(MapInstance map) => HeroesIncludingQuit(map).Where(static hero => !hero.Session.HasQuit);

    /// <summary>Returns connected and disconnected heroes on a map, also after their player has quit.</summary>
    private IEnumerable<Hero> HeroesIncludingQuit(MapInstance map) => map.ConnectedHeroes.Concat(DisconnectedHeroes.OnMap(map));

    /// <summary>Runs ten times per second.</summary>
    public void Update()
    {
        var now = Now;
        while (_scheduled.TryPeek(out _, out var due) && due <= now)
            _scheduled.Dequeue()();
        var isSlowUpdate = now >= _nextSlowUpdate;
        if (isSlowUpdate)
        {
            _nextSlowUpdate = now + SlowUpdateInterval;
            Teams.Update();
            _eveningLight.Update();
        }
        foreach (var map in Maps)
        {
            foreach (var hero in map.ConnectedHeroes)
            {
                UpdateHero(hero, now);
                if (isSlowUpdate) UpdateHeroSlowly(hero, now);
            }
            if (map.Dungeon == null || !IsPaused(map)) UpdateMonsters(map, isSlowUpdate, now);
        }
    }

    private void UpdateHero(Hero hero, TimeSpan now)
    {
        hero.Map.UpdateViewBlock(hero, now);
        if (hero.Pet is { } pet)
        {
            if (pet.IsTooFar(now)) pet.ReturnToOwner(now);
            else hero.Map.UpdateViewBlock(pet, now);
        }
        // Checked in each update, because a teleported hero may attack the boss at once.
        Cutscenes.StartIfNear(hero);
    }

    /// <summary>Runs every second.</summary>
    private void UpdateHeroSlowly(Hero hero, TimeSpan now)
    {
        Regenerate(hero, now);
        if (hero.IsAlive) hero.RepeatServerMove(now);
        hero.Bag.DeliverQueued();
        // Not in combat, where players would not read it.
        if (hero.IsOutOfCombat(now)) hero.Bag.NotifyQueued();
        Combat.KillCredit.GiveQueuedRewards(hero);
        Quests.CheckPlaces(hero);
        Rewards.Update(hero);
        ExperienceBonus.SendIfChanged(hero);
    }

    private void UpdateMonsters(MapInstance map, bool isSlowUpdate, TimeSpan now)
    {
        // Not a foreach, because monsters may summon others here.
        for (var i = 0; i < map.Monsters.Count; i++)
        {
            var monster = map.Monsters[i];
            if (!map.IsActive(monster))
                continue;
            monster.Update(Combat, Random, now);
            if (isSlowUpdate) monster.Regenerate();
            map.UpdateViewBlock(monster, now);
        }
    }

    /// <summary>Whether a dungeon waits for disconnected heroes, so that they find their fight unchanged. It goes on while a connected hero
    /// is alive there.</summary>
    private bool IsPaused(MapInstance dungeon) =>
        !dungeon.ConnectedHeroes.Any(static hero => hero.IsAlive)
            && DisconnectedHeroes.OnMap(dungeon).Any(static hero => hero.IsAlive && !hero.Session.HasQuit);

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
            foreach (var hero in HeroesIncludingQuit(map).ToList()) DisconnectedHeroes.Expire(hero);
            foreach (var hero in map.ConnectedHeroes.ToList())
            {
                hero.SendNotice(DungeonRuns.TimeUpNotice);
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

    /// <summary>Adds either the boss of a dungeon or all other monsters.</summary>
    private void SpawnMonsters(MapInstance map, bool isBoss)
    {
        foreach (var spawn in map.Data.Spawns)
        {
            var isBossSpawn = spawn.MonsterID == map.Dungeon?.BossID;
            if (isBossSpawn != isBoss || !GameData.Monsters.TryGetValue(spawn.MonsterID, out var definition))
                continue;
            for (var i = 0; i < spawn.Count; i++) SpawnMonster(definition, map, spawn);
        }
    }

    /// <summary>Restores magic, and out of combat also life. Nothing during a cutscene, or heroes could win by using its protection again
    /// and again.</summary>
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

    /// <summary>Returns a random reachable position on the map. Never behind a barrier, where the hero would be trapped.</summary>
    public Position RandomPosition(Hero hero)
    {
        var here = hero.PositionAt(Now);
        var cells = hero.Map.Data.ReachableCells(here.Cell).ToList();
        // A teleport in combat is an escape, so prefer cells that the hero's attackers do not reach.
        var distant = cells.FindAll(cell => Position.CellCenter(cell.X, cell.Y).DistanceTo(here) > EscapeDistance);
        if (distant.Count > 0) cells = distant;
        var attackers = hero.Map.Monsters.Where(monster => monster.Target == hero).ToList();
        var safe = cells.FindAll(cell => !attackers.Exists(monster => CanReach(monster, cell)));
        if (safe.Count > 0) cells = safe;
        var (x, y) = cells[Random.Next(cells.Count)];
        return Position.CellCenter(x, y);

        static bool CanReach(Monster monster, (int X, int Y) cell) =>
            monster.Leash.DistanceToEdge(Position.CellCenter(cell.X, cell.Y)) >= -monster.Definition.AttackRange;
    }

    /// <summary>Finds a position in a spawn area. Plants keep a distance from each other, or their names would overlap.</summary>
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
            // Common monsters keep room between them, except summoned ones and those without a size.
            if (definition is { CanFight: true, IsEliteOrBoss: false, Length: > 0 } && spawn.Count > 0)
                return map.Data.NearestWalkable(Position.CellCenter(x, y),
                    cell => Monster.HasRoom(map, definition, cell) && map.Data.IsLineWalkable((x, y), cell));
            var position = Position.CellCenter(x, y);
            var room = definition.CanFight ? GatherSpacing : DistanceToNearestMonster(map, position);
            if (room >= GatherSpacing)
                return position;
            if (widest is not { Room: var widestRoom } || room > widestRoom) widest = (position, room);
        }
        return widest?.At ?? map.Data.NearestWalkable(spawn.Position);
    }

    /// <summary>Returns the distance to the nearest monster in cm; <see cref="GatherSpacing"/> if there is none.</summary>
    private static double DistanceToNearestMonster(MapInstance map, Position position) => map.Monsters
        .Select(monster => Position.CellCenter(monster.Destination.X, monster.Destination.Y).DistanceTo(position))
        .DefaultIfEmpty(GatherSpacing).Min();
}
