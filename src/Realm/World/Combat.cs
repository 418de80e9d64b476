namespace Dawnmere.Realms.World;

/// <summary>Decides every blow: who is hit, how hard, and what becomes of the dead.</summary>
internal sealed class Combat
{
    /// <summary>Bits of a blow: a common one, one that is lucky, and one that counts double because its victim cannot defend itself. One with none of them shakes the picture of
    /// whoever strikes; here only what heavy skills show does that.</summary>
    public const int NormalHit = 1, CriticalHit = 32, VulnerableHit = 64;

    private const int AttackAction = 6, MonsterAttackAction = 3, ChargeBump = 1;

    /// <summary>How often a blow counts twice.</summary>
    private const double BaseCriticalChance = 0.05;

    private const int HelpCallRadius = 400;

    private const string ChargeSeconds = "0.3";

    // States and what they do.
    public const int DefenceBuff = 14;

    private const int AttackBuff = 1, PoisonBuff = 43;

    /// <summary>From the beginning of a monster's plain blow until it lands.</summary>
    public static readonly TimeSpan MonsterHitDelay = TimeSpan.FromSeconds(0.3);

    private static readonly TimeSpan PoisonInterval = TimeSpan.FromSeconds(1);

    private readonly WorldSimulation _world;
    private readonly GameData _gameData;
    private readonly Random _random;

    public Combat(WorldSimulation world, GameData gameData, Random random) =>
        (this._world, this._gameData, this._random, Abilities, KillCredit) = (world, gameData, random, new MonsterAbilities(world, this),
            new KillCredit(world));

    public MonsterAbilities Abilities { get; }

    public KillCredit KillCredit { get; }

    /// <summary>A role uses a skill. What cannot be is dropped, and its client told how much magic there really is.</summary>
    public void Cast(Hero hero, SpriteActionData request)
    {
        var now = _world.Now;
        var map = hero.Map;
        var sentAt = hero.SentTime(request.clientTicks, now);
        var skill = _gameData.Skills.GetValueOrDefault(request.magicCode);
        var intended = map.Find(request.enemyID) is { IsAlive: true } and not Monster { Definition.CanFight: false } and var one
            ? one : null;
        // A charge leads where its client has it end, and not into whom it is for: whom it strikes shows there.
        var target = skill is { IsCharge: true } ? null : intended;
        var aim = target?.PositionAt(now) ?? Position.CellCenter(request.targetX, request.targetY);
        if (skill == null || !hero.CanCast(skill, now) || target is Hero && skill.Effects[0].Name == "Hit")
        {
            Reject();
            return;
        }
        // Only now: he is believed to stand there from here on.
        var position = CasterPosition(hero, request, sentAt);
        if (target != null && !skill.IsCenteredOnCaster && skill.Range > 0
            && position.DistanceTo(aim) > skill.Range + Hero.PositionTolerance)
        {
            Reject();
            return;
        }
        hero.Interaction = null;
        // Who strikes no longer steps back.
        hero.InvulnerableUntil = default;
        // At nobody one casts as far as the skill reaches: nine cells askew are more than nine metres.
        if (target == null && !skill.IsCenteredOnCaster && skill.Range > 0)
            aim = position.MoveTowards(aim, skill.Range);
        // Who heals himself, or cries out to all around, stays as he looks.
        var direction = aim.Cell == position.Cell ? Math.Clamp(request.direction, 0, 7) : position.DirectionTo(aim);
        if (skill.IsCharge)
            aim = EndOfCharge(map.Data, position, aim, skill.Range);
        hero.StopAt(skill.IsCharge ? aim : position, direction, sentAt);
        hero.PayForCast(skill, sentAt, now);
        if (skill.IsCharge) target = FindChargeTarget(hero, intended, position, aim, now);
        var hasRunUp = skill.IsCharge && position.DistanceTo(aim) >= MonsterAbilities.InterruptingChargeDistance;
        _world.Schedule(skill.HitDelay, () =>
        {
            if (!hero.IsAliveOnMap)
            {
                // What the dead have called from the sky still comes down, and harms nobody.
                if (!hero.IsAlive) ShowGroundHit(hero, skill, aim);
                return;
            }
            // It puts out whoever is lifting his arm there.
            if (hasRunUp)
                foreach (var monster in map.Monsters
                    .Where(monster => monster.PositionAt(_world.Now).DistanceTo(aim) <= Hero.PositionTolerance))
                    Abilities.Interrupt(monster);
            ApplyEffects(hero, skill, target, aim);
        });
        hero.Session.Send(CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = hero.ID, mapCode = map.Data.Code, magicCode = skill.ID });
        if (skill.MagicCost > 0)
            hero.BroadcastLife();
        (request.toX, request.toY) = position.Cell;
        request.action = AttackAction;
        request.isAttack = 1;
        request.direction = hero.Direction;
        map.BroadcastToOthers(hero, CMD_SPR_ACTTION, request);
        if (skill.IsCharge)
            map.Broadcast(hero, CMD_SPR_BUMP, $"{hero.ID}:{aim.X}:{aim.Y}:{direction}:{ChargeBump}:{skill.ID}:{ChargeSeconds}:0");

        void Reject()
        {
            hero.Session.Send(CMD_SPR_RELIFE, hero.ToLifeMessage());
            // On his own screen he has run already.
            if (skill is { IsCharge: true }) hero.Correct(Position.CellCenter(request.toX, request.toY), hero.PositionAt(now), sentAt, now);
        }
    }

    /// <summary>Whom a charge strikes: whom it is for, if he is at its end, though in a herd others may stand nearer to that; else whom he runs over.</summary>
    private Actor? FindChargeTarget(Hero hero, Actor? intended, Position from, Position end, TimeSpan now)
    {
        if (intended is Monster && intended.PositionAt(now).DistanceTo(end) <= Hero.PositionTolerance + MapData.CellSize)
            return intended;
        return hero.Map.Monsters.Where(monster => monster.IsAlive && monster.Definition.CanFight && monster.CanBeHitBy(hero, now)
            && monster.PositionAt(now).DistanceToLine(from, end) <= MapData.CellSize)
            .MinBy(monster => monster.PositionAt(now).DistanceToLine(from, end));
    }

    /// <summary>Where its client has it end, if the way there is free, else the last free cell on it.</summary>
    private static Position EndOfCharge(MapData mapData, Position from, Position aim, int range) =>
        mapData.IsLineWalkable(from.Cell, aim.Cell) ? aim : LastFreeOnLine(mapData, from, aim, Math.Min(range, from.DistanceTo(aim)));

    public static Position LastFreeOnLine(MapData mapData, Position from, Position aim, double maxDistance)
    {
        var end = from;
        // Whoever stands in the very middle of a boss is thrown nowhere: there is no way from him.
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

    /// <summary>Clients tell only the cell from which they cast.</summary>
    private static Position CasterPosition(Hero hero, SpriteActionData request, TimeSpan sentAt)
    {
        var reported = Position.CellCenter(request.toX, request.toY);
        return hero.PositionAt(sentAt) is var known && known.Cell == reported.Cell && hero.TryAcceptPosition(reported, sentAt)
            ? known : hero.ResolvePosition(reported, sentAt);
    }

    /// <summary>A monster strikes.</summary>
    public void BasicAttack(Monster monster, Hero target)
    {
        var cell = monster.PositionAt(_world.Now).Cell;
        var targetCell = target.PositionAt(_world.Now).Cell;
        monster.Map.BroadcastToOthers(monster, CMD_SPR_ACTTION,
            new SpriteActionData(monster.ID, monster.Map.Data.Code, monster.Direction, MonsterAttackAction,
            cell.X, cell.Y, targetCell.X, targetCell.Y, monster.Direction * 45, 0, -1, target.ID, 1, 0, 0));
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
                    var victims = FindTargets(hero, skill, target, aim);
                    foreach (var victim in victims)
                    {
                        Abilities.InterruptBySkill(victim, skill);
                        Hit(hero, victim, value, skill.ID);
                    }
                    if (victims.Count == 0) ShowGroundHit(hero, skill, aim);
                    break;
                case "Hold":
                    foreach (var victim in FindTargets(hero, skill, target, aim))
                        Stun(victim, value, skill.ID);
                    break;
                case "Heal":
                    var friend = target is Hero { IsAliveOnMap: true } other ? other : hero;
                    friend.Life += (int)(friend.MaxLife * value);
                    friend.BroadcastLife();
                    ShowHit(hero, friend, skill.ID);
                    // Whoever heals in a fight takes part in it.
                    foreach (var monster in friend.Map.Monsters)
                        if (monster.Aggro.Threat.ContainsKey(friend))
                        {
                            monster.Aggro.LinkAllies(hero, AlliesNear(hero, KillCredit.ShareRadius));
                            monster.Aggro.AddDamage(hero, 0);
                        }
                    friend.EndStun();
                    break;
                case "Buff" when effect.Values is [var share, var seconds, var state]:
                    if (state == PoisonBuff)
                    {
                        foreach (var victim in FindTargets(hero, skill, target, aim))
                        {
                            victim.Effects.Begin(new BufferData { BufferID = PoisonBuff, StartTime = _world.Clock,
                                BufferSecs = (int)seconds, BufferVal = (long)(share * 100) }, hero.ID);
                            ApplyPoison(hero, victim, new ActiveBuff(share, _world.Now + TimeSpan.FromSeconds(seconds)));
                        }
                    }
                    else
                    {
                        ApplyBuff(hero, (int)state, new ActiveBuff(share, _world.Now + TimeSpan.FromSeconds(seconds)), hero.ID);
                    }
                    break;
                case "Provoke":
                    foreach (var monster in hero.Map.Monsters)
                        if (monster.Definition.CanFight
                            && monster.PositionAt(_world.Now).DistanceTo(hero.PositionAt(_world.Now)) <= skill.Radius)
                            monster.Taunt(hero, _world.Now + TimeSpan.FromSeconds(value));
                    break;
                case "TeamBuff" when effect.Values is [var share, var seconds, var state]:
                    foreach (var one in AlliesNear(hero, skill.Range).Where(static one => one.IsAliveOnMap))
                        ApplyBuff(one, (int)state, new ActiveBuff(share, _world.Now + TimeSpan.FromSeconds(seconds)), hero.ID);
                    break;
            }
        }
    }

    /// <summary>What falls from the sky is seen to strike where it hits nobody.</summary>
    private static void ShowGroundHit(Hero hero, Skill skill, Position aim)
    {
        if (skill is { Radius: > 0, IsCenteredOnCaster: false, Angle: 360 })
            hero.Map.Broadcast(hero, CMD_SPR_HITED,
                new SpriteHitedData { roleId = hero.ID, enemy = -1, enemyX = aim.X, enemyY = aim.Y, magicCode = skill.ID });
    }

    /// <summary>The hero, and those of his team who stand or lie near, or did when they lost their line.</summary>
    public IEnumerable<Hero> AlliesNear(Hero hero, int range) => _world.HeroesIn(hero.Map).Where(other => other == hero
        || other.Data.TeamID > 0 && other.Data.TeamID == hero.Data.TeamID
        && other.PositionAt(_world.Now).DistanceTo(hero.PositionAt(_world.Now)) <= range);

    private List<Monster> FindTargets(Hero hero, Skill skill, Actor? target, Position aim)
    {
        var now = _world.Now;
        var position = hero.PositionAt(_world.Now);
        if (skill.Radius == 0 && skill.MaxTargets == 1 && target != null)
            return target is Monster { IsAlive: true } one && one.CanBeHitBy(hero, now) ? [one] : [];
        // Lightning leaps on from whom it is for, wherever he has run or sprung meanwhile.
        var center = skill.IsCenteredOnCaster || skill.Angle < 360 ? position : skill.Radius == 0 && target != null
            ? target.PositionAt(now) : aim;
        var radius = skill.Radius > 0 ? skill.Radius : Hero.PositionTolerance;
        // Whom a blow all around is for has moved meanwhile, or is so great that one stands far from its middle.
        var targetRadius = skill.IsCenteredOnCaster ? radius + Hero.PositionTolerance : radius;
        return [.. hero.Map.Monsters.Where(monster => monster.IsAlive && monster.Definition.CanFight && IsInReach(monster)
            && monster.CanBeHitBy(hero, now))
            .OrderBy(monster => monster == target ? -1 : monster.PositionAt(now).DistanceTo(center)).Take(skill.MaxTargets)];

        bool IsInReach(Monster monster) => monster.PositionAt(now).DistanceTo(center) <= (monster == target ? targetRadius : radius)
            && (skill.Angle >= 360 || position.AngleBetween(aim, monster.PositionAt(now)) <= skill.Angle / 2.0);
    }

    public void Hit(Actor attacker, Actor victim, double share, int skill = 0)
    {
        var stats = attacker.Stats;
        var defence = victim.Stats;
        var now = _world.Now;
        if (skill > 0) ShowHit(attacker, victim, skill);
        var damage = 0;
        var kind = NormalHit;
        if (_random.Next(100) >= Math.Clamp(5 + defence.Dodge - stats.Hit, 0, 50))
        {
            var attack = stats.Attack.Roll(_random) * share * attacker.BuffMultiplier(AttackBuff, now);
            damage = (int)Math.Max(1, Math.Max(attack / 5,
                attack - defence.Defence.Roll(_random) * victim.BuffMultiplier(DefenceBuff, now)));
            var isShielded = victim is Monster monster ? Abilities.IsShielded(monster, attacker) : null;
            // Who cannot move, or has his shield elsewhere, is easily hit where it hurts.
            if (isShielded == true) damage = (int)Math.Max(1, attack / 5);
            else if (isShielded == false || victim.StunnedUntil > now) (damage, kind) = (damage * 2, VulnerableHit);
            else if (_random.NextDouble() < BaseCriticalChance + stats.Critical.Strikes - defence.Critical.Resists)
                (damage, kind) = (damage * 2, CriticalHit);
        }
        ApplyDamage(attacker, victim, damage, kind);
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
        // Nor does an arrow on its way, or poison, from where it never comes.
        if (monster != null && attackingHero != null && !monster.CanBeHitBy(attackingHero, _world.Now))
            return;
        if (monster != null && monster.Life == monster.MaxLife) _world.Dungeons.RegisterBossFight(monster);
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
            enemyFakeRoleID = monster is { IsAlive: false, Definition.CorpseLook: not 0 }
                ? _world.Loot.AddBossCorpse(monster, KillCredit.WinnersOf(monster)) : 0,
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

    private void AddAggro(Monster monster, Hero attacker, int damage)
    {
        if (!monster.Aggro.IsInCombat && monster.Definition.CallsForHelp) CallHelp(monster, attacker);
        monster.Aggro.LinkAllies(attacker, AlliesNear(attacker, KillCredit.ShareRadius));
        monster.Aggro.AddDamage(attacker, damage);
    }

    private void OnHeroDeath(Hero hero)
    {
        foreach (var monster in hero.Map.Monsters) monster.OnHeroDefeated(hero, _world.Now);
        hero.Map.AddPenalty(hero, Dungeons.DefeatPenalty);
        _world.Loot.AddGraveLamp(hero);
    }

    /// <summary>The nearest of its kind that is not busy comes too.</summary>
    private void CallHelp(Monster monster, Hero attacker)
    {
        var position = monster.PositionAt(_world.Now);
        monster.Map.Monsters.Where(other => other != monster && other.Definition == monster.Definition && !other.Aggro.IsInCombat
            && other.PositionAt(_world.Now).DistanceTo(position) <= HelpCallRadius)
            .MinBy(other => other.PositionAt(_world.Now).DistanceTo(position))?.Aggro.AddDamage(attacker, 0);
    }

    public void Stun(Actor victim, double seconds, int skill)
    {
        if (victim.IsInvulnerable(_world.Now))
            return;
        if (victim is Monster monster) Abilities.Delay(monster, seconds);
        var until = _world.Now + TimeSpan.FromSeconds(seconds);
        // A longer one goes on, and its victim knows until when.
        if (victim.StunnedUntil >= until)
            return;
        victim.StunnedUntil = until;
        victim.StopAt(victim.PositionAt(_world.Now), victim.Direction, _world.Now);
        victim.Effects.Begin(RoleStatusIDs.Frozen, (int)seconds, skill);
    }

    /// <summary>Of two blessings the stronger one works. A weaker one that lasts longer waits for its end.</summary>
    private void ApplyBuff(Hero hero, int buffID, ActiveBuff buff, int casterID)
    {
        if (!hero.Buffs.TryGetValue(buffID, out var current) || current.Until <= _world.Now || current.Strength <= buff.Strength)
            hero.ApplyBuff(buffID, buff, casterID, _world.Now);
        else if (buff.Until > current.Until)
            _world.Schedule(current.Until - _world.Now, () =>
            {
                // Whoever has fallen since has lost both.
                if (hero.IsAliveOnMap && hero.Buffs.GetValueOrDefault(buffID) == current) ApplyBuff(hero, buffID, buff, casterID);
            });
    }

    /// <summary>Poison: a part of the attack every second, for as long as whoever has brought it is on the map. More of his lasts longer, but takes no more at once.</summary>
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
                // Nobody is green for longer than it hurts.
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
