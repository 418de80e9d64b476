using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A monster. While somebody sees it, it strolls about its home, and hunts whom it has noticed.</summary>
internal sealed class Beast(int id, Kind kind, Ground ground, Spawn home, Place place) : Actor(id, ground, place)
{
    private const int StrollingSpeed = 150, HuntingSpeed = 330;

    /// <summary>From how near it strikes, and how far from home it gives up.</summary>
    private const int Reach = 200, Leash = 1500;

    /// <summary>Cells that it runs before it looks again where its prey is.</summary>
    private const int Leap = 4;

    private const int BlowsToSkill = 5;

    /// <summary>Whoever has so many about him already is left alone by the others, until he strikes them.</summary>
    private const int MostHunters = 2;

    private static readonly TimeSpan BetweenBlows = TimeSpan.FromSeconds(1.5);

    private readonly Dictionary<Hero, int> wounds = [];
    private TimeSpan rest, nextBlow;
    private Hero? prey;
    private bool isHunting, isGoingHome;
    private int blows;

    public Kind Kind => kind;

    public Spawn Home => home;

    public override int Level => kind.Level;

    public override int Life { get; set; } = kind.MaxLife;

    public override int MaxLife => kind.MaxLife;

    public override Strength Strength => kind.Strength;

    /// <summary>What each role has done to it.</summary>
    public IReadOnlyDictionary<Hero, int> Wounds => wounds;

    public void Feel(Hero attacker, int damage) => wounds[attacker] = wounds.GetValueOrDefault(attacker) + damage;

    public void Step(Fights fights, Random chance, TimeSpan now)
    {
        if (!IsAlive || HeldUntil > now)
            return;
        if (isGoingHome)
        {
            if (!IsWalking(now)) ComeHome();
            return;
        }
        if (!kind.CanFight)
            return;
        if (FindPrey(now) is { } prey) Hunt(prey, fights, now);
        else if (isHunting) GoHome(now);
        else Stroll(chance, now);
    }

    public override void Show(Visitor watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_SYSTEM_MONSTER, new MonsterData
        {
            RoleID = ID,
            PosX = at.X,
            PosY = at.Y,
            RoleDirection = Direction,
            LifeV = Life,
            MaxLifeV = kind.MaxLife,
            ExtensionID = kind.ID,
            MoveSpeed = 1000,
        });
        if (IsWalking(now))
            watcher.Send(CMD_SPR_MOVE, WayToSend());
    }

    /// <summary>Whoever has hurt it most; without wounds the nearest that it notices.</summary>
    private Hero? FindPrey(TimeSpan now)
    {
        var before = prey;
        prey = null;
        foreach (var hero in wounds.Keys)
            if (!hero.IsThere)
                wounds.Remove(hero);
        if (wounds.Count > 0)
            return prey = wounds.MaxBy(static wound => wound.Value).Key;
        if (kind.Sight == 0)
            return null;
        Hero? nearest = null;
        var (at, far) = (At(now), (double)kind.Sight);
        foreach (var hero in Ground.Heroes)
            if (hero.IsAlive && hero.At(now).To(at) is var distance && distance <= far && (hero == before || Ground.Beasts.Count(other => other.prey == hero) < MostHunters))
                (nearest, far) = (hero, distance);
        return prey = nearest;
    }

    private void Hunt(Hero prey, Fights fights, TimeSpan now)
    {
        isHunting = true;
        var (at, there) = (At(now), prey.At(now));
        if (at.To(home.At) > home.Radius + Leash)
        {
            GoHome(now);
        }
        else if (at.To(there) <= Reach)
        {
            if (IsWalking(now) || now < nextBlow)
                return;
            nextBlow = now + BetweenBlows;
            Stand(Place.Middle(at.Cell.X, at.Cell.Y), at.DirectionTo(there));
            if (++blows % BlowsToSkill == 0 && fights.UseSkill(this, prey))
                return;
            fights.Strike(this, prey);
        }
        else if (!IsWalking(now) && NextStep(at.Cell, there.Cell) is { } cell)
        {
            Go(at, cell, HuntingSpeed, now);
        }
    }

    /// <summary>The last free cell on the straight way to the prey, and not the one where it stands; else whichever neighbour is nearest to it.</summary>
    private (int X, int Y)? NextStep((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        for (var step = Math.Min(Leap, steps - 1); step > 0; step--)
        {
            var cell = (from.X + (to.X - from.X) * step / steps, from.Y + (to.Y - from.Y) * step / steps);
            if (cell != from && Ground.Land.IsWay(from, cell))
                return cell;
        }
        (int X, int Y)? best = null;
        var nearest = Far(from, to);
        for (var x = -1; x <= 1; x++)
            for (var y = -1; y <= 1; y++)
                if ((from.X + x, from.Y + y) is var cell && Ground.Land.IsWay(from, cell) && Far(cell, to) is var far && far < nearest)
                    (best, nearest) = (cell, far);
        return best;

        static int Far((int X, int Y) one, (int X, int Y) other) => (one.X - other.X) * (one.X - other.X) + (one.Y - other.Y) * (one.Y - other.Y);
    }

    private void Stroll(Random chance, TimeSpan now)
    {
        if (now < rest || IsWalking(now))
            return;
        rest = now + TimeSpan.FromSeconds(2 + chance.NextDouble() * 6);
        var at = At(now);
        var (x, y) = at.Cell;
        var (toX, toY) = (x + chance.Next(-3, 4), y + chance.Next(-3, 4));
        if ((toX, toY) != (x, y) && Place.Middle(toX, toY).To(home.At) <= home.Radius && Ground.Land.IsWay((x, y), (toX, toY)))
            Go(at, (toX, toY), StrollingSpeed, now);
    }

    private void GoHome(TimeSpan now)
    {
        (isHunting, isGoingHome) = (false, true);
        wounds.Clear();
        prey = null;
        Go(At(now), Ground.Land.NearestFree(home.At).Cell, HuntingSpeed * 2, now);
    }

    private void ComeHome()
    {
        (isGoingHome, Life) = (false, MaxLife);
        wounds.Clear();
        Ground.Tell(this, CMD_SPR_RELIFE, new SpriteRelifeData { roleID = ID, lifeV = Life });
    }

    private void Go(Place from, (int X, int Y) cell, int speed, TimeSpan now)
    {
        Walk(from, [cell], speed, now);
        Ground.Tell(this, CMD_SPR_MOVE, WayToSend());
    }

    private SpriteNotifyOtherMoveData WayToSend() => new()
    {
        roleID = ID,
        action = 1,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        moveCost = Speed * 1000 / 600,
    };
}
