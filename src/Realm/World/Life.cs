using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>The maps and all who are on them, on the realm's clock.</summary>
internal sealed class Life
{
    /// <summary>Below the numbers by which clients know their villagers.</summary>
    private const int FirstBeast = 1_000_000_000;

    private readonly TimeProvider time;
    private readonly long start;
    private readonly Random chance = new(20260501);
    private readonly Dictionary<int, Ground> grounds = [];
    private int lastBeast = FirstBeast;

    public Life(Atlas atlas, TimeProvider time)
    {
        (this.time, start) = (time, time.GetTimestamp());
        foreach (var land in atlas.Lands.Values)
        {
            var ground = grounds[land.Code] = new Ground(land);
            foreach (var spawn in land.Spawns)
                for (var i = 0; i < spawn.Count && atlas.Kinds.TryGetValue(spawn.Kind, out var kind); i++)
                    ground.Add(new Beast(++lastBeast, kind, ground, spawn, PlaceIn(spawn, land)), TimeSpan.Zero);
        }
    }

    public TimeSpan Now => time.GetElapsedTime(start);

    public Ground? FindGround(int code) => grounds.GetValueOrDefault(code);

    /// <summary>Lets a role appear where it was saved; null while the realm has no such map.</summary>
    public Hero? Enter(Visitor visitor, Role role)
    {
        if (FindGround(role.Data.MapCode) is not { } ground)
            return null;
        var hero = new Hero(visitor, role, ground, ground.Land.NearestFree(new Place(role.Data.PosX, role.Data.PosY))) { Direction = role.Data.RoleDirection };
        ground.Add(hero, Now);
        return hero;
    }

    public void Leave(Hero hero)
    {
        hero.Save(Now);
        hero.Ground.Remove(hero);
    }

    /// <summary>What happens by itself, several times a second.</summary>
    public void Step()
    {
        var now = Now;
        foreach (var ground in grounds.Values)
        {
            var heroes = ground.Actors.OfType<Hero>().ToList();
            foreach (var hero in heroes)
                ground.Follow(hero, now);
            foreach (var beast in heroes.SelectMany(ground.Around).OfType<Beast>().Distinct())
            {
                beast.Step(chance, now);
                ground.Follow(beast, now);
            }
        }
    }

    private Place PlaceIn(Spawn spawn, Land land)
    {
        for (var i = 0; i < 20; i++)
        {
            var (turn, far) = (chance.NextDouble() * Math.Tau, Math.Sqrt(chance.NextDouble()) * spawn.Radius);
            var place = new Place(spawn.At.X + (int)(Math.Sin(turn) * far), spawn.At.Y + (int)(Math.Cos(turn) * far));
            if (land.IsFree(place))
                return Place.Middle(place.Cell.X, place.Cell.Y);
        }
        return land.NearestFree(spawn.At);
    }
}
