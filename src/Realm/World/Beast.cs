using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A monster. While somebody sees it, it strolls about its home, and hunts whom it has noticed.</summary>
/// <param name="caller">Who has called it: it lives in his country, hunts with him, and is gone when his fight is over.</param>
internal sealed class Beast(int id, Kind kind, Ground ground, Spawn home, Place place, Beast? caller = null) : Actor(id, ground, place)
{
    private const int StrollingSpeed = 150, HuntingSpeed = 330;

    /// <summary>How far from its camp it follows. Great ones ask their foes to step back again and again.</summary>
    private const int Leash = 2000, LongLeash = 3000;

    /// <summary>Once it has turned back, its foes have to come so far into its country. Else one would step in to shoot and out again, and it would run to and fro. Whoever shoots at it from afar when it is at home is in, whatever lies there.</summary>
    private const int WayIn = 500;

    /// <summary>So near to a gate or a villager nobody meets a great one: who arrives there, or reads what he is told, has not asked for it. But so far from its home it has room to fight, whatever lies there, and more towards villagers: whoever shoots comes from them.</summary>
    private const int Threshold = 1000, Arena = 1500, ArenaByVillagers = 2000;

    /// <summary>What it says when it gives up, and when it only turns back; rows of the table of skills.</summary>
    private const int Farewell = 951, Invitation = 952;

    /// <summary>In place of a wound.</summary>
    private const int Picked = -1;

    /// <summary>How much nearer its prey may come before it steps back, and what a neighbour at its side is worth in detours.</summary>
    private const int Patience = 40, Elbows = 80;

    /// <summary>Cells that it runs before it looks again where its prey is.</summary>
    private const int Leap = 4;

    /// <summary>Whoever has so many about him already is left alone by the others, until he strikes them.</summary>
    private const int MostHunters = 2;

    /// <summary>Milliseconds in which it comes into the world, as clients show it: nobody is struck by what he has not seen come, unless he strikes first.</summary>
    private const int Birth = 2000;

    /// <summary>From blow to blow, and until it looks for a way again where there was none.</summary>
    private static readonly TimeSpan BetweenBlows = TimeSpan.FromSeconds(1.5), Baffled = TimeSpan.FromSeconds(2);

    /// <summary>So long a common one fights before its first trick, and so long it waits after the beginning of another one's, also if that has fallen since: else a pack has one sign after the other, and skills rest longer.</summary>
    private static readonly TimeSpan Opening = TimeSpan.FromSeconds(1.5), BetweenSigns = TimeSpan.FromSeconds(7);

    /// <summary>One that is gone for good comes home whatever happens, and is whole there. One that only goes waits there for its foes and rests; whoever comes near enough calls it back.</summary>
    private enum Doing { Strolling, Hunting, GoingHome, GoneForGood }

    private readonly Dictionary<Hero, int> wounds = [];

    /// <summary>What each had done to it before he fought it beside another one.</summary>
    private readonly Dictionary<(int Fighter, int Friend), int> pairs = [];

    /// <summary>Who has fought it and fallen, also before it was last whole.</summary>
    private readonly HashSet<int> fallen = [];

    /// <summary>Who fights it, and how much each has hurt it since he last fell, less what it has drunk from him. It shares them with those whom it has called.</summary>
    private readonly Dictionary<Hero, int> foes = caller?.foes ?? [];

    private readonly long born = ground.Clock;

    private TimeSpan rest, nextBlow;
    private Hero? prey, provoker;
    private TimeSpan provokedUntil, lastTrick = TimeSpan.MinValue;

    /// <summary>No way leads to them: it turns to others, or back.</summary>
    private readonly HashSet<Hero> bafflers = [];

    private TimeSpan baffledUntil;
    private Doing doing;
    private bool hasShifted;
    private int tricks = -1;

    public Kind Kind => kind;

    public Spawn Home => home;

    public Beast? Caller => caller;

    /// <summary>The boss of a dungeon.</summary>
    public bool IsLast => kind.ID == Ground.Dungeon?.Boss;

    /// <summary>Until another one comes in its place.</summary>
    public TimeSpan Rest => home.Rest ?? kind.Rest;

    public override int Level => kind.Level;

    public override int Life { get; set; } = kind.MaxLife;

    public override int MaxLife => kind.MaxLife;

    public override Strength Strength => kind.Strength;

    public Hero? Prey => prey;

    /// <summary>Whose fight it is: who has hurt it most, else whom it hunts.</summary>
    public Hero? Rival => foes.Count > 0 ? foes.MaxBy(static foe => foe.Value).Key : prey;

    /// <summary>It is after somebody, or not whole yet: it goes on with that though nobody sees it.</summary>
    public bool IsBusy => doing != Doing.Strolling || wounds.Count > 0 || caller != null;

    /// <summary>What it is about to do.</summary>
    public Menace? Menace { get; set; }

    /// <summary>0 for none.</summary>
    public int NextTrick => kind.Tricks.Length == 0 ? 0 : kind.Tricks[Life * 2 > MaxLife ? 0 : (tricks + 1) % kind.Tricks.Length];

    /// <summary>What each role has done to it that has not healed, also those who have fallen or left.</summary>
    public IReadOnlyDictionary<Hero, int> Wounds => wounds;

    /// <summary>Somebody fights it beside his friends: what they do from now on they do together, whatever becomes of their team before it falls. Who lies there is one of them if he has fought it before. Friends of one of them who come later have no part in what the others do.</summary>
    public void Unite(Hero hero, IEnumerable<Hero> friends)
    {
        foreach (var friend in friends.Where(friend => friend.IsThere || fallen.Contains(friend.ID)))
        {
            pairs.TryAdd((hero.ID, friend.ID), wounds.GetValueOrDefault(hero));
            pairs.TryAdd((friend.ID, hero.ID), wounds.GetValueOrDefault(friend));
        }
    }

    public bool AreTogether(Hero one, Hero other) => Ground.Dungeon != null || one.ID == other.ID || pairs.ContainsKey((one.ID, other.ID));

    /// <summary>What a fighter has done to it for himself, or since a friend has stood by him.</summary>
    public int DoneFor(Hero friend, Hero fighter) => !AreTogether(fighter, friend) ? 0
        : wounds.GetValueOrDefault(fighter) - (Ground.Dungeon != null || fighter.ID == friend.ID ? 0 : pairs[(fighter.ID, friend.ID)]);

    /// <summary>For a while it has eyes for nobody else.</summary>
    public void Provoke(Hero hero, TimeSpan until)
    {
        (provoker, provokedUntil) = (hero, until);
        Feel(hero, 0);
    }

    public void Feel(Hero attacker, int damage)
    {
        wounds[attacker] = wounds.GetValueOrDefault(attacker) + damage;
        foes[attacker] = foes.GetValueOrDefault(attacker) + damage;
    }

    /// <summary>Nobody gives it more than he has taken from it: else he would do his friends harm by being there.</summary>
    public void Drink(Hero foe, int most)
    {
        var life = Math.Min(most, foes.GetValueOrDefault(foe));
        if (life == 0)
            return;
        foes[foe] -= life;
        Heal(life);
    }

    /// <summary>A wound that has healed is no part of the victory: else whoever wins at last has done little beside him who has fought it for longer.</summary>
    public void Heal(int life)
    {
        var left = Math.Max(0, 1 - (double)life / Math.Max(1, MaxLife - Life));
        Fade(wounds, left);
        Fade(pairs, left);
        Life = Math.Min(MaxLife, Life + life);
        Ground.Tell(this, CMD_SPR_RELIFE, new SpriteRelifeData { roleID = ID, lifeV = Life });
    }

    private static void Fade<T>(Dictionary<T, int> done, double left) where T : notnull
    {
        foreach (var (who, damage) in done.ToList()) done[who] = (int)(damage * left);
    }

    /// <summary>Once a second: it rests as heroes do, so whoever is losing wins nothing by going away to rest.</summary>
    public void Recover(TimeSpan now)
    {
        if (doing == Doing.GoingHome && Life < MaxLife && IsCalm(now)) Heal(Relief);
    }

    public bool IsFoughtBy(Hero hero) => foes.ContainsKey(hero);

    /// <summary>He has fallen: it hunts him no more. A friend who waits where it never comes does not keep the fight open for him, but one does who has only just stepped out there.</summary>
    public void Forget(Hero hero, TimeSpan now)
    {
        if (wounds.ContainsKey(hero)) fallen.Add(hero.ID);
        if (provoker == hero) provoker = null;
        // Somewhere on this land strangers fall all the time.
        if (!foes.Remove(hero))
            return;
        if (!foes.Keys.Any(foe => IsInReach(foe, now) || !foe.IsCalm(now) && Leeway(foe.At(now)) > -WayIn)) foes.Clear();
        SeeWhoIsLeft();
    }

    /// <summary>Somebody who had left, or whose line was broken, is there again: what he has done still counts.</summary>
    public void Recognise(Hero hero)
    {
        foreach (var known in new[] { wounds, foes })
            if (known.Keys.FirstOrDefault(one => one.ID == hero.ID) is { } before && known.Remove(before, out var damage)) known.Add(hero, damage);
    }

    /// <summary>Whether it has rested since its last trick. Before the first one a great one fights for half of that time, a common one for a moment, and neither longer than until half of its life is gone: else it falls before anybody has seen any.
    /// Common ones take turns: nobody reads the signs of several at once, and who has put one out of breath has time to strike it.</summary>
    public bool TakeTurn(TimeSpan rest, TimeSpan now)
    {
        if (lastTrick == TimeSpan.MinValue) lastTrick = now - (kind.IsGreat ? rest / 2 : rest - Opening);
        if (now - lastTrick < rest && !(tricks < 0 && Life * 2 <= MaxLife))
            return false;
        if (!kind.IsGreat && (now < prey!.NextSign || Ground.Beasts.Any(other => other.prey == prey && (other.Menace != null || other.HeldUntil > now))))
            return false;
        (lastTrick, tricks, prey!.NextSign) = (now, Life * 2 > MaxLife ? 0 : tricks + 1, now + BetweenSigns);
        return true;
    }

    public void Step(Fights fights, Random chance, TimeSpan now)
    {
        if (!IsAlive || HeldUntil > now && Menace is not { HasFallen: true })
            return;
        if (Menace != null)
        {
            fights.Tricks.GoOn(this);
            return;
        }
        if (!kind.CanFight || wounds.Count == 0 && Ground.Clock - born < Birth)
            return;
        SeeWhoIsLeft();
        if (now >= baffledUntil)
        {
            // It looks for a way to all of them at once: else it is harmed by one while it looks for another.
            bafflers.RemoveWhere(hero => !hero.IsThere || NextStep(At(now).Cell, hero.At(now).Cell) != null);
            baffledUntil = now + Baffled;
        }
        prey = Choose(now);
        if (prey != null) Hunt(prey, fights, now);
        else if (IsBusy) GoHome(fights, now);
        else Stroll(chance, now);
    }

    public override void Show(Visitor watcher, TimeSpan now)
    {
        // Who just enters is held, too, but not out of breath.
        var (at, held) = (At(now), IsSafe(now) ? 0 : HeldFor(now));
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
            FaintStart = held > 0 ? Ground.Clock : 0,
            FaintSeconds = held,
            MBuff = [.. Shown.Where(one => one.Value.Start + one.Value.Seconds * 1000L > Ground.Clock).Select(static one => new MonsterBFMini { BufferID = one.Key, StartTime = one.Value.Start, BufferSecs = one.Value.Seconds })],
            RealiveAnimation = born,
        });
        if (IsWalking(now))
            watcher.Send(CMD_SPR_MOVE, WayToSend(now));
        foreach (var mark in Menace?.Marks ?? []) watcher.Send(CMD_SPR_NEWDECO, mark);
    }

    /// <summary>How far from home it follows; in a dungeon, whose guests have come for it, to the door.</summary>
    private int Range => Ground.Dungeon != null ? 2 * Ground.Land.Size * Land.CellSize : home.Radius + (kind.IsGreat ? LongLeash : Leash);

    /// <summary>How far it is from a place to the end of its country; less than nothing beyond it.</summary>
    private double Leeway(Place place)
    {
        if (caller != null)
            return caller.Leeway(place);
        var leeway = Range - place.To(home.At);
        if (Ground.Dungeon != null || !kind.IsGreat)
            return leeway;
        foreach (var gate in Ground.Land.Gates.Values) KeepFrom(gate.At, Arena);
        foreach (var villager in Ground.Land.Villagers) KeepFrom(villager.At, ArenaByVillagers);
        return leeway;

        void KeepFrom(Place haven, int arena) => leeway = Math.Min(leeway, place.To(haven) - Math.Min(Threshold, home.At.To(haven) - arena));
    }

    public bool IsAtHomeIn(Place place) => Leeway(place) >= 0;

    private bool IsGone => (caller ?? this).doing == Doing.GoneForGood;

    public override bool IsSafe(TimeSpan now) => IsGone || base.IsSafe(now);

    /// <summary>Whom it may hunt, whatever has made it angry. At the end of its country it still strikes whoever stands before it.</summary>
    public bool MayHunt(Hero hero, TimeSpan now) => !IsGone && hero.IsThere && !bafflers.Contains(hero) && IsInReach(hero, now);

    /// <summary>Nobody harms it from where it may not come, or cannot; but the first blow makes it say so. While it is out of breath all may: who has just stepped aside has earned that.</summary>
    public bool MayBeStruckBy(Hero hero, TimeSpan now) => HeldUntil > now || doing == Doing.Strolling || MayHunt(hero, now);

    private bool IsInReach(Hero hero, TimeSpan now) => Leeway(hero.At(now)) >= (doing == Doing.GoingHome ? WayIn : 0) || IsAtHomeIn(At(now)) && hero.At(now).To(At(now)) <= kind.Reach;

    /// <summary>Once all who have fought it have fallen or left it goes home for good, and nothing harms it on its way: else one could win by coming back often.</summary>
    private void SeeWhoIsLeft()
    {
        if (caller != null)
        {
            caller.SeeWhoIsLeft();
            return;
        }
        foreach (var hero in foes.Keys)
            if (!hero.IsThere) foes.Remove(hero);
        if (foes.Count > 0 || Life == MaxLife || !IsAlive || doing == Doing.GoneForGood)
            return;
        // Whoever is left in a dungeon has come for it, too.
        if (Ground.Dungeon != null)
            foreach (var hero in Ground.Heroes)
                if (hero.IsAlive) Feel(hero, 0);
        if (foes.Count == 0) TurnHome(Doing.GoneForGood);
    }

    /// <summary>Who provokes it, else who has hurt it most, else whom its caller hunts or whom it notices.</summary>
    private Hero? Choose(TimeSpan now) => provokedUntil > now && provoker != null && MayHunt(provoker, now) ? provoker
        : foes.Count > 0 ? foes.Keys.Where(hero => MayHunt(hero, now)).MaxBy(hero => foes[hero])
        : caller == null ? Notice(now)
        : caller.prey is { } shared && MayHunt(shared, now) ? shared : null;

    /// <summary>The nearest in sight whom not enough others hunt already.</summary>
    private Hero? Notice(TimeSpan now)
    {
        if (kind.Sight == 0)
            return null;
        Hero? nearest = null;
        var (at, far) = (At(now), (double)kind.Sight);
        foreach (var hero in Ground.Heroes)
            if (hero.At(now).To(at) is var distance && distance <= far && !hero.IsSafe(now) && MayHunt(hero, now) && (hero == prey || Ground.Beasts.Count(other => other.prey == hero) < MostHunters))
                (nearest, far) = (hero, distance);
        return nearest;
    }

    private void Hunt(Hero prey, Fights fights, TimeSpan now)
    {
        var (at, there) = (At(now), prey.At(now));
        if (doing == Doing.GoingHome)
        {
            if (NextStep(at.Cell, there.Cell) == null)
            {
                bafflers.Add(prey);
                return;
            }
            Go(at, at.Cell, HuntingSpeed, now);
        }
        doing = Doing.Hunting;
        if (fights.Tricks.Begin(this, prey) || IsWalking(now))
            return;
        if (at.To(there) <= kind.Reach && Ground.Land.IsWay(at.Cell, there.Cell))
        {
            if (now < nextBlow)
                return;
            // Once for each blow: else whoever follows it closely is never struck.
            if (!hasShifted && IsCrowded(at, there) && FindPost(at, there) is { } post && post != at.Cell && NextStep(at.Cell, post) is { } aside)
            {
                hasShifted = true;
                Go(at, aside, HuntingSpeed, now);
                return;
            }
            (hasShifted, nextBlow) = (false, now + BetweenBlows);
            Stand(Place.Middle(at.Cell.X, at.Cell.Y), at.DirectionTo(there), now);
            fights.Strike(this, prey);
        }
        else if (NextStep(at.Cell, (at.To(there) < kind.Reach + Leap * Land.CellSize ? FindPost(at, there) : null) ?? there.Cell) is { } cell) Go(at, cell, HuntingSpeed, now);
        else bafflers.Add(prey);
    }

    private bool IsCrowded(Place at, Place there) => at.To(there) < kind.Distance - Patience || IsTaken(at.Cell);

    private bool IsTaken((int X, int Y) cell)
    {
        foreach (var other in Ground.Beasts)
            if (other != this && other.Goal == cell)
                return true;
        return false;
    }

    private bool IsAtFeet(Place place, TimeSpan now)
    {
        foreach (var hero in Ground.Heroes)
            if (hero.At(now).To(place) < kind.Distance)
                return true;
        return false;
    }

    /// <summary>Where it can strike its prey from its weapon's length: near, free, and with room at its sides.</summary>
    private (int X, int Y)? FindPost(Place at, Place there)
    {
        (int X, int Y)? best = null;
        var (least, far) = (double.MaxValue, kind.Reach / Land.CellSize + 1);
        var taken = Ground.TakenAround(there.Cell, far + 1, this);
        for (var x = there.Cell.X - far; x <= there.Cell.X + far; x++)
            for (var y = there.Cell.Y - far; y <= there.Cell.Y + far; y++)
            {
                var place = Place.Middle(x, y);
                var distance = place.To(there);
                if (distance < kind.Distance || distance > kind.Reach || taken.Contains((x, y)))
                    continue;
                var cost = at.To(place) + distance * 2;
                foreach (var other in taken)
                    if (Math.Abs(other.X - x) <= 1 && Math.Abs(other.Y - y) <= 1)
                        cost += Elbows;
                if (cost < least && Ground.Land.IsWay((x, y), there.Cell))
                    (best, least) = ((x, y), cost);
            }
        return best;
    }

    /// <summary>As far as it runs at once on its way there, which leads round walls; null when there is none, or too long a one.</summary>
    private (int X, int Y)? NextStep((int X, int Y) from, (int X, int Y) to)
    {
        var steps = Math.Max(Math.Abs(to.X - from.X), Math.Abs(to.Y - from.Y));
        if (steps <= Leap && Ground.Land.IsWay(from, to))
            return to;
        if (steps > Leap && (from.X + (to.X - from.X) * Leap / steps, from.Y + (to.Y - from.Y) * Leap / steps) is var cell && Ground.Land.IsWay(from, cell) && Ground.Land.IsWay(cell, to))
            return cell;
        var way = Ground.Land.Way(from, to, 2 * Range / Land.CellSize);
        return way.Count == 0 ? null : way.Take(Leap).Last(cell => Ground.Land.IsWay(from, cell));
    }

    private void Stroll(Random chance, TimeSpan now)
    {
        if (now < rest || IsWalking(now))
            return;
        rest = now + TimeSpan.FromSeconds(2 + chance.NextDouble() * 6);
        var at = At(now);
        var (x, y) = at.Cell;
        var (toX, toY) = (x + chance.Next(-3, 4), y + chance.Next(-3, 4));
        if (Place.Middle(toX, toY) is var to && to.To(home.At) <= home.Radius && !IsTaken((toX, toY)) && !IsAtFeet(to, now) && Ground.Land.IsWay((x, y), (toX, toY)))
            Go(at, (toX, toY), StrollingSpeed, now);
    }

    private void TurnHome(Doing way)
    {
        if (Life < MaxLife) Say(way == Doing.GoneForGood ? Farewell : Invitation);
        doing = way;
    }

    private void GoHome(Fights fights, TimeSpan now)
    {
        if (doing is Doing.Strolling or Doing.Hunting) TurnHome(Doing.GoingHome);
        if (IsWalking(now))
            return;
        var den = Ground.Land.NearestFree(home.At).Cell;
        if (At(now).Cell != den) Go(At(now), den, HuntingSpeed * 2, now);
        // Who was called waits there for his caller.
        else if (caller == null && (doing == Doing.GoneForGood || Life == MaxLife)) ComeHome(fights);
    }

    private void ComeHome(Fights fights)
    {
        (doing, lastTrick, tricks) = (Doing.Strolling, TimeSpan.MinValue, -1);
        wounds.Clear();
        pairs.Clear();
        foes.Clear();
        fights.Tricks.SendAway(this);
        Heal(MaxLife);
    }

    /// <summary>What clients hear when it does not fight, but grows, and somebody has taken it.</summary>
    public SpriteInjuredData PickedBy(Hero hero) => new() { attackerRoleID = hero.ID, injuredRoleID = ID, injure = Picked, attackerLevel = hero.Level };

    private void Say(int words) => Ground.TellAll(this, CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = ID, mapCode = Ground.Land.Code, magicCode = words });

    private void Go(Place from, (int X, int Y) cell, int speed, TimeSpan now)
    {
        Walk(from, [cell], speed, now);
        Ground.Tell(this, CMD_SPR_MOVE, WayToSend(now));
    }

    public override SpriteNotifyOtherMoveData WayToSend(TimeSpan now) => new()
    {
        roleID = ID,
        action = 1,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        moveCost = Speed * 1000 / 600,
    };
}
