using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>A monster, or a plant, which cannot fight. A monster wanders around its spawn point, attacks heroes and returns when they leave
/// its leash area.</summary>
/// <param name="summoner">The monster that summoned this one. They share their area and opponents, and this one disappears when the fight
/// is over.</param>
internal sealed partial class Monster(int id, MonsterDefinition definition, MapInstance map, Spawn spawn, Position position,
    Monster? summoner = null) : Actor(id, map, position)
{
    private const int WanderSpeed = 150, ChaseSpeed = 330;

    /// <summary>In cm; a little more than the range of a bow. A wounded monster that rests attacks opponents within this distance. While it
    /// returns, it only attacks those within its attack range.</summary>
    private const int RestAggroRadius = 1000;

    /// <summary>In cm. A hero who has stepped out of the area by less than this is expected to come back.</summary>
    private const int LeashTolerance = 500;

    /// <summary>Rows of the skill table with what the monster says when it ends the fight, and when it turns back but may still continue
    /// the fight.</summary>
    private const int GiveUpLine = 951, TurnBackLine = 952;

    /// <summary>The duration of the resting buff that clients get. Healing takes less time, and the server ends the buff then.</summary>
    private const int RestBuffSeconds = 60;

    /// <summary>Sent as damage for a gathered plant.</summary>
    private const int GatheredDamage = -1;

    /// <summary>Monsters ignore a hero who has this many attackers, until he hits them.</summary>
    private const int MaxUnprovokedAttackers = 2;

    /// <summary>In ms. Clients play the spawn animation during this time, so the monster only attacks if it is hit.</summary>
    private const int SpawnTime = 2000;

    private static readonly TimeSpan AttackInterval = TimeSpan.FromSeconds(1.5), PathRetryInterval = TimeSpan.FromSeconds(2);

    /// <summary>How long a common monster has a target in range before its first ability, unless it loses half of its life
    /// sooner.</summary>
    private static readonly TimeSpan FirstAbilityDelay = TimeSpan.FromSeconds(1.5);

    /// <summary>How long common monsters wait after the last ability against the same hero. Otherwise a pack would chain its
    /// abilities.</summary>
    private static readonly TimeSpan PackAbilityInterval = TimeSpan.FromSeconds(7);

    /// <summary>Returning: the monster has no target that it can reach. Resting: the monster heals until an opponent comes close.
    /// Resetting: all opponents are dead or gone, and the monster is invulnerable until it is back and healed.</summary>
    private enum MonsterState { Wandering, Fighting, Returning, Resting, Resetting }

    private readonly long _spawnedAt = map.Clock;

    private TimeSpan _nextWander, _nextAttack;
    private Hero? _target, _taunter;
    private TimeSpan _tauntedUntil, _lastAbility = TimeSpan.MinValue;

    /// <summary>Heroes that the monster ignores, because no path leads to them.</summary>
    private readonly HashSet<Hero> _unreachable = [];

    private TimeSpan _nextPathCheck;
    private MonsterState _state;

    /// <summary>Where the monster rests in its spawn area; null while it wanders or fights.</summary>
    private (int X, int Y)? _restCell;

    private bool _hasRepositioned, _isRecovering;
    private int _abilityIndex = -1;

    public MonsterDefinition Definition => definition;

    public Spawn Spawn => spawn;

    public Monster? Summoner => summoner;

    /// <summary>IDs of heroes for whom the monster has waited during its cutscene.</summary>
    public HashSet<int> CutsceneViewers { get; } = [];

    public bool IsDungeonBoss => definition.ID == Map.Dungeon?.BossID;

    public TimeSpan RespawnTime => spawn.RespawnTime ?? definition.RespawnTime;

    public override int Level => definition.Level;

    public override int Life { get; set; } = definition.MaxLife;

    public override int MaxLife => definition.MaxLife;

    public override CombatStats Stats => definition.Stats;

    public Hero? Target => _target;

    public AggroList Aggro { get; } = new(summoner?.Aggro, map.Dungeon != null);

    /// <summary>Summoned monsters use the area of their summoner.</summary>
    public LeashArea Leash { get; } = summoner?.Leash ?? new LeashArea(definition, map, spawn);

    /// <summary>The hero with the most threat, else the current target.</summary>
    public Hero? MainOpponent => Aggro.TopThreat ?? _target;

    /// <summary>Whether the monster is simulated even if no player sees it. A dungeon without connected heroes pauses.</summary>
    public bool IsEngaged => _state != MonsterState.Wandering || Aggro.IsInCombat || summoner != null;

    /// <summary>The announced ability, until its hits are decided.</summary>
    public PendingAbility? PendingAbility { get; set; }

    /// <summary>The ID of the ability that the monster uses next; 0 if it has none.</summary>
    public int NextAbilityID
    {
        get
        {
            if (definition.AbilityIDs.Length == 0)
                return 0;
            return definition.AbilityIDs[IsBelowHalfLife ? (_abilityIndex + 1) % definition.AbilityIDs.Length : 0];
        }
    }

    /// <summary>Forces the monster to attack a hero for a while.</summary>
    public void Taunt(Hero hero, TimeSpan until)
    {
        _taunter = hero;
        _tauntedUntil = until;
        Aggro.Join(hero);
    }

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

    /// <summary>Runs every second. Healing starts on the way back, so that a hero gains nothing by hitting the monster from the edge of the
    /// area again and again.</summary>
    public void Regenerate()
    {
        if (_state is MonsterState.Returning or MonsterState.Resting && Life < MaxLife) Heal(LifeRegen);
    }

    /// <summary>Removes a dead hero from the fight.</summary>
    public void OnHeroDefeated(Hero hero, TimeSpan now)
    {
        if (_taunter == hero) _taunter = null;
        if (!Aggro.RemoveDefeated(hero))
            return;
        if (!Aggro.Threat.Keys.Any(friend => CanFightOn(friend, now))) Aggro.ClearThreat();
        ResetIfAbandoned();
    }

    /// <summary>Whether a hero keeps the fight open after another one has died: a path has to lead to him, and he has to be in the
    /// monster's area or have only just stepped out of it.</summary>
    private bool CanFightOn(Hero friend, TimeSpan now)
    {
        var targetPosition = friend.PositionAt(now);
        if (Leash.DistanceToEdge(targetPosition) < (friend.IsOutOfCombat(now) ? 0 : -LeashTolerance))
            return false;
        return NextPathCell(PositionAt(now).Cell, targetPosition.Cell) != null;
    }

    /// <summary>Starts the cooldown of the next ability. Returns false if it is not ready yet. The first one comes sooner, and at once
    /// below half life, or weak monsters would die without showing it. Common monsters take turns, so that a hero can read each telegraph
    /// and use the stun after a miss.</summary>
    public bool TryStartAbility(TimeSpan cooldown, TimeSpan now)
    {
        var isLate = _abilityIndex < 0 && IsBelowHalfLife;
        if (_lastAbility == TimeSpan.MinValue)
            _lastAbility = now - (definition.IsEliteOrBoss ? cooldown / 2 : cooldown - FirstAbilityDelay);
        if (now - _lastAbility < cooldown && !isLate)
            return false;
        if (!definition.IsEliteOrBoss && IsOtherAbilityRunning(now))
            return false;
        _lastAbility = now;
        _abilityIndex = IsBelowHalfLife ? _abilityIndex + 1 : 0;
        _target!.NextMonsterAbility = now + PackAbilityInterval;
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
            // Check all heroes together, or one could hit the monster while it looks for a path to another.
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

    /// <summary>Quest objects are visible only during their quest.</summary>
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

    /// <summary>Whether the monster may attack a hero. From the edge of its area it still hits heroes in range.</summary>
    public bool CanTarget(Hero hero, TimeSpan now) =>
        !IsResetting && hero.IsAliveOnMap && !_unreachable.Contains(hero) && IsInTerritory(hero, now);

    /// <summary>Whether a hero can damage the monster. He cannot if the monster cannot reach him, except for the first hit, which makes it
    /// react.</summary>
    public bool CanBeHitBy(Hero hero, TimeSpan now)
    {
        // During a stun heroes may attack from anywhere, because they may have left the area to dodge.
        if (StunnedUntil > now)
            return true;
        return _state == MonsterState.Wandering || CanTarget(hero, now);
    }

    private bool IsInTerritory(Hero hero, TimeSpan now)
    {
        var targetPosition = hero.PositionAt(now);
        if (IsInAttackRange(targetPosition, now))
            return true;
        // While the target stands outside, only heroes in range count. Otherwise one hero could hold the monster at the edge while others
        // shoot.
        if (HasTargetLeftLeash(now) || !Leash.Contains(targetPosition))
            return false;
        if (!_isRecovering)
            return true;
        if (_state == MonsterState.Returning)
            return false;
        return summoner?._target == hero || targetPosition.DistanceTo(PositionAt(now)) <= RestAggroRadius;
    }

    /// <summary>Whether the monster can hit a target from where it stands, even a target outside of its area.</summary>
    private bool IsInAttackRange(Position position, TimeSpan now)
    {
        var here = PositionAt(now);
        return position.DistanceTo(here) <= definition.AttackRange && Leash.Contains(here);
    }

    private bool HasTargetLeftLeash(TimeSpan now) =>
        _state == MonsterState.Fighting && _target is { IsAliveOnMap: true } && !Leash.Contains(_target.PositionAt(now));

    /// <summary>Resets the fight when all opponents are dead or gone. Otherwise heroes could win by coming back often enough.</summary>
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
        // In a dungeon the remaining heroes join the fight.
        if (Map.Dungeon != null)
            foreach (var hero in Map.ConnectedHeroes)
                if (hero.IsAlive) Aggro.Join(hero);
        if (Aggro.Threat.Count == 0) StartReturn(MonsterState.Resetting);
    }

    /// <summary>Returns the taunting hero, else the one with the most threat. Before a fight a minion takes the target of its summoner, and
    /// other monsters take the nearest hero in range. Null if the monster can target none of them.</summary>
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

    /// <summary>Returns the nearest hero in range who does not have enough attackers yet.</summary>
    private Hero? FindAggroTarget(TimeSpan now)
    {
        if (definition.AggroRadius == 0)
            return null;
        Hero? nearest = null;
        var position = PositionAt(now);
        var nearestDistance = (double)definition.AggroRadius;
        foreach (var hero in Map.ConnectedHeroes)
        {
            var distance = hero.PositionAt(now).DistanceTo(position);
            if (distance > nearestDistance || hero.IsInvulnerable(now) || !CanTarget(hero, now) || HasEnoughAttackers(hero))
                continue;
            nearest = hero;
            nearestDistance = distance;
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
        var isInRange = position.DistanceTo(targetPosition) <= definition.AttackRange
            && Map.Data.IsLineWalkable(position.Cell, targetPosition.Cell);
        if (!isInRange) Chase(target, position, targetPosition, now);
        else if (now >= _nextAttack && !TryReposition(position, targetPosition, now)) Attack(target, position, targetPosition, combat, now);
    }

    /// <summary>Steps back from a target that is too close, or away from other monsters. At most once between two attacks, or a target that
    /// stays close would never be hit.</summary>
    private bool TryReposition(Position position, Position targetPosition, TimeSpan now)
    {
        if (_hasRepositioned || !IsCrowded(position, targetPosition))
            return false;
        if (FindAttackCell(position, targetPosition) is not { } attackCell || attackCell == position.Cell)
            return false;
        if (NextPathCell(position.Cell, attackCell) is not { } nextCell)
            return false;
        _hasRepositioned = true;
        MoveTo(position, nextCell, ChaseSpeed, now);
        return true;
    }

    private void Attack(Hero target, Position position, Position targetPosition, Combat combat, TimeSpan now)
    {
        _hasRepositioned = false;
        _nextAttack = now + AttackInterval;
        StopAt(Position.CellCenter(position.Cell.X, position.Cell.Y), position.DirectionTo(targetPosition), now);
        combat.BasicAttack(this, target);
    }

    private void Chase(Hero target, Position position, Position targetPosition, TimeSpan now)
    {
        var isNear = position.DistanceTo(targetPosition) < definition.AttackRange + CellsPerRun * MapData.CellSize;
        var attackCell = isNear ? FindAttackCell(position, targetPosition) : null;
        if (NextPathCell(position.Cell, attackCell ?? targetPosition.Cell) is not { } cell) _unreachable.Add(target);
        // Common monsters wait until their attack has hit, so that a running hero sees what hit him. Elites and bosses follow at once.
        else if (definition.IsEliteOrBoss || now >= _nextAttack - AttackInterval + Combat.MonsterHitDelay)
            MoveTo(position, cell, ChaseSpeed, now);
    }

    private void Wander(Random random, TimeSpan now)
    {
        // Stand still while a player may be watching the monster's cutscene, or it would turn away from him.
        if (now < _nextWander || IsWalking(now) || definition.HasCutscene && Map.ConnectedHeroes.Any(hero => hero.InCutsceneUntil > now))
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

    /// <summary>Changes the state, and shows players whether the monster is healing.</summary>
    private void SetState(MonsterState next)
    {
        _state = next;
        if (_state is MonsterState.Wandering or MonsterState.Fighting) _restCell = null;
        var isRecovering = _state is MonsterState.Returning or MonsterState.Resting && Life < MaxLife;
        if (isRecovering == _isRecovering)
            return;
        _isRecovering = isRecovering;
        if (isRecovering)
            Effects.Begin(new BufferData { BufferID = MonsterBuffs.Resting, StartTime = Map.Clock, BufferSecs = RestBuffSeconds }, ID);
        else Effects.End(MonsterBuffs.Resting);
    }

    private void StartReturn(MonsterState state)
    {
        // Elites and bosses do not say that they turn back, because the client's boss tracker shows it.
        if (Life < MaxLife && (state == MonsterState.Resetting || !definition.IsEliteOrBoss))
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
        // Around walls the monster moves in straight pieces, because clients could choose another way.
        if (position.Cell != restCell)
        {
            var isStraight = Map.Data.IsLineWalkable(position.Cell, restCell);
            var next = isStraight ? restCell : NextPathCell(position.Cell, restCell) ?? restCell;
            MoveTo(position, next, ChaseSpeed * 2, now);
        }
        // Summoned monsters wait at the spawn point for their summoner.
        else if (summoner == null && (_state == MonsterState.Resetting || Life == MaxLife)) FinishReturn(combat);
        else if (_state == MonsterState.Returning) SetState(MonsterState.Resting);
    }

    private void FinishReturn(Combat combat)
    {
        _lastAbility = TimeSpan.MinValue;
        _abilityIndex = -1;
        Aggro.Reset();
        combat.Abilities.RemoveMinions(this);
        // Stop the poison, or its next tick would start the fight again.
        foreach (var heroID in Poisons.Keys.ToList()) Poisons[heroID] = default;
        Heal(MaxLife);
        SetState(MonsterState.Wandering);
    }

    /// <summary>Returns the message that removes a gathered plant.</summary>
    public SpriteInjuredData ToGatheredMessage(Hero hero) =>
        new() { attackerRoleID = hero.ID, injuredRoleID = ID, injure = GatheredDamage, attackerLevel = hero.Level };

    private void PlayLine(int lineID) =>
        Map.Broadcast(this, CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = ID, mapCode = Map.Data.Code, magicCode = lineID });
}
