using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>The maps and all who are on them, on the realm's clock.</summary>
internal sealed class WorldSimulation
{
    /// <summary>Below the numbers by which clients know their villagers.</summary>
    private const int FirstID = 1_000_000_000;

    /// <summary>Centimetres: from there nobody goes on with a fight.</summary>
    private const int OutOfFight = 2000;

    /// <summary>Centimetres between two things that grow: the largest ones just do not touch.</summary>
    private const int Beside = 140;

    private static readonly TimeSpan HealingSpan = TimeSpan.FromSeconds(1);

    private readonly TimeProvider _time;
    private readonly long _start;
    private readonly Dictionary<int, MapInstance> _grounds = [];
    private readonly List<MapInstance> _dungeons = [];

    private readonly PriorityQueue<Action, TimeSpan> _waiting = new();
    private int _lastID = FirstID;
    private readonly EveningLight _light;
    private TimeSpan _nextHealing;
    private DateTime _epoch;

    public WorldSimulation(GameData atlas, TimeProvider time, Random chance)
    {
        Atlas = atlas;
        this._time = time;
        Chance = chance;
        _start = time.GetTimestamp();
        Post = new MessageQueue(time);
        Absent = new DisconnectedHeroes(this);
        Levels = new Leveling(this);
        Fights = new Combat(this, atlas, chance);
        Quests = new Quests(this, chance);
        Remains = new Loot(this, chance);
        Gathering = new Interactions(this);
        Dungeons = new Dungeons(this);
        Teams = new Teams(this);
        Presents = new Rewards(this);
        Festival = new ExperienceBonus(this);
        _light = new EveningLight(this);
        News = new Announcements(this);
        Films = new Cutscenes(this);
        foreach (var land in atlas.Lands.Values)
            if (atlas.FindDungeon(land.Code) == null)
                _grounds.Add(land.Code, Open(land, null));
    }

    /// <summary>Somebody has to leave the dungeon in which he is.</summary>
    public event Action<Hero>? SentBack;

    public GameData Atlas { get; }

    /// <summary>Decides whatever is left to chance.</summary>
    public Random Chance { get; }

    /// <summary>Brings players what others say and give to them.</summary>
    public MessageQueue Post { get; }

    public DisconnectedHeroes Absent { get; }

    public Leveling Levels { get; }

    public Combat Fights { get; }

    public Quests Quests { get; }

    public Loot Remains { get; }

    public Interactions Gathering { get; }

    public Dungeons Dungeons { get; }

    public Teams Teams { get; }

    public Rewards Presents { get; }

    public ExperienceBonus Festival { get; }

    public Announcements News { get; }

    public Cutscenes Films { get; }

    /// <summary>All lands, and the dungeons that are open.</summary>
    public IEnumerable<MapInstance> Grounds => _grounds.Values.Concat(_dungeons);

    public TimeSpan Now => _time.GetElapsedTime(_start);

    /// <summary>The time of day as clients know it. It never goes back, not even when summer ends: else skills would rest an hour longer.</summary>
    public DateTime Date
    {
        get
        {
            var date = _time.GetLocalNow().DateTime;
            var now = Now;
            if (date - now > _epoch) _epoch = date - now;
            return _epoch + now;
        }
    }

    /// <summary>The same in milliseconds.</summary>
    public long Clock => Date.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>The number of the day.</summary>
    public int Today => (int)(Clock / (long)TimeSpan.FromDays(1).TotalMilliseconds);

    /// <summary>Does something later, as part of a step.</summary>
    public void After(TimeSpan span, Action work) => _waiting.Enqueue(work, Now + span);

    /// <summary>A number for a monster or for something on the ground.</summary>
    public int NextID() => ++_lastID;

    /// <summary>Lets a monster appear somewhere about its home. One that was called comes there, and is at home where its caller is.</summary>
    public Monster Settle(MonsterDefinition kind, MapInstance ground, Spawn home, Monster? caller = null)
    {
        var beast = new Monster(NextID(), kind, ground, caller == null ? home : home with { At = caller.Home.At }, PlaceIn(home, ground, kind), caller);
        ground.Add(beast, Now);
        return beast;
    }

    /// <summary>Takes a dead one away. In the open lands another comes in its place, but for who was called; a dungeon's rooms stay clear.</summary>
    public void Bury(Monster beast)
    {
        var ground = beast.Ground;
        ground.Bury(beast);
        if (ground.Dungeon == null && beast.Home.Count > 0)
            After(beast.Rest, () => Settle(beast.Kind, ground, beast.Home));
        if (ground.IsCurtained && ground.Beasts.Count == 0) LetBossCome(ground);
    }

    /// <summary>One of the lands that all share.</summary>
    public MapInstance? FindGround(int code) => _grounds.GetValueOrDefault(code);

    /// <summary>The land where every role begins.</summary>
    public MapData Town => _grounds.MinBy(static ground => ground.Key).Value.Land;

    /// <summary>Makes a role ready to enter: its strength by what it wears, and life again if it had fallen, unless it comes back to where it lies.</summary>
    public void Prepare(Role saved)
    {
        var role = saved.Data;
        HeroStats.Reckon(saved, Atlas);
        Dungeons.ForgetYesterday(role);
        Teams.Prepare(role);
        Quests.CatchUp(saved);
        Quests.Honour(role);
        // Nothing was cast on it later than now, unless the clock was put back while it was away.
        foreach (var state in role.BufferDataList ?? []) state.StartTime = Math.Min(state.StartTime, Clock);
        foreach (var (type, end) in role.skillTypeCDData ?? [])
            if (end - Clock > 2 * Atlas.LongestRest.TotalMilliseconds) role.skillTypeCDData!.Remove(type);
        // The land where it was saved may be gone.
        if (FindGround(role.MapCode) == null && _grounds.Count > 0)
            (role.MapCode, role.PosX, role.PosY) = (Town.Code, Town.Awakening.X, Town.Awakening.Y);
        var wakes = role.LifeV <= 0 && Absent.Find(role.RoleID) == null;
        if (wakes) (role.LifeV, role.MagicV) = (role.MaxLifeV, role.MaxMagicV);
        if (FindGround(role.MapCode) is { } ground && ground.PlaceFor(wakes ? ground.Land.Awakening : new Position(role.PosX, role.PosY), Now) is var place)
            (role.PosX, role.PosY) = (place.X, place.Y);
    }

    /// <summary>Where a journey leads to: friends of whoever has been longest in a dungeon come to him, for as long as its boss stands. Null while nobody has opened it.</summary>
    public MapInstance? Find(MapTransfer journey, int team) => journey.Dungeon == null ? FindGround(journey.Land.Code)
        : journey.Copy ?? FindCopy(journey.Dungeon, team);

    /// <summary>The one copy of a dungeon to which the members of a team come.</summary>
    public MapInstance? FindCopy(Dungeon dungeon, int team) => team <= 0 ? null
        : _dungeons.Find(one => one.Dungeon == dungeon && one.HasBoss && HostOf(one) is { } host && Teams.Find(host.ID)?.ID == team);

    /// <summary>Who has been there longest. Who has gone of his own will, or is cut off and goes with nobody, is it only while nobody else is there.</summary>
    private Hero? HostOf(MapInstance dungeon) => AllOf(dungeon).MinBy(hero => (hero.Visitor.HasQuit || hero.Visitor.Stage == SessionState.Gone && Teams.Find(hero.ID) == null, hero.Since));

    /// <summary>Whether the dungeon to which somebody comes back has closed while he loaded its map.</summary>
    public bool IsOver(MapTransfer journey) => journey.Copy is { } copy && !_dungeons.Contains(copy);

    /// <summary>Lets a role appear in a dungeon, or else where it was saved; null while the realm has no such map.</summary>
    public Hero? Enter(ClientSession visitor, Role role, MapTransfer? journey)
    {
        if ((journey == null ? FindGround(role.Data.MapCode) : Find(journey, role.Data.TeamID) ?? Open(journey.Land, journey.Dungeon)) is not { } ground)
            return null;
        var place = ground.PlaceFor(journey?.Place ?? new Position(role.Data.PosX, role.Data.PosY), Now);
        var before = Absent.Take(role.Data.RoleID);
        var hero = new Hero(visitor, role, ground, place, Atlas, Now) { Direction = role.Data.RoleDirection, Since = before?.Ground == ground ? before.Since : Now };
        Films.Begin(hero);
        ground.Add(hero, Now);
        // He may have come elsewhere: where he was nothing is left to do.
        if (before != null) Close(before.Ground);
        Absent.LeaveOthersOf(visitor);
        foreach (var beast in ground.Beasts) beast.Feud.Recognise(hero);
        hero.Call(hero.PetThing, Now);
        hero.Dungeon = ground is { Dungeon.ID: var number, HasBoss: true } ? number : 0;
        if (ground.Dungeon is { } dungeon && journey?.Copy == null) Dungeons.Count(hero, dungeon);
        Describe(hero);
        // He has loaded the map for longer than anybody waits for him.
        if (!hero.IsAlive && before == null) Revival.Revive(hero, onTheSpot: false, Now);
        Fights.Victories.RewardLate(hero);
        return hero;
    }

    /// <summary>His client has loaded the land once more: his line broke, or he was sent on, before the first time was over. It has forgotten everybody.</summary>
    public void ShowAgain(Hero hero)
    {
        hero.Ground.ShowAround(hero, Now);
        Describe(hero);
    }

    private void Describe(Hero hero)
    {
        var ground = hero.Ground;
        foreach (var villager in ground.Land.Villagers) hero.Visitor.Send(CMD_SPR_NEWNPC, villager.ToSend(ground.Land.Code));
        if (ground.Dungeon is { } dungeon) Dungeons.Describe(hero, dungeon, ground);
        ground.TellOfCurtains(hero);
        Teams.Greet(hero);
        _light.Greet(hero);
    }

    public void Leave(Hero hero)
    {
        hero.Save(Now);
        hero.Dungeon = 0;
        hero.Ground.Remove(hero);
        Loot.Settle(hero.Ground);
        Close(hero.Ground);
    }

    /// <summary>Unless somebody is there, or may come back.</summary>
    public void Close(MapInstance ground)
    {
        if (!AllOf(ground).Any()) _dungeons.Remove(ground);
    }

    /// <summary>The roles that are on a map, or have lost their line there. Who has gone of his own will may come back, but wins nothing meanwhile.</summary>
    public IEnumerable<Hero> GuestsOf(MapInstance ground) => AllOf(ground).Where(static hero => !hero.Visitor.HasQuit);

    private IEnumerable<Hero> AllOf(MapInstance ground) => ground.Heroes.Concat(Absent.From(ground));

    /// <summary>What happens by itself, several times a second.</summary>
    public void Step()
    {
        var now = Now;
        while (_waiting.TryPeek(out _, out var due) && due <= now)
            _waiting.Dequeue()();
        var isHealing = now >= _nextHealing;
        if (isHealing)
        {
            _nextHealing = now + HealingSpan;
            Teams.Step();
            _light.Step();
        }
        foreach (var ground in Grounds)
        {
            foreach (var hero in ground.Heroes)
            {
                ground.Follow(hero, now);
                if (hero.Pet is { } pet)
                {
                    if (pet.IsLost(now)) pet.Heel(now);
                    else ground.Follow(pet, now);
                }
                // Whoever fights at once where a scroll has taken him would miss it a second later.
                Films.LookAround(hero);
                if (!isHealing)
                    continue;
                Heal(hero, now);
                if (hero.IsAlive) hero.Remind(now);
                hero.Bag.TakeWhatWaits();
                // Nobody reads in a fight.
                if (hero.IsCalm(now)) hero.Bag.TellWhatWaits();
                Fights.Victories.RewardLate(hero);
                Quests.LookAround(hero);
                Presents.LookAround(hero);
                Festival.LookAround(hero);
            }
            if (ground.Dungeon != null && IsHalted(ground))
                continue;
            // Some call others while it is their turn.
            for (var i = 0; i < ground.Beasts.Count; i++)
            {
                var beast = ground.Beasts[i];
                if (!ground.GoesOn(beast))
                    continue;
                beast.Step(Fights, Chance, now);
                if (isHealing) beast.Recover();
                ground.Follow(beast, now);
            }
        }
    }

    /// <summary>Whoever has lost his line in a dungeon finds his fight as it was, unless a friend fights on. One who lies there does not.</summary>
    private bool IsHalted(MapInstance dungeon) => !dungeon.Heroes.Any(static hero => hero.IsAlive) && Absent.From(dungeon).Any(static hero => hero.IsAlive && !hero.Visitor.HasQuit);

    /// <summary>Makes a map with those who live on it.</summary>
    private MapInstance Open(MapData land, Dungeon? dungeon)
    {
        var ground = new MapInstance(land, () => Clock, dungeon) { Opened = Now, Copy = dungeon == null ? 0 : NextID() };
        Populate(ground, isBoss: false);
        if (!ground.IsCurtained || ground.Beasts.Count == 0) LetBossCome(ground);
        if (dungeon == null)
            return ground;
        _dungeons.Add(ground);
        After(dungeon.Time, () =>
        {
            foreach (var hero in AllOf(ground).ToList()) Absent.GiveUp(hero);
            foreach (var hero in ground.Heroes.ToList())
            {
                hero.Refuse(Dungeons.TimeUp);
                SentBack?.Invoke(hero);
            }
        });
        return ground;
    }

    private void LetBossCome(MapInstance ground)
    {
        ground.LiftCurtains(Now);
        Populate(ground, isBoss: true);
    }

    /// <summary>Lets those appear who live on a map: the boss of a dungeon, or all others.</summary>
    private void Populate(MapInstance ground, bool isBoss)
    {
        foreach (var spawn in ground.Land.Spawns)
            for (var i = 0; i < spawn.Count && spawn.Kind == ground.Dungeon?.Boss == isBoss && Atlas.Kinds.TryGetValue(spawn.Kind, out var kind); i++)
                Settle(kind, ground, spawn);
    }

    /// <summary>Magic always comes back by itself, life once a fight is over. Nobody rests while nothing can harm him: else one could win by coming back often.</summary>
    private static void Heal(Hero hero, TimeSpan now)
    {
        var role = hero.Data;
        if (!hero.IsAlive || hero.WatchesUntil > now || role.LifeV == role.MaxLifeV && role.MagicV == role.MaxMagicV)
            return;
        role.MagicV = Math.Min(role.MaxMagicV, role.MagicV + Math.Max(1, role.MaxMagicV / 50));
        if (hero.IsCalm(now))
            hero.Life += hero.Relief;
        hero.TellLife();
    }

    /// <summary>Somewhere on its map, but behind no curtain: it could not come back from there.</summary>
    public Position AnyPlace(Hero hero)
    {
        var here = hero.At(Now);
        var cells = hero.Ground.Land.Around(here.Cell).ToList();
        // Who reads a scroll in a fight wants to get out of it: to where nobody follows him, if there is such a place.
        if (cells.FindAll(cell => Position.Middle(cell.X, cell.Y).To(here) > OutOfFight) is { Count: > 0 } far) cells = far;
        var hunters = hero.Ground.Beasts.Where(beast => beast.Prey == hero).ToList();
        if (cells.FindAll(cell => !hunters.Exists(beast => beast.Country.Leeway(Position.Middle(cell.X, cell.Y)) >= -beast.Kind.Reach)) is { Count: > 0 } calm) cells = calm;
        var (x, y) = cells[Chance.Next(cells.Count)];
        return Position.Middle(x, y);
    }

    /// <summary>Somewhere in its camp, beside the others. What is gathered stays there, so it comes clear of all others while there is room: two drops
    /// would look like one whose name is written twice, and driftwood lay in driftwood.</summary>
    private Position PlaceIn(Spawn spawn, MapInstance ground, MonsterDefinition kind)
    {
        (Position At, double Room)? widest = null;
        for (var i = 0; i < 20; i++)
        {
            var turn = Chance.NextDouble() * Math.Tau;
            var far = Math.Sqrt(Chance.NextDouble()) * spawn.Radius;
            var (x, y) = new Position(spawn.At.X + (int)(Math.Sin(turn) * far), spawn.At.Y + (int)(Math.Cos(turn) * far)).Cell;
            if (!ground.Land.HasRoom((x, y), kind.Size))
                continue;
            // Great ones have their place, who is called comes at once, and who has no size is in nobody's way.
            if (kind is { CanFight: true, IsGreat: false, Size: > 0 } && spawn.Count > 0)
                return ground.Land.NearestFree(Position.Middle(x, y), cell => Monster.HasRoom(ground, kind, cell) && ground.Land.IsWay((x, y), cell));
            var at = Position.Middle(x, y);
            var room = kind.CanFight ? Beside : ground.Beasts.Select(beast => Position.Middle(beast.Goal.X, beast.Goal.Y).To(at)).DefaultIfEmpty(Beside).Min();
            if (room >= Beside)
                return at;
            if (widest is not { Room: var most } || room > most) widest = (at, room);
        }
        return widest?.At ?? ground.Land.NearestFree(spawn.At);
    }
}
