using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A monster. While somebody sees it, it strolls about its home, and hunts whom it has noticed.</summary>
/// <param name="summoner">Who has called it: it lives in his country, hunts with him, and is gone when his fight is over.</param>
internal sealed partial class Monster(int id, MonsterDefinition definition, MapInstance map, Spawn spawn, Position position,
    Monster? summoner = null) : Actor(id, map, position)
{
    private const int WanderSpeed = 150, ChaseSpeed = 330;

    /// <summary>At home it rests, and hears its foes from so near: an arrow flies as far. On its way there only whoever stands before it stops it.</summary>
    private const int RestAggroRadius = 1000;

    /// <summary>Who has stepped out of its country by no more than this comes back.</summary>
    private const int LeashTolerance = 500;

    /// <summary>What it says when it gives up, and when it only turns back; rows of the table of skills.</summary>
    private const int GiveUpLine = 951, TurnBackLine = 952;

    /// <summary>Seconds after which it is whole, however long its way is.</summary>
    private const int RestBuffSeconds = 60;

    /// <summary>In place of a wound.</summary>
    private const int GatheredDamage = -1;

    /// <summary>Whoever has so many about him already is left alone by the others, until he strikes them.</summary>
    private const int MaxUnprovokedAttackers = 2;

    /// <summary>Milliseconds in which it comes into the world, as clients show it: nobody is struck by what he has not seen come, unless he strikes first.</summary>
    private const int SpawnTime = 2000;

    /// <summary>From blow to blow, and until it looks for a way again where there was none.</summary>
    private static readonly TimeSpan AttackInterval = TimeSpan.FromSeconds(1.5), PathRetryInterval = TimeSpan.FromSeconds(2);

    /// <summary>So long a common one fights before its first trick, and so long it waits after the beginning of another one's, also if that has fallen
    /// since: else a pack has one sign after the other, and skills rest longer.</summary>
    private static readonly TimeSpan FirstAbilityDelay = TimeSpan.FromSeconds(1.5), AbilityStagger = TimeSpan.FromSeconds(7);

    /// <summary>It goes home when whom it hunts has left its country, and rests there until somebody comes after it or it is whole. One that is gone for
    /// good is whole there, whatever happens.</summary>
    private enum MonsterState { Wandering, Fighting, Returning, Resting, Resetting }

    private readonly long _spawnedAt = map.Clock;

    private TimeSpan _nextWander, _nextAttack;
    private Hero? _target, _taunter;
    private TimeSpan _tauntedUntil, _lastAbility = TimeSpan.MinValue;

    /// <summary>No way leads to them: it turns to others, or back.</summary>
    private readonly HashSet<Hero> _unreachable = [];

    private TimeSpan _nextPathCheck;
    private MonsterState _state;

    /// <summary>Where it lies at home, from the moment that it turns back.</summary>
    private (int X, int Y)? _restCell;

    private bool _hasRepositioned, _isShownResting;
    private int _abilityIndex = -1;

    public MonsterDefinition Definition => definition;

    public Spawn Spawn => spawn;

    public Monster? Summoner => summoner;

    /// <summary>Whom it has let watch how it enters.</summary>
    public HashSet<int> CutsceneViewers { get; } = [];

    /// <summary>The boss of a dungeon.</summary>
    public bool IsDungeonBoss => definition.ID == Map.Dungeon?.BossID;

    /// <summary>Until another one comes in its place.</summary>
    public TimeSpan RespawnTime => spawn.RespawnTime ?? definition.RespawnTime;

    public override int Level => definition.Level;

    public override int Life { get; set; } = definition.MaxLife;

    public override int MaxLife => definition.MaxLife;

    public override CombatStats Stats => definition.Stats;

    public Hero? Target => _target;

    public AggroList Aggro { get; } = new(summoner?.Aggro, map.Dungeon != null);

    /// <summary>Who was called lives where his caller does.</summary>
    public LeashArea Leash { get; } = summoner?.Leash ?? new LeashArea(definition, map, spawn);

    /// <summary>Whose fight it is: who has hurt it most, else whom it hunts.</summary>
    public Hero? MainOpponent => Aggro.TopThreat ?? _target;

    /// <summary>It is after somebody, or not whole yet: it goes on with that though nobody sees it.</summary>
    public bool IsEngaged => _state != MonsterState.Wandering || Aggro.IsInCombat || summoner != null;

    /// <summary>What it is about to do.</summary>
    public PendingAbility? PendingAbility { get; set; }

    /// <summary>0 for none.</summary>
    public int NextAbilityID => definition.AbilityIDs.Length == 0 ? 0
        : definition.AbilityIDs[IsBelowHalfLife ? (_abilityIndex + 1) % definition.AbilityIDs.Length : 0];

    /// <summary>For a while it has eyes for nobody else.</summary>
    public void Taunt(Hero hero, TimeSpan until)
    {
        _taunter = hero;
        _tauntedUntil = until;
        Aggro.AddDamage(hero, 0);
    }

    /// <summary>It gets life from whom it has struck.</summary>
    public void DrainLife(Hero enemy, int max)
    {
        if (Aggro.ReduceThreat(enemy, max) is > 0 and var life) Heal(life);
    }

    public void Heal(int life)
    {
        Aggro.ScaleDamage(Math.Max(0, 1 - (double)life / Math.Max(1, MaxLife - Life)));
        Life = Math.Min(MaxLife, Life + life);
        Map.BroadcastToOthers(this, CMD_SPR_RELIFE, new SpriteRelifeData { roleID = ID, lifeV = Life });
    }

    /// <summary>Once a second. It begins to rest when it turns home: whoever steps out to be safe, and in again to shoot, takes from it less than that gives.</summary>
    public void Regenerate()
    {
        if (_state is MonsterState.Returning or MonsterState.Resting && Life < MaxLife) Heal(LifeRegen);
    }

    /// <summary>He has fallen: it hunts him no more.</summary>
    public void OnHeroDefeated(Hero hero, TimeSpan now)
    {
        if (_taunter == hero) _taunter = null;
        if (!Aggro.RemoveDefeated(hero))
            return;
        if (!Aggro.Threat.Keys.Any(friend => CanFightOn(friend, now))) Aggro.ClearThreat();
        ResetIfAbandoned();
    }

    /// <summary>A friend who waits where it never comes, or cannot, does not keep the fight open for who has fallen; but one does who has only just stepped out.</summary>
    private bool CanFightOn(Hero friend, TimeSpan now)
    {
        var targetPosition = friend.PositionAt(now);
        if (Leash.DistanceToEdge(targetPosition) < (friend.IsOutOfCombat(now) ? 0 : -LeashTolerance))
            return false;
        return NextPathCell(PositionAt(now).Cell, targetPosition.Cell) != null;
    }

    /// <summary>Whether it has rested since its last trick. Before the first one a great one fights for half of that time, a common one for a moment, and
    /// neither longer than until half of its life is gone: else it falls before anybody has seen any.
    /// Common ones take turns: nobody reads the signs of several at once, and who has put one out of breath has time to strike it.</summary>
    public bool TryStartAbility(TimeSpan cooldown, TimeSpan now)
    {
        var isLate = _abilityIndex < 0 && IsBelowHalfLife;
        if (_lastAbility == TimeSpan.MinValue) _lastAbility = now - (definition.IsElite ? cooldown / 2 : cooldown - FirstAbilityDelay);
        if (now - _lastAbility < cooldown && !isLate)
            return false;
        if (!definition.IsElite && IsOtherAbilityRunning(now))
            return false;
        (_lastAbility, _abilityIndex, _target!.NextMonsterAbility) = (now, IsBelowHalfLife ? _abilityIndex + 1 : 0, now + AbilityStagger);
        return true;
    }

    private bool IsBelowHalfLife => Life * 2 <= MaxLife;

    private bool IsOtherAbilityRunning(TimeSpan now)
    {
        if (now < _target!.NextMonsterAbility)
            return true;
        foreach (var other in Map.Monsters)
            if (other._target == _target && (other.PendingAbility != null || other.StunnedUntil > now))
                return true;
        return false;
    }

    public void Update(Combat combat, Random random, TimeSpan now)
    {
        if (!IsAlive || StunnedUntil > now && PendingAbility is not { HasLanded: true })
            return;
        if (PendingAbility != null)
        {
            combat.Abilities.Update(this);
            return;
        }
        if (!definition.CanFight || !Aggro.IsInCombat && Map.Clock - _spawnedAt < SpawnTime)
            return;
        ResetIfAbandoned();
        if (now >= _nextPathCheck)
        {
            // It looks for a way to all of them at once: else it is harmed by one while it looks for another.
            _unreachable.RemoveWhere(hero => !hero.IsAliveOnMap || NextPathCell(PositionAt(now).Cell, hero.PositionAt(now).Cell) != null);
            _nextPathCheck = now + PathRetryInterval;
        }
        var next = ChooseTarget(now);
        if (next == null && HasTargetLeftLeash(now) && ChaseToLeashEdge(now))
            return;
        _target = next;
        if (_target != null) AttackOrChase(_target, combat, now);
        else if (IsEngaged) ReturnHome(combat, now);
        else Wander(random, now);
    }

    /// <summary>What nobody would know the meaning of comes with its quest, and goes with it.</summary>
    public override bool IsVisibleTo(Hero viewer) => !spawn.IsQuestOnly || viewer.HasOpenGoal(goal => goal.IsToGather(definition.ID));

    protected override void SendAppearance(ClientSession session, TimeSpan now)
    {
        var position = PositionAt(now);
        session.Send(CMD_SYSTEM_MONSTER, new MonsterData
        {
            RoleID = ID,
            PosX = position.X,
            PosY = position.Y,
            RoleDirection = Direction,
            LifeV = Life,
            MaxLifeV = definition.MaxLife,
            ExtensionID = definition.ID,
            MoveSpeed = 1000,
            RealiveAnimation = _spawnedAt,
        });
    }

    private bool IsResetting => (summoner ?? this)._state == MonsterState.Resetting;

    public override bool IsInvulnerable(TimeSpan now) => IsResetting || base.IsInvulnerable(now);

    /// <summary>Whom it may hunt, whatever has made it angry. At the end of its country it still strikes whoever stands before it.</summary>
    public bool CanTarget(Hero hero, TimeSpan now) =>
        !IsResetting && hero.IsAliveOnMap && !_unreachable.Contains(hero) && IsInTerritory(hero, now);

    /// <summary>Nobody harms it from where it may not come, or cannot; but the first blow makes it say so.</summary>
    public bool CanBeHitBy(Hero hero, TimeSpan now)
    {
        // While it is out of breath all may: who has just stepped aside has earned that.
        if (StunnedUntil > now)
            return true;
        return _state == MonsterState.Wandering || CanTarget(hero, now);
    }

    private bool IsInTerritory(Hero hero, TimeSpan now)
    {
        var targetPosition = hero.PositionAt(now);
        if (IsInAttackRange(targetPosition, now))
            return true;
        // Else friends would lead it away and shoot in turns.
        if (HasTargetLeftLeash(now) || !Leash.Contains(targetPosition))
            return false;
        if (!_isShownResting)
            return true;
        if (_state == MonsterState.Returning)
            return false;
        // Who was called hears what his caller hears.
        return summoner?._target == hero || targetPosition.DistanceTo(PositionAt(now)) <= RestAggroRadius;
    }

    /// <summary>Near enough to be struck, also over the end of its country.</summary>
    private bool IsInAttackRange(Position position, TimeSpan now) =>
        PositionAt(now) is var here && position.DistanceTo(here) <= definition.AttackRange && Leash.Contains(here);

    /// <summary>Whom it hunts has stepped out of its country.</summary>
    private bool HasTargetLeftLeash(TimeSpan now) =>
        _state == MonsterState.Fighting && _target is { IsAliveOnMap: true } && !Leash.Contains(_target.PositionAt(now));

    /// <summary>Once all who have fought it have fallen or left it goes home for good, and nothing harms it on its way: else one could win by coming back often.</summary>
    private void ResetIfAbandoned()
    {
        if (summoner != null)
        {
            summoner.ResetIfAbandoned();
            return;
        }
        Aggro.RemoveAbsent();
        if (Aggro.Threat.Count > 0 || Life == MaxLife || !IsAlive || IsResetting)
            return;
        // Whoever is left in a dungeon has come for it, too.
        if (Map.Dungeon != null)
            foreach (var hero in Map.Heroes)
                if (hero.IsAlive) Aggro.AddDamage(hero, 0);
        if (Aggro.Threat.Count == 0) StartReturn(MonsterState.Resetting);
    }

    /// <summary>Who provokes it, else who has hurt it most, else whom its caller hunts or whom it notices.</summary>
    private Hero? ChooseTarget(TimeSpan now)
    {
        if (_tauntedUntil > now && _taunter != null && CanTarget(_taunter, now))
            return _taunter;
        if (Aggro.Threat.Count > 0)
            return Aggro.Threat.Keys.Where(hero => CanTarget(hero, now)).MaxBy(hero => Aggro.Threat[hero]);
        if (summoner == null)
            return FindAggroTarget(now);
        return summoner._target is { } sharedTarget && CanTarget(sharedTarget, now) ? sharedTarget : null;
    }

    /// <summary>The nearest in sight whom not enough others hunt already.</summary>
    private Hero? FindAggroTarget(TimeSpan now)
    {
        if (definition.AggroRadius == 0)
            return null;
        Hero? nearest = null;
        var position = PositionAt(now);
        var nearestDistance = (double)definition.AggroRadius;
        foreach (var hero in Map.Heroes)
        {
            var distance = hero.PositionAt(now).DistanceTo(position);
            if (distance <= nearestDistance && !hero.IsInvulnerable(now) && CanTarget(hero, now) && !HasEnoughAttackers(hero))
                (nearest, nearestDistance) = (hero, distance);
        }
        return nearest;
    }

    private bool HasEnoughAttackers(Hero hero) =>
        hero != _target && Map.Monsters.Count(other => other._target == hero) >= MaxUnprovokedAttackers;

    private void AttackOrChase(Hero target, Combat combat, TimeSpan now)
    {
        var position = PositionAt(now);
        var targetPosition = target.PositionAt(now);
        if (_state is MonsterState.Returning or MonsterState.Resting)
        {
            if (NextPathCell(position.Cell, targetPosition.Cell) == null)
            {
                _unreachable.Add(target);
                return;
            }
            MoveTo(position, position.Cell, ChaseSpeed, now);
        }
        SetState(MonsterState.Fighting);
        if (combat.Abilities.TryBegin(this, target) || IsWalking(now))
            return;
        if (position.DistanceTo(targetPosition) <= definition.AttackRange && Map.Data.IsLineWalkable(position.Cell, targetPosition.Cell))
        {
            if (now < _nextAttack)
                return;
            // Once for each blow: else whoever follows it closely is never struck.
            var mustShift = !_hasRepositioned && IsCrowded(position, targetPosition);
            if (mustShift && FindAttackCell(position, targetPosition) is { } attackCell && attackCell != position.Cell
                && NextPathCell(position.Cell, attackCell) is { } nextCell)
            {
                _hasRepositioned = true;
                MoveTo(position, nextCell, ChaseSpeed, now);
                return;
            }
            _hasRepositioned = false;
            _nextAttack = now + AttackInterval;
            StopAt(Position.CellCenter(position.Cell.X, position.Cell.Y), position.DirectionTo(targetPosition), now);
            combat.BasicAttack(this, target);
        }
        else if (NextPathCell(position.Cell,
            (position.DistanceTo(targetPosition) < definition.AttackRange + CellsPerRun * MapData.CellSize
                ? FindAttackCell(position, targetPosition) : null) ?? targetPosition.Cell) is not { } cell)
            _unreachable.Add(target);
        // Whoever runs on sees what has struck him: it follows when its blow has landed. A great one follows at once: when the Lamp-Gulper waited, he won
        // one fight in thirty against those who step aside.
        else if (definition.IsElite || now >= _nextAttack - AttackInterval + Combat.MonsterHitDelay)
            MoveTo(position, cell, ChaseSpeed, now);
    }

    private void Wander(Random random, TimeSpan now)
    {
        // Somebody may still watch how it enters: it would turn its back on him.
        if (now < _nextWander || IsWalking(now) || definition.HasCutscene && Map.Heroes.Any(hero => hero.InCutsceneUntil > now))
            return;
        _nextWander = now + TimeSpan.FromSeconds(2 + random.NextDouble() * 6);
        var position = PositionAt(now);
        var (x, y) = position.Cell;
        var toX = x + random.Next(-3, 4);
        var toY = y + random.Next(-3, 4);
        var to = Position.CellCenter(toX, toY);
        if (to.DistanceTo(spawn.Position) > spawn.Radius || !HasRoom((toX, toY)) || WouldPassThroughHero(position, to, now))
            return;
        if (Map.Data.IsLineWalkable((x, y), (toX, toY))) MoveTo(position, (toX, toY), WanderSpeed, now);
    }

    /// <summary>What it does now. Whoever sees it knows whether it rests.</summary>
    private void SetState(MonsterState next)
    {
        _state = next;
        if (_state is MonsterState.Wandering or MonsterState.Fighting) _restCell = null;
        var isResting = _state is MonsterState.Returning or MonsterState.Resting && Life < MaxLife;
        if (isResting == _isShownResting)
            return;
        _isShownResting = isResting;
        if (isResting)
            Effects.Begin(new BufferData { BufferID = MonsterStates.Resting, StartTime = Map.Clock, BufferSecs = RestBuffSeconds }, ID);
        else Effects.End(MonsterStates.Resting);
    }

    private void StartReturn(MonsterState state)
    {
        // A great one's foes read the other thing for as long as it is true.
        if (Life < MaxLife && (state == MonsterState.Resetting || !definition.IsElite))
            PlayLine(state == MonsterState.Resetting ? GiveUpLine : TurnBackLine);
        SetState(state);
    }

    private void ReturnHome(Combat combat, TimeSpan now)
    {
        if (_state is MonsterState.Wandering or MonsterState.Fighting) StartReturn(MonsterState.Returning);
        if (IsWalking(now))
            return;
        var position = PositionAt(now);
        var restCell = _restCell ??= FindRestCell();
        // Round walls it goes step by step, as clients show it: else it would be in one place for them, and in another one here.
        if (position.Cell != restCell)
            MoveTo(position, Map.Data.IsLineWalkable(position.Cell, restCell)
                ? restCell : NextPathCell(position.Cell, restCell) ?? restCell, ChaseSpeed * 2, now);
        // Who was called waits there for his caller.
        else if (summoner == null && (_state == MonsterState.Resetting || Life == MaxLife)) FinishReturn(combat);
        else if (_state == MonsterState.Returning) SetState(MonsterState.Resting);
    }

    private void FinishReturn(Combat combat)
    {
        _lastAbility = TimeSpan.MinValue;
        _abilityIndex = -1;
        Aggro.Reset();
        combat.Abilities.RemoveMinions(this);
        // Its next drop would begin the fight anew.
        foreach (var heroID in Poisons.Keys.ToList()) Poisons[heroID] = default;
        Heal(MaxLife);
        SetState(MonsterState.Wandering);
    }

    /// <summary>What clients hear when it does not fight, but grows, and somebody has taken it.</summary>
    public SpriteInjuredData ToGatheredMessage(Hero hero) =>
        new() { attackerRoleID = hero.ID, injuredRoleID = ID, injure = GatheredDamage, attackerLevel = hero.Level };

    private void PlayLine(int lineID) =>
        Map.Broadcast(this, CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = ID, mapCode = Map.Data.Code, magicCode = lineID });
}
