using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A monster. While somebody sees it, it strolls about its home, and hunts whom it has noticed.</summary>
/// <param name="caller">Who has called it: it lives in his country, hunts with him, and is gone when his fight is over.</param>
internal sealed partial class Monster(int id, MonsterDefinition kind, MapInstance ground, Spawn home, Position place, Monster? caller = null) : Actor(id, ground, place)
{
    private const int StrollingSpeed = 150, HuntingSpeed = 330;

    /// <summary>At home it rests, and hears its foes from so near: an arrow flies as far. On its way there only whoever stands before it stops it.</summary>
    private const int Earshot = 1000;

    /// <summary>Who has stepped out of its country by no more than this comes back.</summary>
    private const int StepOut = 500;

    /// <summary>What it says when it gives up, and when it only turns back; rows of the table of skills.</summary>
    private const int Farewell = 951, Invitation = 952;

    /// <summary>Seconds after which it is whole, however long its way is.</summary>
    private const int LongestRest = 60;

    /// <summary>In place of a wound.</summary>
    private const int Picked = -1;

    /// <summary>Whoever has so many about him already is left alone by the others, until he strikes them.</summary>
    private const int MostHunters = 2;

    /// <summary>Milliseconds in which it comes into the world, as clients show it: nobody is struck by what he has not seen come, unless he strikes first.</summary>
    private const int Birth = 2000;

    /// <summary>From blow to blow, and until it looks for a way again where there was none.</summary>
    private static readonly TimeSpan BetweenBlows = TimeSpan.FromSeconds(1.5), Baffled = TimeSpan.FromSeconds(2);

    /// <summary>So long a common one fights before its first trick, and so long it waits after the beginning of another one's, also if that has fallen
    /// since: else a pack has one sign after the other, and skills rest longer.</summary>
    private static readonly TimeSpan Opening = TimeSpan.FromSeconds(1.5), BetweenSigns = TimeSpan.FromSeconds(7);

    /// <summary>It goes home when whom it hunts has left its country, and rests there until somebody comes after it or it is whole. One that is gone for
    /// good is whole there, whatever happens.</summary>
    private enum MonsterState { Strolling, Hunting, GoingHome, Resting, GoneForGood }

    private readonly long _born = ground.Clock;

    private TimeSpan _rest, _nextBlow;
    private Hero? _prey, _provoker;
    private TimeSpan _provokedUntil, _lastTrick = TimeSpan.MinValue;

    /// <summary>No way leads to them: it turns to others, or back.</summary>
    private readonly HashSet<Hero> _bafflers = [];

    private TimeSpan _baffledUntil;
    private MonsterState _doing;

    /// <summary>Where it lies at home, from the moment that it turns back.</summary>
    private (int X, int Y)? _den;

    private bool _hasShifted, _isResting;
    private int _tricks = -1;

    public MonsterDefinition Kind => kind;

    public Spawn Home => home;

    public Monster? Caller => caller;

    /// <summary>Whom it has let watch how it enters.</summary>
    public HashSet<int> Audience { get; } = [];

    /// <summary>The boss of a dungeon.</summary>
    public bool IsLast => kind.ID == Ground.Dungeon?.Boss;

    /// <summary>Until another one comes in its place.</summary>
    public TimeSpan Rest => home.Rest ?? kind.Rest;

    public override int Level => kind.Level;

    public override int Life { get; set; } = kind.MaxLife;

    public override int MaxLife => kind.MaxLife;

    public override CombatStats Strength => kind.Strength;

    public Hero? Prey => _prey;

    public AggroList Feud { get; } = new(caller?.Feud, ground.Dungeon != null);

    /// <summary>Who was called lives where his caller does.</summary>
    public LeashArea Country { get; } = caller?.Country ?? new LeashArea(kind, ground, home);

    /// <summary>Whose fight it is: who has hurt it most, else whom it hunts.</summary>
    public Hero? Rival => Feud.Worst ?? _prey;

    /// <summary>It is after somebody, or not whole yet: it goes on with that though nobody sees it.</summary>
    public bool IsBusy => _doing != MonsterState.Strolling || Feud.HasBegun || caller != null;

    /// <summary>What it is about to do.</summary>
    public PendingAbility? Menace { get; set; }

    /// <summary>0 for none.</summary>
    public int NextTrick => kind.Tricks.Length == 0 ? 0 : kind.Tricks[IsHalfGone ? (_tricks + 1) % kind.Tricks.Length : 0];

    /// <summary>For a while it has eyes for nobody else.</summary>
    public void Provoke(Hero hero, TimeSpan until)
    {
        _provoker = hero;
        _provokedUntil = until;
        Feud.Feel(hero, 0);
    }

    /// <summary>It gets life from whom it has struck.</summary>
    public void Drink(Hero foe, int most)
    {
        if (Feud.GiveBack(foe, most) is > 0 and var life) Heal(life);
    }

    public void Heal(int life)
    {
        Feud.Fade(Math.Max(0, 1 - (double)life / Math.Max(1, MaxLife - Life)));
        Life = Math.Min(MaxLife, Life + life);
        Ground.Tell(this, CMD_SPR_RELIFE, new SpriteRelifeData { roleID = ID, lifeV = Life });
    }

    /// <summary>Once a second. It begins to rest when it turns home: whoever steps out to be safe, and in again to shoot, takes from it less than that gives.</summary>
    public void Recover()
    {
        if (_doing is MonsterState.GoingHome or MonsterState.Resting && Life < MaxLife) Heal(Relief);
    }

    /// <summary>He has fallen: it hunts him no more.</summary>
    public void Forget(Hero hero, TimeSpan now)
    {
        if (_provoker == hero) _provoker = null;
        if (!Feud.Drop(hero))
            return;
        if (!Feud.Foes.Keys.Any(friend => FightsOn(friend, now))) Feud.Rest();
        SeeWhoIsLeft();
    }

    /// <summary>A friend who waits where it never comes, or cannot, does not keep the fight open for who has fallen; but one does who has only just stepped out.</summary>
    private bool FightsOn(Hero friend, TimeSpan now)
    {
        var there = friend.At(now);
        if (Country.Leeway(there) < (friend.IsCalm(now) ? 0 : -StepOut))
            return false;
        return NextStep(At(now).Cell, there.Cell) != null;
    }

    /// <summary>Whether it has rested since its last trick. Before the first one a great one fights for half of that time, a common one for a moment, and
    /// neither longer than until half of its life is gone: else it falls before anybody has seen any.
    /// Common ones take turns: nobody reads the signs of several at once, and who has put one out of breath has time to strike it.</summary>
    public bool TakeTurn(TimeSpan rest, TimeSpan now)
    {
        var isLate = _tricks < 0 && IsHalfGone;
        if (_lastTrick == TimeSpan.MinValue) _lastTrick = now - (kind.IsGreat ? rest / 2 : rest - Opening);
        if (now - _lastTrick < rest && !isLate)
            return false;
        if (!kind.IsGreat && IsTurnOfOthers(now))
            return false;
        (_lastTrick, _tricks, _prey!.NextSign) = (now, IsHalfGone ? _tricks + 1 : 0, now + BetweenSigns);
        return true;
    }

    private bool IsHalfGone => Life * 2 <= MaxLife;

    private bool IsTurnOfOthers(TimeSpan now)
    {
        if (now < _prey!.NextSign)
            return true;
        foreach (var other in Ground.Beasts)
            if (other._prey == _prey && (other.Menace != null || other.HeldUntil > now))
                return true;
        return false;
    }

    public void Step(Combat fights, Random chance, TimeSpan now)
    {
        if (!IsAlive || HeldUntil > now && Menace is not { HasFallen: true })
            return;
        if (Menace != null)
        {
            fights.Tricks.GoOn(this);
            return;
        }
        if (!kind.CanFight || !Feud.HasBegun && Ground.Clock - _born < Birth)
            return;
        SeeWhoIsLeft();
        if (now >= _baffledUntil)
        {
            // It looks for a way to all of them at once: else it is harmed by one while it looks for another.
            _bafflers.RemoveWhere(hero => !hero.IsThere || NextStep(At(now).Cell, hero.At(now).Cell) != null);
            _baffledUntil = now + Baffled;
        }
        var next = Choose(now);
        if (next == null && HasBeenLeft(now) && GoToTheEnd(now))
            return;
        _prey = next;
        if (_prey != null) Hunt(_prey, fights, now);
        else if (IsBusy) GoHome(fights, now);
        else Stroll(chance, now);
    }

    /// <summary>What nobody would know the meaning of comes with its quest, and goes with it.</summary>
    public override bool IsThereFor(Hero watcher) => !home.IsForQuest || watcher.Wants(goal => goal.Asks(kind.ID));

    protected override void Describe(ClientSession watcher, TimeSpan now)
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
            RealiveAnimation = _born,
        });
    }

    private bool IsGone => (caller ?? this)._doing == MonsterState.GoneForGood;

    public override bool IsSafe(TimeSpan now) => IsGone || base.IsSafe(now);

    /// <summary>Whom it may hunt, whatever has made it angry. At the end of its country it still strikes whoever stands before it.</summary>
    public bool MayHunt(Hero hero, TimeSpan now) => !IsGone && hero.IsThere && !_bafflers.Contains(hero) && IsInReach(hero, now);

    /// <summary>Nobody harms it from where it may not come, or cannot; but the first blow makes it say so.</summary>
    public bool MayBeStruckBy(Hero hero, TimeSpan now)
    {
        // While it is out of breath all may: who has just stepped aside has earned that.
        if (HeldUntil > now)
            return true;
        return _doing == MonsterState.Strolling || MayHunt(hero, now);
    }

    private bool IsInReach(Hero hero, TimeSpan now)
    {
        var there = hero.At(now);
        if (IsBefore(there, now))
            return true;
        // Else friends would lead it away and shoot in turns.
        if (HasBeenLeft(now) || !Country.Contains(there))
            return false;
        if (!_isResting)
            return true;
        if (_doing == MonsterState.GoingHome)
            return false;
        // Who was called hears what his caller hears.
        return caller?._prey == hero || there.To(At(now)) <= Earshot;
    }

    /// <summary>Near enough to be struck, also over the end of its country.</summary>
    private bool IsBefore(Position place, TimeSpan now) => At(now) is var at && place.To(at) <= kind.Reach && Country.Contains(at);

    /// <summary>Whom it hunts has stepped out of its country.</summary>
    private bool HasBeenLeft(TimeSpan now) => _doing == MonsterState.Hunting && _prey is { IsThere: true } && !Country.Contains(_prey.At(now));

    /// <summary>Once all who have fought it have fallen or left it goes home for good, and nothing harms it on its way: else one could win by coming back often.</summary>
    private void SeeWhoIsLeft()
    {
        if (caller != null)
        {
            caller.SeeWhoIsLeft();
            return;
        }
        Feud.DropWhoIsGone();
        if (Feud.Foes.Count > 0 || Life == MaxLife || !IsAlive || IsGone)
            return;
        // Whoever is left in a dungeon has come for it, too.
        if (Ground.Dungeon != null)
            foreach (var hero in Ground.Heroes)
                if (hero.IsAlive) Feud.Feel(hero, 0);
        if (Feud.Foes.Count == 0) TurnHome(MonsterState.GoneForGood);
    }

    /// <summary>Who provokes it, else who has hurt it most, else whom its caller hunts or whom it notices.</summary>
    private Hero? Choose(TimeSpan now)
    {
        if (_provokedUntil > now && _provoker != null && MayHunt(_provoker, now))
            return _provoker;
        if (Feud.Foes.Count > 0)
            return Feud.Foes.Keys.Where(hero => MayHunt(hero, now)).MaxBy(hero => Feud.Foes[hero]);
        if (caller == null)
            return Notice(now);
        return caller._prey is { } shared && MayHunt(shared, now) ? shared : null;
    }

    /// <summary>The nearest in sight whom not enough others hunt already.</summary>
    private Hero? Notice(TimeSpan now)
    {
        if (kind.Sight == 0)
            return null;
        Hero? nearest = null;
        var at = At(now);
        var far = (double)kind.Sight;
        foreach (var hero in Ground.Heroes)
        {
            var distance = hero.At(now).To(at);
            if (distance <= far && !hero.IsSafe(now) && MayHunt(hero, now) && !IsLeftToOthers(hero)) (nearest, far) = (hero, distance);
        }
        return nearest;
    }

    private bool IsLeftToOthers(Hero hero) => hero != _prey && Ground.Beasts.Count(other => other._prey == hero) >= MostHunters;

    private void Hunt(Hero prey, Combat fights, TimeSpan now)
    {
        var at = At(now);
        var there = prey.At(now);
        if (_doing is MonsterState.GoingHome or MonsterState.Resting)
        {
            if (NextStep(at.Cell, there.Cell) == null)
            {
                _bafflers.Add(prey);
                return;
            }
            Go(at, at.Cell, HuntingSpeed, now);
        }
        Turn(MonsterState.Hunting);
        if (fights.Tricks.Begin(this, prey) || IsWalking(now))
            return;
        if (at.To(there) <= kind.Reach && Ground.Land.IsWay(at.Cell, there.Cell))
        {
            if (now < _nextBlow)
                return;
            // Once for each blow: else whoever follows it closely is never struck.
            var mustShift = !_hasShifted && IsCrowded(at, there);
            if (mustShift && FindPost(at, there) is { } post && post != at.Cell && NextStep(at.Cell, post) is { } aside)
            {
                _hasShifted = true;
                Go(at, aside, HuntingSpeed, now);
                return;
            }
            _hasShifted = false;
            _nextBlow = now + BetweenBlows;
            Stand(Position.Middle(at.Cell.X, at.Cell.Y), at.DirectionTo(there), now);
            fights.Strike(this, prey);
        }
        else if (NextStep(at.Cell, (at.To(there) < kind.Reach + Leap * MapData.CellSize ? FindPost(at, there) : null) ?? there.Cell) is not { } cell) _bafflers.Add(prey);
        // Whoever runs on sees what has struck him: it follows when its blow has landed. A great one follows at once: when the Lamp-Gulper waited, he won
        // one fight in thirty against those who step aside.
        else if (kind.IsGreat || now >= _nextBlow - BetweenBlows + Combat.BeastDelay) Go(at, cell, HuntingSpeed, now);
    }

    private void Stroll(Random chance, TimeSpan now)
    {
        // Somebody may still watch how it enters: it would turn its back on him.
        if (now < _rest || IsWalking(now) || kind.HasFilm && Ground.Heroes.Any(hero => hero.WatchesUntil > now))
            return;
        _rest = now + TimeSpan.FromSeconds(2 + chance.NextDouble() * 6);
        var at = At(now);
        var (x, y) = at.Cell;
        var toX = x + chance.Next(-3, 4);
        var toY = y + chance.Next(-3, 4);
        var to = Position.Middle(toX, toY);
        if (to.To(home.At) > home.Radius || !HasRoom((toX, toY)) || IsInSomebodysPlace(at, to, now))
            return;
        if (Ground.Land.IsWay((x, y), (toX, toY))) Go(at, (toX, toY), StrollingSpeed, now);
    }

    /// <summary>What it does now. Whoever sees it knows whether it rests.</summary>
    private void Turn(MonsterState next)
    {
        _doing = next;
        if (_doing is MonsterState.Strolling or MonsterState.Hunting) _den = null;
        var rests = _doing is MonsterState.GoingHome or MonsterState.Resting && Life < MaxLife;
        if (rests == _isResting)
            return;
        _isResting = rests;
        if (rests) Lasting.Begin(new BufferData { BufferID = MonsterStates.Resting, StartTime = Ground.Clock, BufferSecs = LongestRest }, ID);
        else Lasting.End(MonsterStates.Resting);
    }

    private void TurnHome(MonsterState way)
    {
        // A great one's foes read the other thing for as long as it is true.
        if (Life < MaxLife && (way == MonsterState.GoneForGood || !kind.IsGreat)) Say(way == MonsterState.GoneForGood ? Farewell : Invitation);
        Turn(way);
    }

    private void GoHome(Combat fights, TimeSpan now)
    {
        if (_doing is MonsterState.Strolling or MonsterState.Hunting) TurnHome(MonsterState.GoingHome);
        if (IsWalking(now))
            return;
        var at = At(now);
        var there = _den ??= FindDen();
        // Round walls it goes step by step, as clients show it: else it would be in one place for them, and in another one here.
        if (at.Cell != there) Go(at, Ground.Land.IsWay(at.Cell, there) ? there : NextStep(at.Cell, there) ?? there, HuntingSpeed * 2, now);
        // Who was called waits there for his caller.
        else if (caller == null && (_doing == MonsterState.GoneForGood || Life == MaxLife)) ComeHome(fights);
        else if (_doing == MonsterState.GoingHome) Turn(MonsterState.Resting);
    }

    private void ComeHome(Combat fights)
    {
        _lastTrick = TimeSpan.MinValue;
        _tricks = -1;
        Feud.End();
        fights.Tricks.SendAway(this);
        // Its next drop would begin the fight anew.
        foreach (var venom in Venoms.Keys.ToList()) Venoms[venom] = default;
        Heal(MaxLife);
        Turn(MonsterState.Strolling);
    }

    /// <summary>What clients hear when it does not fight, but grows, and somebody has taken it.</summary>
    public SpriteInjuredData PickedBy(Hero hero) => new() { attackerRoleID = hero.ID, injuredRoleID = ID, injure = Picked, attackerLevel = hero.Level };

    private void Say(int words) => Ground.TellAll(this, CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = ID, mapCode = Ground.Land.Code, magicCode = words });
}
