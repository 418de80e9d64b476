using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>The maps and all who are on them, on the realm's clock.</summary>
internal sealed class Life
{
    /// <summary>Below the numbers by which clients know their villagers.</summary>
    private const int FirstID = 1_000_000_000;

    private static readonly TimeSpan HealingSpan = TimeSpan.FromSeconds(1), CalmAfterFight = TimeSpan.FromSeconds(5);

    private readonly TimeProvider time;
    private readonly long start;
    private readonly Dictionary<int, Ground> grounds = [];
    private readonly List<Ground> dungeons = [];
    private readonly PriorityQueue<Action, TimeSpan> waiting = new();
    private int lastID = FirstID;
    private TimeSpan nextHealing;
    private DateTime epoch;

    public Life(Atlas atlas, TimeProvider time, Random chance)
    {
        (Atlas, this.time, Chance, start) = (atlas, time, chance, time.GetTimestamp());
        Fights = new Fights(this, atlas, chance);
        Quests = new Quests(this, chance);
        Remains = new Remains(this, chance);
        Gathering = new Gathering(this);
        Dungeons = new Dungeons(this);
        Teams = new Teams(this);
        foreach (var land in atlas.Lands.Values)
            if (atlas.FindDungeon(land.Code) == null)
                grounds.Add(land.Code, Open(land, null));
    }

    /// <summary>The time of a dungeon is over while somebody is in it.</summary>
    public event Action<Hero>? TimeIsUp;

    public Atlas Atlas { get; }

    /// <summary>Decides whatever is left to chance.</summary>
    public Random Chance { get; }

    public Fights Fights { get; }

    public Quests Quests { get; }

    public Remains Remains { get; }

    public Gathering Gathering { get; }

    public Dungeons Dungeons { get; }

    public Teams Teams { get; }

    public TimeSpan Now => time.GetElapsedTime(start);

    /// <summary>The time of day as clients know it. It never goes back, not even when summer ends: else skills would rest an hour longer.</summary>
    public DateTime Date
    {
        get
        {
            var (date, now) = (time.GetLocalNow().DateTime, Now);
            if (date - now > epoch) epoch = date - now;
            return epoch + now;
        }
    }

    /// <summary>The same in milliseconds.</summary>
    public long Clock => Date.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>Does something later, as part of a step.</summary>
    public void After(TimeSpan span, Action work) => waiting.Enqueue(work, Now + span);

    /// <summary>A number for a monster or for something on the ground.</summary>
    public int NextID() => ++lastID;

    /// <summary>Lets a monster appear somewhere about its home.</summary>
    public void Settle(Kind kind, Ground ground, Spawn home) =>
        ground.Add(new Beast(NextID(), kind, ground, home, PlaceIn(home, ground.Land)), Now);

    /// <summary>Takes a dead one away. In the open lands another comes in its place, but for who was called; a dungeon's rooms stay clear.</summary>
    public void Bury(Beast beast)
    {
        var ground = beast.Ground;
        ground.Bury(beast);
        if (ground.Dungeon == null && beast.Home.Count > 0)
            After(beast.Kind.Rest, () => Settle(beast.Kind, ground, beast.Home));
    }

    /// <summary>One of the lands that all share.</summary>
    public Ground? FindGround(int code) => grounds.GetValueOrDefault(code);

    /// <summary>The land where every role begins.</summary>
    public Land Town => grounds.MinBy(static ground => ground.Key).Value.Land;

    /// <summary>Makes a role ready to enter: its strength by what it wears, and life again if it had fallen.</summary>
    public void Prepare(Role saved)
    {
        var role = saved.Data;
        Growth.Reckon(saved, Atlas);
        Dungeons.ForgetYesterday(role);
        Teams.Prepare(role);
        // Nothing was cast on it later than now, unless the clock was put back while it was away.
        foreach (var state in role.BufferDataList ?? []) state.StartTime = Math.Min(state.StartTime, Clock);
        foreach (var (type, end) in role.skillTypeCDData ?? [])
            if (end - Clock > 2 * Atlas.LongestRest.TotalMilliseconds) role.skillTypeCDData!.Remove(type);
        // The land where it was saved may be gone.
        if (FindGround(role.MapCode) == null && grounds.Count > 0)
            (role.MapCode, role.PosX, role.PosY) = (Town.Code, Town.Awakening.X, Town.Awakening.Y);
        if (role.LifeV > 0)
            return;
        (role.LifeV, role.MagicV) = (role.MaxLifeV, role.MaxMagicV);
        if (FindGround(role.MapCode) is { } ground && ground.Land.NearestFree(ground.Land.Awakening) is var place)
            (role.PosX, role.PosY) = (place.X, place.Y);
    }

    /// <summary>Lets a role appear in a dungeon, or else where it was saved; null while the realm has no such map.</summary>
    public Hero? Enter(Visitor visitor, Role role, Journey? journey)
    {
        if ((journey == null ? FindGround(role.Data.MapCode) : Open(journey.Land, journey.Dungeon)) is not { } ground)
            return null;
        var place = ground.Land.NearestFree(journey?.Place ?? new Place(role.Data.PosX, role.Data.PosY));
        var hero = new Hero(visitor, role, ground, place, Atlas, Now) { Direction = role.Data.RoleDirection };
        ground.Add(hero, Now);
        Teams.Greet(hero);
        return hero;
    }

    public void Leave(Hero hero)
    {
        hero.Save(Now);
        hero.Ground.Remove(hero);
        if (hero.Ground.Heroes.Count == 0) dungeons.Remove(hero.Ground);
    }

    /// <summary>What happens by itself, several times a second.</summary>
    public void Step()
    {
        var now = Now;
        while (waiting.TryPeek(out _, out var due) && due <= now)
            waiting.Dequeue()();
        var isHealing = now >= nextHealing;
        if (isHealing)
        {
            nextHealing = now + HealingSpan;
            Teams.Step();
        }
        foreach (var ground in grounds.Values.Concat(dungeons))
        {
            foreach (var hero in ground.Heroes)
            {
                ground.Follow(hero, now);
                if (!isHealing)
                    continue;
                Heal(hero, now);
                Quests.LookAround(hero);
            }
            foreach (var beast in ground.Beasts)
            {
                if (!ground.IsSeen(beast))
                    continue;
                beast.Step(Fights, Chance, now);
                ground.Follow(beast, now);
            }
        }
    }

    /// <summary>Makes a map with those who live on it.</summary>
    private Ground Open(Land land, Dungeon? dungeon)
    {
        var ground = new Ground(land, () => Clock, dungeon);
        foreach (var spawn in land.Spawns)
            for (var i = 0; i < spawn.Count && Atlas.Kinds.TryGetValue(spawn.Kind, out var kind); i++)
                Settle(kind, ground, spawn);
        if (dungeon == null)
            return ground;
        dungeons.Add(ground);
        After(dungeon.Time, () =>
        {
            foreach (var hero in ground.Heroes.ToList()) TimeIsUp?.Invoke(hero);
        });
        return ground;
    }

    /// <summary>Magic always comes back by itself, life once a fight is over.</summary>
    private static void Heal(Hero hero, TimeSpan now)
    {
        var role = hero.Data;
        if (!hero.IsAlive || role.LifeV == role.MaxLifeV && role.MagicV == role.MaxMagicV)
            return;
        role.MagicV = Math.Min(role.MaxMagicV, role.MagicV + Math.Max(1, role.MaxMagicV / 50));
        if (now - hero.LastHurt > CalmAfterFight)
            hero.Life += Math.Max(1, role.MaxLifeV / 25);
        hero.TellLife();
    }

    public Place AnyPlace(Land land) => land.NearestFree(Place.Middle(Chance.Next(land.Size), Chance.Next(land.Size)));

    private Place PlaceIn(Spawn spawn, Land land)
    {
        for (var i = 0; i < 20; i++)
        {
            var (turn, far) = (Chance.NextDouble() * Math.Tau, Math.Sqrt(Chance.NextDouble()) * spawn.Radius);
            var place = new Place(spawn.At.X + (int)(Math.Sin(turn) * far), spawn.At.Y + (int)(Math.Cos(turn) * far));
            if (land.IsFree(place))
                return Place.Middle(place.Cell.X, place.Cell.Y);
        }
        return land.NearestFree(spawn.At);
    }
}
