namespace Dawnmere.Realms.World;

/// <summary>Resolves attacks: targets, damage, buffs and deaths.</summary>
internal sealed class Combat
{
    /// <summary>Flags that clients show with a hit. A vulnerable victim is stunned, or its shield points elsewhere. Without any of these
    /// flags the attacker's camera would shake.</summary>
    public const int NormalHit = 1, CriticalHit = 32, VulnerableHit = 64;

    private const int AttackAction = 6, MonsterAttackAction = 3, ChargeBump = 1;

    private const double BaseCriticalChance = 0.05;

    /// <summary>In percent. The difference between dodge and hit is added to the base.</summary>
    private const int BaseMissChance = 5, MaxMissChance = 50;

    /// <summary>Applies to critical hits and to vulnerable victims.</summary>
    private const int DamageMultiplier = 2;

    /// <summary>Defence and shields let at least this share of the damage through.</summary>
    public const double MinDamageShare = 0.2;

    private const int HelpCallRadius = 400;

    private const string ChargeSeconds = "0.3";

    // Buff IDs.
    public const int DefenceBuff = 14;

    private const int AttackBuff = 1, PoisonBuff = 43;

    /// <summary>From the start of a monster's basic attack until it hits.</summary>
    public static readonly TimeSpan MonsterHitDelay = TimeSpan.FromSeconds(0.3);

    private static readonly TimeSpan PoisonInterval = TimeSpan.FromSeconds(1);

    private readonly WorldSimulation _world;
    private readonly GameData _gameData;
    private readonly Random _random;

    public Combat(WorldSimulation world, GameData gameData, Random random)
    {
        _world = world;
        _gameData = gameData;
        _random = random;
        Abilities = new MonsterAbilities(world, this);
        KillCredit = new KillCredit(world);
    }

    public MonsterAbilities Abilities { get; }

    public KillCredit KillCredit { get; }

    /// <summary>Casts a skill for a client. An invalid request is dropped, and the client gets the hero's real life and magic.</summary>
    public void Cast(Hero hero, SpriteActionData request)
    {
        var now = _world.Now;
        var sentAt = hero.RegisterMessage(request.clientTicks, now);
        var skill = _gameData.Skills.GetValueOrDefault(request.magicCode);
        var chosen = FindChosenTarget(hero.Map, request.enemyID);
        // A charge goes where the client says. Its target is chosen below, when the end is known.
        var target = skill is { IsCharge: true } ? null : chosen;
        var aim = target?.PositionAt(now) ?? Position.CellCenter(request.targetX, request.targetY);
        if (skill == null || !hero.CanCast(skill, now) || target is Hero && skill.Effects[0].Name == "Hit")
        {
            RejectCast(hero, skill, request, sentAt, now);
            return;
        }
        // Check the position after all that, because this accepts it as the hero's position.
        var position = CasterPosition(hero, request, sentAt);
        var hasRange = !skill.IsCenteredOnCaster && skill.Range > 0;
        if (target != null && hasRange && position.DistanceTo(aim) > skill.Range + Hero.PositionTolerance)
        {
            RejectCast(hero, skill, request, sentAt, now);
            return;
        }
        hero.Interaction = null;
        // Any skill ends the protection after a revival.
        hero.InvulnerableUntil = default;
        // Without a target the skill ends at its range, even if the client aims farther.
        if (target == null && hasRange) aim = position.MoveTowards(aim, skill.Range);
        // An aim in the hero's own cell gives no direction, so take the one from the client.
        var direction = aim.Cell == position.Cell ? Math.Clamp(request.direction, 0, 7) : position.DirectionTo(aim);
        if (skill.IsCharge) aim = EndOfCharge(hero.Map.Data, position, aim, skill.Range);
        hero.StopAt(skill.IsCharge ? aim : position, direction, sentAt);
        hero.PayForCast(skill, sentAt, now);
        if (skill.IsCharge) target = FindChargeTarget(hero, chosen, position, aim, now);
        var hasRunUp = skill.IsCharge && position.DistanceTo(aim) >= MonsterAbilities.InterruptingChargeDistance;
        _world.Schedule(skill.HitDelay, () => OnCastLanded(hero, skill, target, aim, hasRunUp));
        ShowCast(hero, skill, request, position, aim);
    }

    /// <summary>Returns the living actor that the client has chosen, or null. Plants cannot be attacked.</summary>
    private static Actor? FindChosenTarget(MapInstance map, int id) =>
        map.Find(id) is { IsAlive: true } chosen && chosen is not Monster { Definition.CanFight: false } ? chosen : null;

    private static void RejectCast(Hero hero, Skill? skill, SpriteActionData request, TimeSpan sentAt, TimeSpan now)
    {
        hero.Session.Send(CMD_SPR_RELIFE, hero.ToLifeMessage());
        // The client has already moved the hero.
        if (skill is { IsCharge: true }) hero.Correct(Position.CellCenter(request.toX, request.toY), hero.PositionAt(now), sentAt, now);
    }

    /// <summary>Shows the cast to the hero's client and to all others in view.</summary>
    private static void ShowCast(Hero hero, Skill skill, SpriteActionData request, Position position, Position aim)
    {
        var map = hero.Map;
        hero.Session.Send(CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = hero.ID, mapCode = map.Data.Code, magicCode = skill.ID });
        if (skill.MagicCost > 0) hero.BroadcastLife();
        request.toX = position.Cell.X;
        request.toY = position.Cell.Y;
        request.action = AttackAction;
        request.isAttack = 1;
        request.direction = hero.Direction;
        map.BroadcastToOthers(hero, CMD_SPR_ACTTION, request);
        if (skill.IsCharge)
            map.Broadcast(hero, CMD_SPR_BUMP, $"{hero.ID}:{aim.X}:{aim.Y}:{hero.Direction}:{ChargeBump}:{skill.ID}:{ChargeSeconds}:0");
    }

    private void OnCastLanded(Hero hero, Skill skill, Actor? target, Position aim, bool hasRunUp)
    {
        if (!hero.IsAliveOnMap)
        {
            // The ground effect of a hero who has died still plays, but hits nothing.
            if (!hero.IsAlive) ShowGroundHit(hero, skill, aim);
            return;
        }
        // A charge with a run-up interrupts monsters at its end.
        if (hasRunUp)
            foreach (var monster in hero.Map.Monsters)
                if (monster.PositionAt(_world.Now).DistanceTo(aim) <= Hero.PositionTolerance) Abilities.Interrupt(monster);
        ApplyEffects(hero, skill, target, aim);
    }

    /// <summary>Returns the chosen target if it is near the end of the charge, else the monster on its path that is closest to the
    /// line.</summary>
    private static Actor? FindChargeTarget(Hero hero, Actor? chosen, Position from, Position end, TimeSpan now)
    {
        if (chosen is Monster && chosen.PositionAt(now).DistanceTo(end) <= Hero.PositionTolerance + MapData.CellSize)
            return chosen;
        return hero.Map.Monsters
            .Where(monster => monster.IsAlive && monster.Definition.CanFight && monster.CanBeHitBy(hero, now))
            .Where(monster => monster.PositionAt(now).DistanceToLine(from, end) <= MapData.CellSize)
            .MinBy(monster => monster.PositionAt(now).DistanceToLine(from, end));
    }

    /// <summary>Returns the end chosen by the client if the way is free, else the last walkable cell before it.</summary>
    private static Position EndOfCharge(MapData mapData, Position from, Position aim, int range) =>
        mapData.IsLineWalkable(from.Cell, aim.Cell) ? aim : LastFreeOnLine(mapData, from, aim, Math.Min(range, from.DistanceTo(aim)));

    public static Position LastFreeOnLine(MapData mapData, Position from, Position aim, double maxDistance)
    {
        var end = from;
        // No direction exists if both positions are equal, as for a hero in the center of a boss.
        for (var distance = (double)MapData.CellSize; distance <= maxDistance && from != aim; distance += MapData.CellSize)
        {
            var part = distance / from.DistanceTo(aim);
            var next = new Position((int)(from.X + (aim.X - from.X) * part), (int)(from.Y + (aim.Y - from.Y) * part));
            if (!mapData.IsLineWalkable(end.Cell, next.Cell))
                break;
            end = Position.CellCenter(next.Cell.X, next.Cell.Y);
        }
        return end;
    }

    /// <summary>Returns the position of the caster. Clients send only his cell, so the exact known position is better if it is in that
    /// cell.</summary>
    private static Position CasterPosition(Hero hero, SpriteActionData request, TimeSpan sentAt)
    {
        var reported = Position.CellCenter(request.toX, request.toY);
        var known = hero.PositionAt(sentAt);
        return known.Cell == reported.Cell && hero.TryAcceptPosition(reported, sentAt) ? known : hero.ResolvePosition(reported, sentAt);
    }

    public void BasicAttack(Monster monster, Hero target)
    {
        var cell = monster.PositionAt(_world.Now).Cell;
        var targetCell = target.PositionAt(_world.Now).Cell;
        monster.Map.BroadcastToOthers(monster, CMD_SPR_ACTTION, new SpriteActionData(monster.ID, monster.Map.Data.Code, monster.Direction,
            MonsterAttackAction, cell.X, cell.Y, targetCell.X, targetCell.Y, -1, 0, -1, target.ID, 1, 0, 0));
        _world.Schedule(MonsterHitDelay, () =>
        {
            if (monster.IsAliveOnMap && target.IsAliveOnMap)
                Hit(monster, target, 1);
        });
    }

    private void ApplyEffects(Hero hero, Skill skill, Actor? target, Position aim)
    {
        foreach (var effect in skill.Effects)
        {
            var value = effect.Values[0];
            switch (effect.Name)
            {
                case "Hit":
                    HitTargets(hero, skill, target, aim, value);
                    break;
                case "Hold":
                    foreach (var victim in FindTargets(hero, skill, target, aim)) Stun(victim, value, skill.ID);
                    break;
                case "Heal":
                    Heal(hero, target is Hero { IsAliveOnMap: true } friend ? friend : hero, skill, value);
                    break;
                case "Buff" when effect.Values is [var strength, var seconds, PoisonBuff]:
                    foreach (var victim in FindTargets(hero, skill, target, aim)) BeginPoison(hero, victim, strength, seconds);
                    break;
                case "Buff" when effect.Values is [var strength, var seconds, var buffID]:
                    ApplyBuff(hero, (int)buffID, new ActiveBuff(strength, _world.Now + TimeSpan.FromSeconds(seconds)), hero.ID);
                    break;
                case "TeamBuff" when effect.Values is [var strength, var seconds, var buffID]:
                    foreach (var ally in HeroAndTeammatesNear(hero, skill.Range).Where(static ally => ally.IsAliveOnMap))
                        ApplyBuff(ally, (int)buffID, new ActiveBuff(strength, _world.Now + TimeSpan.FromSeconds(seconds)), hero.ID);
                    break;
                case "Provoke":
                    TauntMonsters(hero, skill.Radius, value);
                    break;
            }
        }
    }

    private void HitTargets(Hero hero, Skill skill, Actor? target, Position aim, double share)
    {
        var victims = FindTargets(hero, skill, target, aim);
        foreach (var victim in victims)
        {
            Abilities.InterruptBySkill(victim, skill);
            Hit(hero, victim, share, skill.ID);
        }
        if (victims.Count == 0) ShowGroundHit(hero, skill, aim);
    }

    private void Heal(Hero healer, Hero friend, Skill skill, double share)
    {
        friend.Life += (int)(friend.MaxLife * share);
        friend.BroadcastLife();
        ShowHit(healer, friend, skill.ID);
        // Healing a fighting hero joins his fight.
        foreach (var monster in friend.Map.Monsters)
            if (monster.Aggro.Threat.ContainsKey(friend))
            {
                monster.Aggro.LinkAllies(healer, HeroAndTeammatesNear(healer, KillCredit.ShareRadius));
                monster.Aggro.Join(healer);
            }
        friend.EndStun();
    }

    private void TauntMonsters(Hero hero, int radius, double seconds)
    {
        foreach (var monster in hero.Map.Monsters)
            if (monster.Definition.CanFight && monster.PositionAt(_world.Now).DistanceTo(hero.PositionAt(_world.Now)) <= radius)
                monster.Taunt(hero, _world.Now + TimeSpan.FromSeconds(seconds));
    }

    private void BeginPoison(Hero hero, Monster victim, double strength, double seconds)
    {
        var buff = new BufferData
        {
            BufferID = PoisonBuff,
            StartTime = _world.Clock,
            BufferSecs = (int)seconds,
            BufferVal = (long)(strength * 100),
        };
        victim.Effects.Begin(buff, hero.ID);
        ApplyPoison(hero, victim, new ActiveBuff(strength, _world.Now + TimeSpan.FromSeconds(seconds)));
    }

    /// <summary>Plays the impact of an area skill that has hit nothing.</summary>
    private static void ShowGroundHit(Hero hero, Skill skill, Position aim)
    {
        if (skill is { Radius: > 0, IsCenteredOnCaster: false, Angle: 360 })
            hero.Map.Broadcast(hero, CMD_SPR_HITED,
                new SpriteHitedData { roleId = hero.ID, enemy = -1, enemyX = aim.X, enemyY = aim.Y, magicCode = skill.ID });
    }

    /// <summary>Returns the hero and his teammates within range, including dead and disconnected ones, but none after their player has
    /// quit.</summary>
    public IEnumerable<Hero> HeroAndTeammatesNear(Hero hero, int range)
    {
        return _world.HeroesExceptQuit(hero.Map).Where(other => other == hero || IsTeammate(other) && IsNear(other));

        bool IsTeammate(Hero other) => other.Data.TeamID > 0 && other.Data.TeamID == hero.Data.TeamID;

        bool IsNear(Hero other) => other.PositionAt(_world.Now).DistanceTo(hero.PositionAt(_world.Now)) <= range;
    }

    private List<Monster> FindTargets(Hero hero, Skill skill, Actor? target, Position aim)
    {
        var now = _world.Now;
        var position = hero.PositionAt(_world.Now);
        if (skill.Radius == 0 && skill.MaxTargets == 1 && target != null)
            return target is Monster { IsAlive: true } one && one.CanBeHitBy(hero, now) ? [one] : [];
        var center = aim;
        if (skill.IsCenteredOnCaster || skill.Angle < 360) center = position;
        // Chain skills start at their target, even if it has moved since the cast.
        else if (skill.Radius == 0 && target != null) center = target.PositionAt(now);
        var radius = skill.Radius > 0 ? skill.Radius : Hero.PositionTolerance;
        // The chosen target may have moved, or be so large that its center is far away.
        var targetRadius = skill.IsCenteredOnCaster ? radius + Hero.PositionTolerance : radius;
        return [.. hero.Map.Monsters
            .Where(monster => monster.IsAlive && monster.Definition.CanFight && IsInReach(monster) && monster.CanBeHitBy(hero, now))
            .OrderBy(monster => monster == target ? -1 : monster.PositionAt(now).DistanceTo(center)).Take(skill.MaxTargets)];

        bool IsInReach(Monster monster) => monster.PositionAt(now).DistanceTo(center) <= (monster == target ? targetRadius : radius)
            && (skill.Angle >= 360 || position.AngleBetween(aim, monster.PositionAt(now)) <= skill.Angle / 2.0);
    }

    public void Hit(Actor attacker, Actor victim, double share, int skill = 0)
    {
        if (skill > 0) ShowHit(attacker, victim, skill);
        var (damage, kind) = RollDamage(attacker, victim, share);
        ApplyDamage(attacker, victim, damage, kind);
    }

    /// <summary>Returns the damage of an attack, 0 if it misses, and the flag that clients show with it.</summary>
    private (int Damage, int Kind) RollDamage(Actor attacker, Actor victim, double share)
    {
        var now = _world.Now;
        var stats = attacker.Stats;
        var defence = victim.Stats;
        var missChance = Math.Clamp(BaseMissChance + defence.Dodge - stats.Hit, 0, MaxMissChance);
        if (_random.Next(100) < missChance)
            return (0, NormalHit);
        var attack = stats.Attack.Roll(_random) * share * attacker.BuffMultiplier(AttackBuff, now);
        var reduction = defence.Defence.Roll(_random) * victim.BuffMultiplier(DefenceBuff, now);
        var shield = victim is Monster monster ? Abilities.ShieldAgainst(monster, attacker) : ShieldOutcome.None;
        if (shield == ShieldOutcome.Blocked)
            return ((int)Math.Max(1, attack * MinDamageShare), NormalHit);
        var damage = (int)Math.Max(1, Math.Max(attack * MinDamageShare, attack - reduction));
        // Stunned victims, and those whose shield points elsewhere, take double damage.
        if (shield == ShieldOutcome.Exposed || victim.StunnedUntil > now)
            return (damage * DamageMultiplier, VulnerableHit);
        var criticalChance = BaseCriticalChance + stats.Critical.Chance - defence.Critical.Resistance;
        return _random.NextDouble() < criticalChance ? (damage * DamageMultiplier, CriticalHit) : (damage, NormalHit);
    }

    public void ShowHit(Actor attacker, Actor victim, int skill)
    {
        var position = victim.PositionAt(_world.Now);
        victim.Map.Broadcast(victim, CMD_SPR_HITED,
            new SpriteHitedData { roleId = attacker.ID, enemy = victim.ID, enemyX = position.X, enemyY = position.Y, magicCode = skill });
    }

    public void ApplyDamage(Actor attacker, Actor victim, int damage, int kind)
    {
        if (!victim.IsAliveOnMap || victim.IsInvulnerable(_world.Now))
            return;
        var monster = victim as Monster;
        var hero = victim as Hero;
        var attackingHero = attacker as Hero;
        // Skills check this when they choose their targets, but poison does not.
        if (monster != null && attackingHero != null && !monster.CanBeHitBy(attackingHero, _world.Now))
            return;
        if (monster != null && monster.Life == monster.MaxLife) _world.DungeonRuns.RegisterBossFight(monster);
        var lifeBefore = victim.Life;
        victim.Life = Math.Max(0, victim.Life - damage);
        victim.LastCombat = _world.Now;
        attacker.LastCombat = _world.Now;
        if (monster != null && attackingHero != null) AddAggro(monster, attackingHero, Math.Clamp(damage, 1, lifeBefore));
        var isInterrupted = hero is { Interaction: not null };
        if (hero != null)
        {
            hero.Interaction = null;
            if (!hero.IsAlive) hero.OnDeath(_world.Now);
        }
        victim.Map.Broadcast(victim, CMD_SPR_INJURE, new SpriteInjuredData
        {
            enemyFakeRoleID = AddCorpse(monster),
            attackerRoleID = attacker.ID,
            injuredRoleID = victim.ID,
            burst = kind,
            injure = damage,
            injuredRoleLife = victim.Life,
            attackerLevel = attacker.Level,
            stopCaiJi = isInterrupted ? 1 : 0,
        });
        if (victim.IsAlive)
            return;
        if (monster != null) OnMonsterDeath(monster);
        if (hero != null) OnHeroDeath(hero);
    }

    /// <summary>Adds the body that players can loot, if the monster is dead and leaves one. Returns its ID, or 0.</summary>
    private int AddCorpse(Monster? monster) => monster is { IsAlive: false, Definition.CorpseModel: not 0 }
        ? _world.Loot.AddBossCorpse(monster, KillCredit.WinnersOf(monster)) : 0;

    private void AddAggro(Monster monster, Hero attacker, int damage)
    {
        if (!monster.Aggro.IsInCombat && monster.Definition.CallsForHelp) CallHelp(monster, attacker);
        monster.Aggro.LinkAllies(attacker, HeroAndTeammatesNear(attacker, KillCredit.ShareRadius));
        monster.Aggro.AddDamage(attacker, damage);
    }

    private void OnHeroDeath(Hero hero)
    {
        foreach (var monster in hero.Map.Monsters) monster.OnHeroDefeated(hero, _world.Now);
        hero.Map.AddPenalty(hero, DungeonRuns.DefeatPenalty);
        _world.Loot.AddGraveLamp(hero);
    }

    /// <summary>Makes the nearest monster of the same kind join the fight, if one is close and not fighting yet.</summary>
    private void CallHelp(Monster monster, Hero attacker)
    {
        var position = monster.PositionAt(_world.Now);
        var helper = monster.Map.Monsters
            .Where(other => other != monster && other.Definition == monster.Definition && !other.Aggro.IsInCombat)
            .Where(other => other.PositionAt(_world.Now).DistanceTo(position) <= HelpCallRadius)
            .MinBy(other => other.PositionAt(_world.Now).DistanceTo(position));
        helper?.Aggro.Join(attacker);
    }

    public void Stun(Actor victim, double seconds, int skill)
    {
        if (victim.IsInvulnerable(_world.Now))
            return;
        if (victim is Monster monster) Abilities.Delay(monster, seconds);
        var until = _world.Now + TimeSpan.FromSeconds(seconds);
        // A shorter stun does not end a longer one: clients already show when that one ends.
        if (victim.StunnedUntil >= until)
            return;
        victim.StunnedUntil = until;
        victim.StopAt(victim.PositionAt(_world.Now), victim.Direction, _world.Now);
        victim.Effects.Begin(RoleStatusIDs.Frozen, (int)seconds, skill);
    }

    /// <summary>Of two buffs of the same kind, the stronger one applies. A weaker one that lasts longer follows it.</summary>
    private void ApplyBuff(Hero hero, int buffID, ActiveBuff buff, int casterID)
    {
        if (!hero.Buffs.TryGetValue(buffID, out var current) || current.Until <= _world.Now || current.Strength <= buff.Strength)
            hero.ApplyBuff(buffID, buff, casterID, _world.Now);
        else if (buff.Until > current.Until)
            _world.Schedule(current.Until - _world.Now, () =>
            {
                // If the hero has died meanwhile, he has lost the weaker buff as well.
                if (hero.IsAliveOnMap && hero.Buffs.GetValueOrDefault(buffID) == current) ApplyBuff(hero, buffID, buff, casterID);
            });
    }

    /// <summary>Deals a share of the hero's attack every second while he is on the map. New poison by the same hero replaces the old
    /// one.</summary>
    private void ApplyPoison(Hero hero, Monster victim, ActiveBuff poison)
    {
        var isNew = !victim.Poisons.ContainsKey(hero.ID);
        victim.Poisons[hero.ID] = poison;
        if (isNew) ScheduleTick();

        void ScheduleTick() => _world.Schedule(PoisonInterval, () =>
        {
            var (share, until) = victim.Poisons[hero.ID];
            var isThere = share > 0 && victim.IsAlive && hero.Map.Find(hero.ID) == hero;
            if (isThere) ApplyDamage(hero, victim, (int)Math.Max(1, hero.Stats.Attack.Roll(_random) * share), NormalHit);
            if (isThere && until > _world.Now) ScheduleTick();
            else
            {
                victim.Poisons.Remove(hero.ID);
                // Remove the buff icon together with the last poison.
                if (victim.IsAlive && victim.Poisons.Count == 0) victim.Effects.End(PoisonBuff);
            }
        });
    }

    private void OnMonsterDeath(Monster monster)
    {
        monster.StopAt(monster.PositionAt(_world.Now), monster.Direction, _world.Now);
        Abilities.Interrupt(monster);
        Abilities.RemoveMinions(monster);
        _world.RemoveDead(monster);
        KillCredit.DistributeRewards(monster);
    }
}
