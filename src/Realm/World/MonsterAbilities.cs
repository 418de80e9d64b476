namespace Dawnmere.Realms.World;

/// <summary>An announced ability of a monster, with the ground circles that it will hit.</summary>
/// <param name="RepeatsLeft">How many more times the ability repeats.</param>
internal sealed record PendingAbility(Skill Skill, List<Position> CircleCenters, Position Aim, TimeSpan LandsAt, int RepeatsLeft)
{
    /// <summary>The circles and the shield that players see before the ability lands.</summary>
    public List<DecorationData> GroundEffects { get; } = [];

    public bool IsSwinging { get; set; }

    /// <summary>Whether the ability has landed. After that it can no longer be interrupted. Its hits are decided when all heroes that may
    /// have dodged have reported their position.</summary>
    public bool HasLanded => PossibleVictims != null;

    /// <summary>All heroes who were vulnerable when the ability landed, at any distance.</summary>
    public List<Hero>? PossibleVictims { get; set; }

    /// <summary>Whether an earlier part of the same combo has hit an opponent.</summary>
    public bool HasHitBefore { get; init; }

    /// <summary>The position in the combo, beginning with 1.</summary>
    public int ComboCount { get; init; } = 1;
}

/// <summary>Special abilities of monsters. A telegraph shows where an ability will hit, and heroes can dodge by leaving it. If it hits no
/// opponent, the monster is stunned.</summary>
internal sealed class MonsterAbilities(WorldSimulation world, Combat combat)
{
    /// <summary>IDs of ground effects. The radius is added to the ID of the circle.</summary>
    private const int HitEffect = 9000, CircleEffect = 9000, ShieldEffect = 8000;

    private const int AttackAction = 3, KnockbackBump = 2;

    /// <summary>The distance of the shield effect in cm, and the protected angle to each side in degrees.</summary>
    private const int ShieldDistance = 90, ShieldAngle = 45;

    /// <summary>How much the damage changes for each level between monster and hero, and the limits of the factor.</summary>
    private const double DamagePerLevel = 0.15, MinLevelFactor = 0.2, MaxLevelFactor = 1.3;

    /// <summary>An ability that deals at least this share of a hero's maximum life lowers his dungeon score, even if his defence reduces
    /// the damage.</summary>
    private const double HeavyHitShare = 0.3;

    /// <summary>How long a monster is stunned after a miss. Meanwhile it takes double damage. Long combos add time, because each dodge
    /// leads the hero farther away.</summary>
    private const int MissStunSeconds = 3;

    /// <summary>Longer than after a miss, because the hero had to use a skill for it.</summary>
    private const int InterruptStunSeconds = 5;

    /// <summary>The maximum number of minions of one kind for each summoner. Otherwise their number would grow while no hero fights
    /// them.</summary>
    private const int MaxMinions = 6;

    /// <summary>Common monsters stop summoning when their target has this many attackers.</summary>
    private const int MaxAttackers = 4;

    /// <summary>In ms. How long the attack animation continues after a rush.</summary>
    private const int RushRecovery = 300;

    /// <summary>In cm. Minions appear within this distance of their summoner.</summary>
    private const int SummonRadius = 300;

    /// <summary>In cm. A charge of at least this length interrupts the ability of a monster.</summary>
    public const int InterruptingChargeDistance = 250;

    /// <summary>How long before its hit an attack animation starts, how long a rush takes, and how long the effect of a hit is
    /// shown.</summary>
    private static readonly TimeSpan SwingTime = TimeSpan.FromSeconds(0.3), RushTime = TimeSpan.FromSeconds(0.4),
        HitEffectTime = TimeSpan.FromSeconds(1.2);

    /// <summary>An ability that is this much too late is dropped, for example if no player was near and the monster was not
    /// simulated.</summary>
    private static readonly TimeSpan ExpiryTime = ClientControlledActor.MaxLagCompensation + TimeSpan.FromSeconds(1);

    /// <summary>Starts the next ability if it is ready and the target in range.</summary>
    public bool TryBegin(Monster monster, Hero target)
    {
        var position = monster.PositionAt(world.Now);
        var targetPosition = target.PositionAt(world.Now);
        if (!world.GameData.Skills.TryGetValue(monster.NextAbilityID, out var skill))
            return false;
        // If the ability's circle is large enough, it may also start from the range of a basic attack. Otherwise a hero at that distance
        // would never see it.
        if (position.DistanceTo(targetPosition) > Math.Max(skill.Range, Math.Min(monster.Definition.AttackRange, skill.Radius)))
            return false;
        // A row of circles needs a clear line to the target.
        if (skill.Has(AbilityKeyword.Lane) && !monster.Map.Data.IsLineWalkable(position.Cell, targetPosition.Cell))
            return false;
        // Summoned monsters summon no others, or their number would grow without end.
        if (skill.Has(AbilityKeyword.Summon) && (monster.Summoner != null || FreeMinionSlots(monster) <= 0))
            return false;
        if (!monster.TryStartAbility(skill.Cooldown, world.Now))
            return false;
        StartTelegraph(monster, skill, targetPosition, (int)skill.ValueOf(AbilityKeyword.Repeat));
        return true;
    }

    /// <summary>Runs while an ability is pending.</summary>
    public void Update(Monster monster)
    {
        var ability = monster.PendingAbility!;
        var now = world.Now;
        if (now > ability.LandsAt + ExpiryTime)
        {
            monster.PendingAbility = null;
            return;
        }
        if (!ability.IsSwinging && now >= ability.LandsAt - SwingTime)
        {
            ability.IsSwinging = true;
            SendAction(monster, AttackAction, ability.Aim);
        }
        if (now < ability.LandsAt)
            return;
        if (!ability.HasLanded)
        {
            ability.PossibleVictims = [.. monster.Map.ConnectedHeroes.Where(hero => hero.IsAlive && !hero.IsInvulnerable(now))];
            foreach (var spot in ability.CircleCenters)
                monster.Map.Broadcast(monster, CMD_SPR_NEWDECO, CreateGroundEffect(monster, HitEffect, spot, HitEffectTime));
            if (ability.Skill.Has(AbilityKeyword.Rush)) Rush(monster, ability.CircleCenters[^1]);
        }
        if (HeroesInArea(ability).All(hero => hero.HasReportedUntil(ability.LandsAt, now))) Resolve(monster, ability);
    }

    /// <summary>Resolves the abilities that wait for the position of a hero, because he leaves or disconnects.</summary>
    public void ResolveFor(Hero hero)
    {
        foreach (var monster in hero.Map.Monsters.ToList())
            if (monster.PendingAbility is { HasLanded: true } ability && HeroesInArea(ability).Contains(hero)) Resolve(monster, ability);
    }

    /// <summary>Returns the heroes who stood in the telegraph when the ability landed, by the latest known positions.</summary>
    private IEnumerable<Hero> HeroesInArea(PendingAbility ability) =>
        ability.PossibleVictims!.Where(hero => hero.IsAliveOnMap && !hero.IsInvulnerable(world.Now)
        && ability.CircleCenters.Exists(spot => spot.DistanceTo(hero.PositionAt(ability.LandsAt)) <= ability.Skill.Radius));

    private void Resolve(Monster monster, PendingAbility ability)
    {
        monster.PendingAbility = null;
        var skill = ability.Skill;
        var now = world.Now;
        // Heroes outside of the opponent's team are hit, too, but do not count as a hit.
        var opponents = monster.MainOpponent is { } opponent
            ? combat.HeroAndTeammatesNear(opponent, KillCredit.ShareRadius).ToHashSet()
            : [];
        var victims = HeroesInArea(ability).OrderByDescending(opponents.Contains).Take(skill.MaxTargets).ToList();
        foreach (var hero in victims)
            HitHero(monster, hero, skill);
        opponents.IntersectWith(victims);
        if (skill.ValueOf(AbilityKeyword.DrainLife) is > 0 and var lifeShare)
            foreach (var enemy in opponents)
                monster.DrainLife(enemy, (int)(monster.MaxLife * lifeShare * Math.Min(1, LevelFactor(monster, enemy))));
        for (var i = Math.Min(skill.ValueOf(AbilityKeyword.Summon, 1), FreeMinionSlots(monster)); i > 0; i--)
            SummonMinion(monster, (int)skill.ValueOf(AbilityKeyword.Summon));
        if (skill.ValueOf(AbilityKeyword.HealSelf) is > 0 and var healed) monster.Heal((int)(monster.MaxLife * healed));
        var hasHit = ability.HasHitBefore || opponents.Count > 0;
        if (!TryContinue(monster, ability, hasHit) && !hasHit && skill.HasTelegraph)
            StunSelf(monster, Math.Max(MissStunSeconds, ability.ComboCount + 1));
    }

    /// <summary>Starts the next part of a combo. Returns false if there is none, or if the monster has no target.</summary>
    private bool TryContinue(Monster monster, PendingAbility ability, bool hasHit)
    {
        var isRepeating = ability.RepeatsLeft > 0;
        var next = isRepeating ? ability.Skill
            : world.GameData.Skills.GetValueOrDefault((int)ability.Skill.ValueOf(AbilityKeyword.FollowUp));
        if (next == null || monster.Target is not { } target || !monster.CanTarget(target, world.Now))
            return false;
        var repeats = isRepeating ? ability.RepeatsLeft - 1 : (int)next.ValueOf(AbilityKeyword.Repeat);
        StartTelegraph(monster, next, target.PositionAt(world.Now), repeats, hasHit, ability.ComboCount + 1);
        return true;
    }

    /// <summary>Cancels an ability that has not landed, and stuns the monster.</summary>
    /// <param name="stunSeconds">Longer if a skill has interrupted it.</param>
    public void Interrupt(Monster monster, int stunSeconds = MissStunSeconds)
    {
        if (monster.PendingAbility is not { } ability || ability.HasLanded && monster.IsAlive)
            return;
        monster.PendingAbility = null;
        monster.Effects.EndCast();
        foreach (var effect in ability.GroundEffects) monster.Effects.End(effect);
        if (monster.IsAlive) StunSelf(monster, stunSeconds);
    }

    /// <summary>Interrupts the monster's ability if it can be interrupted and the skill costs magic.</summary>
    public void InterruptBySkill(Monster monster, Skill skill)
    {
        if (skill.MagicCost > 0 && monster.PendingAbility?.Skill.Has(AbilityKeyword.Interruptible) == true)
            Interrupt(monster, InterruptStunSeconds);
    }

    public ShieldOutcome ShieldAgainst(Monster monster, Actor attacker)
    {
        if (monster.PendingAbility is not { HasLanded: false } ability || !ability.Skill.Has(AbilityKeyword.Shield))
            return ShieldOutcome.None;
        var angle = monster.PositionAt(world.Now).AngleBetween(ability.Aim, attacker.PositionAt(world.Now));
        return angle <= ShieldAngle ? ShieldOutcome.Blocked : ShieldOutcome.Exposed;
    }

    /// <summary>Delays the ability of a stunned monster. The telegraph stays.</summary>
    public void Delay(Monster monster, double seconds)
    {
        if (monster.PendingAbility is not { HasLanded: false } ability)
            return;
        var before = ability.GroundEffects.ToList();
        var delayed = ability with { LandsAt = ability.LandsAt + TimeSpan.FromSeconds(seconds), IsSwinging = false };
        monster.PendingAbility = delayed;
        DrawTelegraph(monster, delayed);
        monster.Effects.DelayCast(ability.Skill, delayed.LandsAt - world.Now);
        foreach (var effect in before) monster.Effects.End(effect);
    }

    private void StartTelegraph(Monster monster, Skill skill, Position aim, int repeats, bool hasHit = false, int comboCount = 1)
    {
        var now = world.Now;
        var position = Position.CellCenter(monster.PositionAt(now).Cell.X, monster.PositionAt(now).Cell.Y);
        monster.StopAt(position, position.DirectionTo(aim), now);
        SendAction(monster, 0, aim);
        var ability = new PendingAbility(skill, TelegraphSpots(monster, skill, position, aim), aim, now + skill.HitDelay, repeats)
        {
            HasHitBefore = hasHit,
            ComboCount = comboCount,
        };
        monster.PendingAbility = ability;
        DrawTelegraph(monster, ability);
        // Last, because clients choose the text of their warning by the circles that they already have.
        monster.Effects.Begin(skill);
    }

    private List<Position> TelegraphSpots(Monster monster, Skill skill, Position position, Position aim)
    {
        if (!skill.HasTelegraph)
            return [];
        if (skill.Has(AbilityKeyword.EachHero))
            return [.. monster.Map.ConnectedHeroes
                .Where(hero => hero.IsAlive && hero.PositionAt(world.Now).DistanceTo(position) <= skill.Range)
                .Select(hero => hero.PositionAt(world.Now))];
        if (skill.ValueOf(AbilityKeyword.Lane) is > 0 and var length)
            return LaneSpots(monster, skill, position, aim, length);
        if (skill.ValueOf(AbilityKeyword.Ring) is > 0 and var ringRadius)
            return RingSpots(position, ringRadius, skill.Radius);
        if (skill.IsCenteredOnCaster)
            return [position];
        // A rush ends at a wall.
        if (skill.Has(AbilityKeyword.Rush) && !monster.Map.Data.IsLineWalkable(position.Cell, aim.Cell))
            return [Combat.LastFreeOnLine(monster.Map.Data, position, aim, position.DistanceTo(aim))];
        return [aim];
    }

    /// <summary>Returns a row of circles from the monster through its target, up to a wall or the edge of the leash area. With a shield the
    /// circle at the monster's position is left out.</summary>
    private static List<Position> LaneSpots(Monster monster, Skill skill, Position position, Position aim, double length)
    {
        var spots = new List<Position>();
        var aimDistance = Math.Max(1, position.DistanceTo(aim));
        var step = skill.Radius * 4 / 3;
        for (var offset = skill.Has(AbilityKeyword.Shield) ? step : 0; offset <= length; offset += step)
        {
            var spot = new Position(position.X + (int)((aim.X - position.X) * offset / aimDistance),
                position.Y + (int)((aim.Y - position.Y) * offset / aimDistance));
            if (spots.Count > 0 && !(monster.Map.Data.IsLineWalkable(spots[^1].Cell, spot.Cell) && monster.Leash.Contains(spot)))
                break;
            spots.Add(spot);
        }
        return spots;
    }

    /// <summary>Returns a ring of circles around the monster. The area inside is safe.</summary>
    private static List<Position> RingSpots(Position center, double ringRadius, int circleRadius)
    {
        var count = (int)Math.Ceiling(Math.Tau * ringRadius / circleRadius / 1.5);
        var spots = new List<Position>();
        for (var i = 0; i < count; i++)
        {
            var angle = Math.Tau * i / count;
            spots.Add(new Position(center.X + (int)(Math.Sin(angle) * ringRadius), center.Y + (int)(Math.Cos(angle) * ringRadius)));
        }
        return spots;
    }

    private void DrawTelegraph(Monster monster, PendingAbility ability)
    {
        ability.GroundEffects.Clear();
        foreach (var spot in ability.CircleCenters)
            ability.GroundEffects.Add(ShowGroundEffect(monster, CircleEffect + ability.Skill.Radius, spot, ability.LandsAt - world.Now));
        if (ability.Skill.Has(AbilityKeyword.Shield))
            ability.GroundEffects.Add(ShowGroundEffect(monster, ShieldEffect,
                monster.PositionAt(world.Now).MoveTowards(ability.Aim, ShieldDistance), ability.LandsAt - world.Now));
    }

    /// <summary>Shows an effect on the ground for a while.</summary>
    public DecorationData ShowGroundEffect(Actor near, int effect, Position position, TimeSpan time)
    {
        var groundEffect = CreateGroundEffect(near, effect, position, time);
        near.Effects.Begin(groundEffect);
        return groundEffect;
    }

    private DecorationData CreateGroundEffect(Actor near, int effect, Position position, TimeSpan time) => new()
    {
        AutoID = world.NextID(),
        DecoID = effect,
        PosX = position.X,
        PosY = position.Y,
        MapCode = near.Map.Data.Code,
        StartTicks = world.Clock,
        OwnerID = near.ID,
        MaxLiveTicks = (int)time.TotalMilliseconds
    };

    private void HitHero(Monster monster, Hero hero, Skill skill)
    {
        var now = world.Now;
        if (skill.ValueOf(AbilityKeyword.Hit) is > 0 and var damageFactor) combat.Hit(monster, hero, damageFactor, skill.ID);
        else combat.ShowHit(monster, hero, skill.ID);
        if (skill.ValueOf(AbilityKeyword.PercentDamage) is > 0 and var lifeShare)
        {
            if (lifeShare >= HeavyHitShare) hero.Map.AddPenalty(hero, DungeonRuns.HeavyHitPenalty);
            lifeShare *= LevelFactor(monster, hero) / hero.BuffMultiplier(Combat.DefenceBuff, now);
            var damage = hero.MaxLife * lifeShare;
            var reducedDamage = Math.Max(damage * Combat.MinDamageShare, damage - hero.Stats.MagicDefence.Roll(world.Random));
            combat.ApplyDamage(monster, hero, (int)reducedDamage, Combat.CriticalHit);
        }
        if (!hero.IsAlive)
            return;
        if (skill.ValueOf(AbilityKeyword.Knockback) is not 0 and var distance) KnockBack(monster, hero, distance * 100);
        if (skill.ValueOf(AbilityKeyword.Stun) is > 0 and var seconds) combat.Stun(hero, seconds, skill.ID);
    }

    /// <summary>Returns the damage factor for the difference in level.</summary>
    private static double LevelFactor(Monster monster, Hero hero) =>
        Math.Clamp(1 + (monster.Level - hero.Level) * DamagePerLevel, MinLevelFactor, MaxLevelFactor);

    /// <param name="distance">In cm. Negative values pull the hero to the monster.</param>
    private void KnockBack(Monster monster, Hero hero, double distance)
    {
        var from = monster.PositionAt(world.Now);
        var position = hero.PositionAt(world.Now);
        var fromDistance = Math.Max(1, from.DistanceTo(position));
        distance = Math.Max(distance, monster.Definition.PreferredDistance - fromDistance);
        var aim = new Position(position.X + (int)((position.X - from.X) * distance / fromDistance),
            position.Y + (int)((position.Y - from.Y) * distance / fromDistance));
        var end = Combat.LastFreeOnLine(hero.Map.Data, position, aim, Math.Abs(distance));
        hero.MoveByServer(end, world.Now);
        hero.Map.Broadcast(hero, CMD_SPR_BUMP, $"{hero.ID}:{end.X}:{end.Y}:{hero.Direction}:{KnockbackBump}:0:0.3:0");
    }

    private void Rush(Monster monster, Position end)
    {
        var time = (int)RushTime.TotalMilliseconds;
        monster.Map.Broadcast(monster, CMD_MONSTER_SPRINT, new MonsterPushed
        {
            RoleID = monster.ID,
            Dir = monster.Direction,
            X = end.X,
            Y = end.Y,
            moveMS = time,
            skillMS = time + RushRecovery,
        });
        monster.StopAt(end, monster.Direction, world.Now);
    }

    private static int FreeMinionSlots(Monster monster) =>
        monster.Definition.IsEliteOrBoss ? MaxMinions : MaxAttackers - monster.Map.Monsters.Count(other => other.Target == monster.Target);

    private void SummonMinion(Monster monster, int kind)
    {
        if (!world.GameData.Monsters.TryGetValue(kind, out var definition))
            return;
        var count = monster.Map.Monsters.Count(one => one.Definition == definition && one.Summoner == monster);
        if (count < MaxMinions)
            world.SpawnMonster(definition, monster.Map, new Spawn(kind, monster.PositionAt(world.Now), 0, SummonRadius), monster);
    }

    public void RemoveMinions(Monster monster)
    {
        foreach (var minion in monster.Map.Monsters.Where(one => one.Summoner == monster).ToList())
        {
            Interrupt(minion);
            monster.Map.Remove(minion);
        }
    }

    private void StunSelf(Monster monster, int seconds)
    {
        monster.StunnedUntil = world.Now + TimeSpan.FromSeconds(seconds);
        monster.Effects.Begin(RoleStatusIDs.Stunned, seconds);
    }

    private void SendAction(Monster monster, int action, Position aim)
    {
        var here = monster.PositionAt(world.Now).Cell;
        var there = aim.Cell;
        monster.Map.Broadcast(monster, CMD_SPR_ACTTION, new SpriteActionData(monster.ID, monster.Map.Data.Code, monster.Direction, action,
            here.X, here.Y, there.X, there.Y, -1, 0, -1, monster.Target?.ID ?? -1, 1, 0, 0));
    }
}
