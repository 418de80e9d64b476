namespace Dawnmere.Realms.World;

/// <summary>Where a monster will strike next, as everybody sees it on the ground.</summary>
/// <param name="RepeatsLeft">How often it does so again, without a rest.</param>
internal sealed record PendingAbility(Skill Skill, List<Position> Spots, Position Aim, TimeSpan Due, int RepeatsLeft)
{
    /// <summary>The circles that players see.</summary>
    public List<DecorationData> GroundEffects { get; } = [];

    public bool IsSwinging { get; set; }

    /// <summary>Nothing holds it back any more. Whom it has struck shows when all are heard who may have stepped out of it.</summary>
    public bool HasLanded => PossibleVictims != null;

    /// <summary>Who could be struck when it fell, wherever he stood.</summary>
    public List<Hero>? PossibleVictims { get; set; }

    /// <summary>What came before it without a rest has struck somebody.</summary>
    public bool HasHitBefore { get; init; }

    /// <summary>Which one it is of those that come without a rest.</summary>
    public int ComboCount { get; init; } = 1;
}

/// <summary>What monsters do beside their blows. A trick shows where it will strike; who still stands there when the time is over is struck, and when
/// nobody is, the monster gets out of breath. One row of the table is one trick.</summary>
internal sealed class MonsterAbilities(WorldSimulation world, Combat combat)
{
    /// <summary>Effects: what flies up where a blow lands, and from there on circles by their radius.</summary>
    private const int HitEffect = 9000, CircleEffect = 9000, ShieldEffect = 8000;

    private const int AttackAction = 3, KnockbackBump = 2;

    /// <summary>How far before it the shield stands, in centimetres, and how many degrees to each side it covers.</summary>
    private const int ShieldDistance = 90, ShieldAngle = 45;

    /// <summary>How much less a blow takes from whoever is a level above the monster, and the least and the most of it.</summary>
    private const double DamagePerLevel = 0.15, MinLevelFactor = 0.2, MaxLevelFactor = 1.3;

    /// <summary>A share of life that nobody overlooks.</summary>
    private const double HeavyHitShare = 0.3;

    /// <summary>Seconds in which it can do nothing and is struck doubly. It is one more than the blows that it has struck in vain, if they are many: each
    /// of them has led the hero farther away.</summary>
    private const int MissStunSeconds = 3;

    /// <summary>The same after a skill has put it out: that costs more than a step, and has to be ready.</summary>
    private const int InterruptStunSeconds = 5;

    /// <summary>So many of a kind one caller has about him at once. Else those whom nobody fights would become more and more.</summary>
    private const int MaxMinions = 6;

    /// <summary>Nobody fights more at once who has not asked for it.</summary>
    private const int MaxAttackers = 4;

    /// <summary>Who runs so far at it puts it out.</summary>
    public const int InterruptingChargeDistance = 250;

    /// <summary>The arm goes up so long before the blow.</summary>
    private static readonly TimeSpan SwingTime = TimeSpan.FromSeconds(0.3), RushTime = TimeSpan.FromSeconds(0.4),
        HitEffectTime = TimeSpan.FromSeconds(1.2);

    /// <summary>Nobody was there to see it: who comes later knows nothing of it.</summary>
    private static readonly TimeSpan ExpiryTime = ClientControlledActor.MaxLagCompensation + TimeSpan.FromSeconds(1);

    /// <summary>Begins with the next of its tricks, if it has rested and its prey is near enough.</summary>
    public bool TryBegin(Monster monster, Hero target)
    {
        var position = monster.PositionAt(world.Now);
        var targetPosition = target.PositionAt(world.Now);
        if (!world.GameData.Skills.TryGetValue(monster.NextAbilityID, out var skill))
            return false;
        // Also from where only its arm reaches, if its circle does: else whoever stands there never sees it.
        if (position.DistanceTo(targetPosition) > Math.Max(skill.Range, Math.Min(monster.Definition.AttackRange, skill.Radius)))
            return false;
        // Nobody runs at a foe behind a rock.
        if (skill.Has(AbilityKeyword.Lane) && !monster.Map.Data.IsLineWalkable(position.Cell, targetPosition.Cell))
            return false;
        // Who was called calls nobody, or there would be more and more.
        if (skill.Has(AbilityKeyword.Call) && (monster.Summoner != null || FreeMinionSlots(monster) <= 0)
            || !monster.TryStartAbility(skill.Cooldown, world.Now))
            return false;
        StartTelegraph(monster, skill, targetPosition, (int)skill.ValueOf(AbilityKeyword.Again));
        return true;
    }

    /// <summary>What it has announced comes true.</summary>
    public void Update(Monster monster)
    {
        var ability = monster.PendingAbility!;
        var now = world.Now;
        if (now > ability.Due + ExpiryTime)
        {
            monster.PendingAbility = null;
            return;
        }
        if (!ability.IsSwinging && now >= ability.Due - SwingTime)
        {
            ability.IsSwinging = true;
            SendAction(monster, AttackAction, ability.Aim);
        }
        if (now < ability.Due)
            return;
        if (!ability.HasLanded)
        {
            ability.PossibleVictims = [.. monster.Map.Heroes.Where(hero => hero.IsAlive && !hero.IsInvulnerable(now))];
            foreach (var spot in ability.Spots)
                monster.Map.Broadcast(monster, CMD_SPR_NEWDECO, CreateGroundEffect(monster, HitEffect, spot, HitEffectTime));
            if (ability.Skill.Has(AbilityKeyword.Rush)) Rush(monster, ability.Spots[^1]);
        }
        if (HeroesInArea(ability).All(hero => hero.HasReportedUntil(ability.Due, now))) Resolve(monster, ability);
    }

    /// <summary>Somebody leaves the land, or his line breaks: what has fallen on him does not wait for his word.</summary>
    public void ResolveFor(Hero hero)
    {
        foreach (var monster in hero.Map.Monsters.ToList())
            if (monster.PendingAbility is { HasLanded: true } ability && HeroesInArea(ability).Contains(hero)) Resolve(monster, ability);
    }

    /// <summary>Those who stood there when it fell, as far as is known.</summary>
    private IEnumerable<Hero> HeroesInArea(PendingAbility ability) =>
        ability.PossibleVictims!.Where(hero => hero.IsAliveOnMap && !hero.IsInvulnerable(world.Now)
        && ability.Spots.Exists(spot => spot.DistanceTo(hero.PositionAt(ability.Due)) <= ability.Skill.Radius));

    private void Resolve(Monster monster, PendingAbility ability)
    {
        monster.PendingAbility = null;
        var skill = ability.Skill;
        var now = world.Now;
        // Strangers who stand there are struck, too, but change nothing in the fight of others, though they have struck it once.
        var opponents = monster.MainOpponent is { } opponent ? combat.AlliesNear(opponent, KillCredit.ShareRadius).ToHashSet() : [];
        var victims = HeroesInArea(ability).OrderByDescending(opponents.Contains).Take(skill.MaxTargets).ToList();
        foreach (var hero in victims)
            HitHero(monster, hero, skill);
        opponents.IntersectWith(victims);
        if (skill.ValueOf(AbilityKeyword.Drink) is > 0 and var lifeShare)
            foreach (var enemy in opponents)
                monster.DrainLife(enemy, (int)(monster.MaxLife * lifeShare * Math.Min(1, LevelFactor(monster, enemy))));
        for (var i = Math.Min(skill.ValueOf(AbilityKeyword.Call, 1), FreeMinionSlots(monster)); i > 0; i--)
            SummonMinion(monster, (int)skill.ValueOf(AbilityKeyword.Call));
        if (skill.ValueOf(AbilityKeyword.Mend) is > 0 and var healed) monster.Heal((int)(monster.MaxLife * healed));
        var hasStruck = ability.HasHitBefore || opponents.Count > 0;
        var next = ability.RepeatsLeft > 0 ? skill : world.GameData.Skills.GetValueOrDefault((int)skill.ValueOf(AbilityKeyword.Then));
        if (next != null && monster.Target is { } target && monster.CanTarget(target, now))
            StartTelegraph(monster, next, target.PositionAt(now), ability.RepeatsLeft > 0
                ? ability.RepeatsLeft - 1 : (int)next.ValueOf(AbilityKeyword.Again), hasStruck, ability.ComboCount + 1);
        else if (!hasStruck && skill.HasTelegraph) StunSelf(monster, Math.Max(MissStunSeconds, ability.ComboCount + 1));
    }

    /// <summary>Somebody has put it out, or it is dead.</summary>
    public void Interrupt(Monster monster, int stunSeconds = MissStunSeconds)
    {
        if (monster.PendingAbility is not { } ability || ability.HasLanded && monster.IsAlive)
            return;
        monster.PendingAbility = null;
        monster.Effects.EndCast();
        foreach (var effect in ability.GroundEffects) monster.Effects.End(effect);
        if (monster.IsAlive) StunSelf(monster, stunSeconds);
    }

    /// <summary>A skill strikes it: what asks for that is over.</summary>
    public void InterruptBySkill(Monster monster, Skill skill)
    {
        if (skill.MagicCost > 0 && monster.PendingAbility?.Skill.Has(AbilityKeyword.Falter) == true)
            Interrupt(monster, InterruptStunSeconds);
    }

    /// <summary>Whether a blow from there meets its shield, or goes past it into its open side; null when it has none.</summary>
    public bool? IsShielded(Monster monster, Actor attacker) =>
        monster.PendingAbility is { HasLanded: false } ability && ability.Skill.Has(AbilityKeyword.Shield)
        ? monster.PositionAt(world.Now).AngleBetween(ability.Aim, attacker.PositionAt(world.Now)) <= ShieldAngle : null;

    /// <summary>Who is held while he lifts his arm strikes the later. He is not out of breath: what glows goes on glowing.</summary>
    public void Delay(Monster monster, double seconds)
    {
        if (monster.PendingAbility is not { HasLanded: false } ability)
            return;
        var before = ability.GroundEffects.ToList();
        DrawTelegraph(monster, monster.PendingAbility = ability with { Due = ability.Due + TimeSpan.FromSeconds(seconds),
            IsSwinging = false });
        monster.Effects.DelayCast(ability.Skill, monster.PendingAbility.Due - world.Now);
        foreach (var effect in before) monster.Effects.End(effect);
    }

    private void StartTelegraph(Monster monster, Skill skill, Position aim, int left, bool hasStruck = false, int turn = 1)
    {
        var now = world.Now;
        var position = Position.CellCenter(monster.PositionAt(now).Cell.X, monster.PositionAt(now).Cell.Y);
        monster.StopAt(position, position.DirectionTo(aim), now);
        SendAction(monster, 0, aim);
        DrawTelegraph(monster, monster.PendingAbility = new PendingAbility(skill, TelegraphSpots(monster, skill, position, aim), aim,
            now + skill.HitDelay, left) { HasHitBefore = hasStruck, ComboCount = turn });
        // The sign over it stays as long as what glows, so that comes first.
        monster.Effects.Begin(skill);
    }

    private List<Position> TelegraphSpots(Monster monster, Skill skill, Position position, Position aim)
    {
        if (!skill.HasTelegraph)
            return [];
        if (skill.Has(AbilityKeyword.Each))
            return [.. monster.Map.Heroes.Where(hero => hero.IsAlive && hero.PositionAt(world.Now).DistanceTo(position) <= skill.Range)
                .Select(hero => hero.PositionAt(world.Now))];
        if (skill.ValueOf(AbilityKeyword.Lane) is > 0 and var length)
        {
            // As far as it can run, through its prey and on. Behind a shield one is safe.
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
        if (skill.ValueOf(AbilityKeyword.Ring) is > 0 and var ringRadius)
        {
            // Close to it one is safe.
            var count = (int)Math.Ceiling(Math.Tau * ringRadius / skill.Radius / 1.5);
            return [.. Enumerable.Range(0, count).Select(i =>
                new Position(position.X + (int)(Math.Sin(Math.Tau * i / count) * ringRadius),
                    position.Y + (int)(Math.Cos(Math.Tau * i / count) * ringRadius)))];
        }
        // Nor does anybody leap over one.
        return [skill.IsCenteredOnCaster
            ? position : skill.Has(AbilityKeyword.Rush) && !monster.Map.Data.IsLineWalkable(position.Cell, aim.Cell)
            ? Combat.LastFreeOnLine(monster.Map.Data, position, aim, position.DistanceTo(aim)) : aim];
    }

    private void DrawTelegraph(Monster monster, PendingAbility ability)
    {
        ability.GroundEffects.Clear();
        foreach (var spot in ability.Spots)
            ability.GroundEffects.Add(ShowGroundEffect(monster, CircleEffect + ability.Skill.Radius, spot, ability.Due - world.Now));
        if (ability.Skill.Has(AbilityKeyword.Shield))
            ability.GroundEffects.Add(ShowGroundEffect(monster, ShieldEffect,
                monster.PositionAt(world.Now).MoveTowards(ability.Aim, ShieldDistance), ability.Due - world.Now));
    }

    /// <summary>Everybody sees something on the ground for a while.</summary>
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
        if (skill.ValueOf(AbilityKeyword.Crush) is > 0 and var lifeShare)
        {
            if (lifeShare >= HeavyHitShare) hero.Map.AddPenalty(hero, Dungeons.HeavyHitPenalty);
            lifeShare *= LevelFactor(monster, hero) / hero.BuffMultiplier(Combat.DefenceBuff, now);
            var damage = hero.MaxLife * lifeShare;
            combat.ApplyDamage(monster, hero, (int)Math.Max(damage / 5, damage - hero.Stats.MagicDefence.Roll(world.Random)),
                Combat.CriticalHit);
        }
        if (!hero.IsAlive)
            return;
        if (skill.ValueOf(AbilityKeyword.Throw) is not 0 and var distance) KnockBack(monster, hero, distance * 100);
        if (skill.ValueOf(AbilityKeyword.Hold) is > 0 and var seconds) combat.Stun(hero, seconds, skill.ID);
    }

    /// <summary>What a great blow still is to somebody of his level.</summary>
    private static double LevelFactor(Monster monster, Hero hero) =>
        Math.Clamp(1 + (monster.Level - hero.Level) * DamagePerLevel, MinLevelFactor, MaxLevelFactor);

    /// <summary>Away from the monster, or with less than nothing to its feet.</summary>
    private void KnockBack(Monster monster, Hero hero, double distance)
    {
        var from = monster.PositionAt(world.Now);
        var position = hero.PositionAt(world.Now);
        var fromDistance = Math.Max(1, from.DistanceTo(position));
        distance = Math.Max(distance, monster.Definition.PreferredDistance - fromDistance);
        var end = Combat.LastFreeOnLine(hero.Map.Data, position,
            new Position(position.X + (int)((position.X - from.X) * distance / fromDistance),
                position.Y + (int)((position.Y - from.Y) * distance / fromDistance)), Math.Abs(distance));
        hero.MoveByServer(end, world.Now);
        hero.Map.Broadcast(hero, CMD_SPR_BUMP, $"{hero.ID}:{end.X}:{end.Y}:{hero.Direction}:{KnockbackBump}:0:0.3:0");
    }

    private void Rush(Monster monster, Position end)
    {
        var time = (int)RushTime.TotalMilliseconds;
        monster.Map.Broadcast(monster, CMD_MONSTER_SPRINT,
            new MonsterPushed { RoleID = monster.ID, Dir = monster.Direction, X = end.X, Y = end.Y, moveMS = time, skillMS = time + 300 });
        monster.StopAt(end, monster.Direction, world.Now);
    }

    /// <summary>A common one calls no others to a hero who has enough about him.</summary>
    private static int FreeMinionSlots(Monster monster) =>
        monster.Definition.IsElite ? MaxMinions : MaxAttackers - monster.Map.Monsters.Count(other => other.Target == monster.Target);

    private void SummonMinion(Monster monster, int kind)
    {
        if (world.GameData.Monsters.TryGetValue(kind, out var other)
            && monster.Map.Monsters.Count(one => one.Definition == other && one.Summoner == monster) < MaxMinions)
            world.SpawnMonster(other, monster.Map, new Spawn(kind, monster.PositionAt(world.Now), 0, 300), monster);
    }

    /// <summary>Those whom it has called go when it is dead, or whole again.</summary>
    public void RemoveMinions(Monster monster)
    {
        foreach (var helper in monster.Map.Monsters.Where(one => one.Summoner == monster).ToList())
        {
            Interrupt(helper);
            monster.Map.Remove(helper);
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
            here.X, here.Y, there.X, there.Y, monster.Direction * 45, 0, -1, monster.Target?.ID ?? -1, 1, 0, 0));
    }
}
