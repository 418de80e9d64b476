namespace Dawnmere.Realms.World;

/// <summary>Decides every blow: who is hit, how hard, and what becomes of the dead.</summary>
internal sealed class Combat
{
    /// <summary>Bits of a blow: a common one, one that is lucky, and one that counts double because its victim cannot defend itself. One with none of them shakes the picture of
    /// whoever strikes; here only what heavy skills show does that.</summary>
    public const int CommonBlow = 1, DoubleBlow = 32, OpenBlow = 64;

    private const int Attacking = 6, BeastAttacking = 3, OwnCharge = 1;

    /// <summary>How often a blow counts twice.</summary>
    private const double UsualDoubleBlows = 0.05;

    private const int CallingDistance = 400;

    private const string ChargeSeconds = "0.3";

    // States and what they do.
    public const int StrongerDefence = 14;

    private const int StrongerAttack = 1, Poison = 43;

    /// <summary>From the beginning of a monster's plain blow until it lands.</summary>
    public static readonly TimeSpan BeastDelay = TimeSpan.FromSeconds(0.3);

    private static readonly TimeSpan PoisonSpan = TimeSpan.FromSeconds(1);

    private readonly WorldSimulation _life;
    private readonly GameData _atlas;
    private readonly Random _chance;

    public Combat(WorldSimulation life, GameData atlas, Random chance) =>
        (this._life, this._atlas, this._chance, Tricks, Victories) = (life, atlas, chance, new MonsterAbilities(life, this), new KillCredit(life));

    public MonsterAbilities Tricks { get; }

    public KillCredit Victories { get; }

    /// <summary>A role uses a skill. What cannot be is dropped, and its client told how much magic there really is.</summary>
    public void Cast(Hero hero, SpriteActionData wish)
    {
        var now = _life.Now;
        var ground = hero.Ground;
        var said = hero.WhenSaid(wish.clientTicks, now);
        var skill = _atlas.Skills.GetValueOrDefault(wish.magicCode);
        var meant = ground.Find(wish.enemyID) is { IsAlive: true } and not Monster { Kind.CanFight: false } and var one ? one : null;
        // A charge leads where its client has it end, and not into whom it is for: whom it strikes shows there.
        var target = skill is { IsCharge: true } ? null : meant;
        var aim = target?.At(now) ?? Position.Middle(wish.targetX, wish.targetY);
        if (skill == null || !hero.CanCast(skill, now) || target is Hero && skill.Effects[0].Name == "Hit")
        {
            Drop();
            return;
        }
        // Only now: he is believed to stand there from here on.
        var at = PlaceOf(hero, wish, said);
        if (target != null && !skill.IsRoundCaster && skill.Range > 0 && at.To(aim) > skill.Range + Hero.Slack)
        {
            Drop();
            return;
        }
        hero.Work = null;
        // Who strikes no longer steps back.
        hero.SafeUntil = default;
        // At nobody one casts as far as the skill reaches: nine cells askew are more than nine metres.
        if (target == null && !skill.IsRoundCaster && skill.Range > 0)
            aim = at.Towards(aim, skill.Range);
        // Who heals himself, or cries out to all around, stays as he looks.
        var direction = aim.Cell == at.Cell ? Math.Clamp(wish.direction, 0, 7) : at.DirectionTo(aim);
        if (skill.IsCharge)
            aim = EndOfCharge(ground.Land, at, aim, skill.Range);
        hero.Stand(skill.IsCharge ? aim : at, direction, said);
        hero.Pay(skill, said, now);
        if (skill.IsCharge) target = MetByCharge(hero, meant, at, aim, now);
        var hasRunUp = skill.IsCharge && at.To(aim) >= MonsterAbilities.RunUp;
        _life.After(skill.Delay, () =>
        {
            if (!hero.IsThere)
            {
                // What the dead have called from the sky still comes down, and harms nobody.
                if (!hero.IsAlive) StrikeGround(hero, skill, aim);
                return;
            }
            // It puts out whoever is lifting his arm there.
            if (hasRunUp)
                foreach (var foe in ground.Beasts.Where(beast => beast.At(_life.Now).To(aim) <= Hero.Slack)) Tricks.Break(foe);
            TakeEffect(hero, skill, target, aim);
        });
        hero.Visitor.Send(CMD_SPR_MAGICCODE, new SpriteMagicCodeData { roleID = hero.ID, mapCode = ground.Land.Code, magicCode = skill.ID });
        if (skill.Magic > 0)
            hero.TellLife();
        (wish.toX, wish.toY) = at.Cell;
        wish.action = Attacking;
        wish.isAttack = 1;
        wish.direction = hero.Direction;
        ground.Tell(hero, CMD_SPR_ACTTION, wish);
        if (skill.IsCharge)
            ground.TellAll(hero, CMD_SPR_BUMP, $"{hero.ID}:{aim.X}:{aim.Y}:{direction}:{OwnCharge}:{skill.ID}:{ChargeSeconds}:0");

        void Drop()
        {
            hero.Visitor.Send(CMD_SPR_RELIFE, hero.LifeToSend());
            // On his own screen he has run already.
            if (skill is { IsCharge: true }) hero.Correct(Position.Middle(wish.toX, wish.toY), hero.At(now), said, now);
        }
    }

    /// <summary>Whom a charge strikes: whom it is for, if he is at its end, though in a herd others may stand nearer to that; else whom he runs over.</summary>
    private Actor? MetByCharge(Hero hero, Actor? meant, Position from, Position end, TimeSpan now)
    {
        if (meant is Monster && meant.At(now).To(end) <= Hero.Slack + MapData.CellSize)
            return meant;
        return hero.Ground.Beasts.Where(beast => beast.IsAlive && beast.Kind.CanFight && beast.MayBeStruckBy(hero, now) && beast.At(now).ToLine(from, end) <= MapData.CellSize)
            .MinBy(beast => beast.At(now).ToLine(from, end));
    }

    /// <summary>Where its client has it end, if the way there is free, else the last free cell on it.</summary>
    private static Position EndOfCharge(MapData land, Position from, Position aim, int range) =>
        land.IsWay(from.Cell, aim.Cell) ? aim : LastFree(land, from, aim, Math.Min(range, from.To(aim)));

    public static Position LastFree(MapData land, Position from, Position aim, double far)
    {
        var end = from;
        // Whoever stands in the very middle of a boss is thrown nowhere: there is no way from him.
        for (var way = (double)MapData.CellSize; way <= far && from != aim; way += MapData.CellSize)
        {
            var part = way / from.To(aim);
            var next = new Position((int)(from.X + (aim.X - from.X) * part), (int)(from.Y + (aim.Y - from.Y) * part));
            if (!land.IsWay(end.Cell, next.Cell))
                break;
            end = Position.Middle(next.Cell.X, next.Cell.Y);
        }
        return end;
    }

    /// <summary>Clients tell only the cell from which they cast.</summary>
    private static Position PlaceOf(Hero hero, SpriteActionData wish, TimeSpan said)
    {
        var told = Position.Middle(wish.toX, wish.toY);
        return hero.At(said) is var known && known.Cell == told.Cell && hero.Believe(told, said) ? known : hero.TruePlace(told, said);
    }

    /// <summary>A monster strikes.</summary>
    public void Strike(Monster beast, Hero prey)
    {
        var here = beast.At(_life.Now).Cell;
        var there = prey.At(_life.Now).Cell;
        beast.Ground.Tell(beast, CMD_SPR_ACTTION, new SpriteActionData(beast.ID, beast.Ground.Land.Code, beast.Direction, BeastAttacking,
            here.X, here.Y, there.X, there.Y, beast.Direction * 45, 0, -1, prey.ID, 1, 0, 0));
        _life.After(BeastDelay, () =>
        {
            if (beast.IsThere && prey.IsThere)
                Hit(beast, prey, 1);
        });
    }

    private void TakeEffect(Hero hero, Skill skill, Actor? target, Position aim)
    {
        foreach (var effect in skill.Effects)
        {
            var value = effect.Values[0];
            switch (effect.Name)
            {
                case "Hit":
                    var victims = Victims(hero, skill, target, aim);
                    foreach (var victim in victims)
                    {
                        Tricks.Startle(victim, skill);
                        Hit(hero, victim, value, skill.ID);
                    }
                    if (victims.Count == 0) StrikeGround(hero, skill, aim);
                    break;
                case "Hold":
                    foreach (var victim in Victims(hero, skill, target, aim))
                        Hold(victim, value, skill.ID);
                    break;
                case "Heal":
                    var friend = target is Hero { IsThere: true } other ? other : hero;
                    friend.Life += (int)(friend.MaxLife * value);
                    friend.TellLife();
                    ShowHit(hero, friend, skill.ID);
                    // Whoever heals in a fight takes part in it.
                    foreach (var beast in friend.Ground.Beasts)
                        if (beast.Feud.Foes.ContainsKey(friend))
                        {
                            beast.Feud.Unite(hero, Friends(hero, KillCredit.Company));
                            beast.Feud.Feel(hero, 0);
                        }
                    friend.Free();
                    break;
                case "Buff" when effect.Values is [var share, var seconds, var state]:
                    if (state == Poison)
                    {
                        foreach (var victim in Victims(hero, skill, target, aim))
                        {
                            victim.Lasting.Begin(new BufferData { BufferID = Poison, StartTime = _life.Clock, BufferSecs = (int)seconds, BufferVal = (long)(share * 100) }, hero.ID);
                            Wither(hero, victim, new ActiveBuff(share, _life.Now + TimeSpan.FromSeconds(seconds)));
                        }
                    }
                    else
                    {
                        Raise(hero, (int)state, new ActiveBuff(share, _life.Now + TimeSpan.FromSeconds(seconds)), hero.ID);
                    }
                    break;
                case "Provoke":
                    foreach (var beast in hero.Ground.Beasts)
                        if (beast.Kind.CanFight && beast.At(_life.Now).To(hero.At(_life.Now)) <= skill.Radius) beast.Provoke(hero, _life.Now + TimeSpan.FromSeconds(value));
                    break;
                case "TeamBuff" when effect.Values is [var share, var seconds, var state]:
                    foreach (var one in Friends(hero, skill.Range).Where(static one => one.IsThere))
                        Raise(one, (int)state, new ActiveBuff(share, _life.Now + TimeSpan.FromSeconds(seconds)), hero.ID);
                    break;
            }
        }
    }

    /// <summary>What falls from the sky is seen to strike where it hits nobody.</summary>
    private static void StrikeGround(Hero hero, Skill skill, Position aim)
    {
        if (skill is { Radius: > 0, IsRoundCaster: false, Angle: 360 })
            hero.Ground.TellAll(hero, CMD_SPR_HITED, new SpriteHitedData { roleId = hero.ID, enemy = -1, enemyX = aim.X, enemyY = aim.Y, magicCode = skill.ID });
    }

    /// <summary>The hero, and those of his team who stand or lie near, or did when they lost their line.</summary>
    public IEnumerable<Hero> Friends(Hero hero, int range) => _life.GuestsOf(hero.Ground).Where(other => other == hero
        || other.Data.TeamID > 0 && other.Data.TeamID == hero.Data.TeamID && other.At(_life.Now).To(hero.At(_life.Now)) <= range);

    private List<Monster> Victims(Hero hero, Skill skill, Actor? target, Position aim)
    {
        var now = _life.Now;
        var at = hero.At(_life.Now);
        if (skill.Radius == 0 && skill.MostVictims == 1 && target != null)
            return target is Monster { IsAlive: true } one && one.MayBeStruckBy(hero, now) ? [one] : [];
        // Lightning leaps on from whom it is for, wherever he has run or sprung meanwhile.
        var centre = skill.IsRoundCaster || skill.Angle < 360 ? at : skill.Radius == 0 && target != null ? target.At(now) : aim;
        var radius = skill.Radius > 0 ? skill.Radius : Hero.Slack;
        // Whom a blow all around is for has moved meanwhile, or is so great that one stands far from its middle.
        var farthest = skill.IsRoundCaster ? radius + Hero.Slack : radius;
        return [.. hero.Ground.Beasts.Where(beast => beast.IsAlive && beast.Kind.CanFight && IsInReach(beast) && beast.MayBeStruckBy(hero, now))
            .OrderBy(beast => beast == target ? -1 : beast.At(now).To(centre)).Take(skill.MostVictims)];

        bool IsInReach(Monster beast) => beast.At(now).To(centre) <= (beast == target ? farthest : radius)
            && (skill.Angle >= 360 || at.AngleBetween(aim, beast.At(now)) <= skill.Angle / 2.0);
    }

    public void Hit(Actor attacker, Actor victim, double share, int skill = 0)
    {
        var strength = attacker.Strength;
        var armour = victim.Strength;
        var now = _life.Now;
        if (skill > 0) ShowHit(attacker, victim, skill);
        var damage = 0;
        var kind = CommonBlow;
        if (_chance.Next(100) >= Math.Clamp(5 + armour.Dodge - strength.Hit, 0, 50))
        {
            var blow = strength.Attack.Draw(_chance) * share * attacker.Raised(StrongerAttack, now);
            damage = (int)Math.Max(1, Math.Max(blow / 5, blow - armour.Defence.Draw(_chance) * victim.Raised(StrongerDefence, now)));
            var isShielded = victim is Monster beast ? Tricks.IsShielded(beast, attacker) : null;
            // Who cannot move, or has his shield elsewhere, is easily hit where it hurts.
            if (isShielded == true) damage = (int)Math.Max(1, blow / 5);
            else if (isShielded == false || victim.HeldUntil > now) (damage, kind) = (damage * 2, OpenBlow);
            else if (_chance.NextDouble() < UsualDoubleBlows + strength.DoubleBlows.Strikes - armour.DoubleBlows.Resists)
                (damage, kind) = (damage * 2, DoubleBlow);
        }
        Hurt(attacker, victim, damage, kind);
    }

    public void ShowHit(Actor attacker, Actor victim, int skill)
    {
        var at = victim.At(_life.Now);
        victim.Ground.TellAll(victim, CMD_SPR_HITED, new SpriteHitedData { roleId = attacker.ID, enemy = victim.ID, enemyX = at.X, enemyY = at.Y, magicCode = skill });
    }

    public void Hurt(Actor attacker, Actor victim, int damage, int kind)
    {
        if (!victim.IsThere || victim.IsSafe(_life.Now))
            return;
        // Nor does an arrow on its way, or poison, from where it never comes.
        if (victim is Monster prey && attacker is Hero archer && !prey.MayBeStruckBy(archer, _life.Now))
            return;
        if (victim is Monster whole && whole.Life == whole.MaxLife) _life.Dungeons.Begin(whole);
        var left = victim.Life;
        victim.Life = Math.Max(0, victim.Life - damage);
        victim.LastHurt = _life.Now;
        attacker.LastHurt = _life.Now;
        if (victim is Monster beast && attacker is Hero hero)
        {
            if (!beast.Feud.HasBegun && beast.Kind.IsHelped) CallHelp(beast, hero);
            beast.Feud.Unite(hero, Friends(hero, KillCredit.Company));
            beast.Feud.Feel(hero, Math.Clamp(damage, 1, left));
        }
        var isDisturbed = victim is Hero { Work: not null };
        if (victim is Hero struck)
        {
            struck.Work = null;
            if (!struck.IsAlive) struck.Fall(_life.Now);
        }
        victim.Ground.TellAll(victim, CMD_SPR_INJURE, new SpriteInjuredData
        {
            enemyFakeRoleID = victim is Monster { IsAlive: false, Kind.Body: not 0 } boss ? _life.Remains.LayOut(boss, Victories.WinnersOf(boss)) : 0,
            attackerRoleID = attacker.ID,
            injuredRoleID = victim.ID,
            burst = kind,
            injure = damage,
            injuredRoleLife = victim.Life,
            attackerLevel = attacker.Level,
            stopCaiJi = isDisturbed ? 1 : 0,
        });
        if (victim.IsAlive)
            return;
        if (victim is Monster dead) Die(dead);
        if (victim is not Hero fallen)
            return;
        foreach (var one in fallen.Ground.Beasts) one.Forget(fallen, _life.Now);
        fallen.Ground.Blame(fallen, Dungeons.Defeated);
        _life.Remains.Remember(fallen);
    }

    /// <summary>The nearest of its kind that is not busy comes too.</summary>
    private void CallHelp(Monster beast, Hero attacker)
    {
        var at = beast.At(_life.Now);
        beast.Ground.Beasts.Where(other => other != beast && other.Kind == beast.Kind && !other.Feud.HasBegun && other.At(_life.Now).To(at) <= CallingDistance)
            .MinBy(other => other.At(_life.Now).To(at))?.Feud.Feel(attacker, 0);
    }

    public void Hold(Actor victim, double seconds, int skill)
    {
        if (victim.IsSafe(_life.Now))
            return;
        if (victim is Monster beast) Tricks.PutOff(beast, seconds);
        var until = _life.Now + TimeSpan.FromSeconds(seconds);
        // A longer one goes on, and its victim knows until when.
        if (victim.HeldUntil >= until)
            return;
        victim.HeldUntil = until;
        victim.Stand(victim.At(_life.Now), victim.Direction, _life.Now);
        victim.Lasting.Begin(RoleStatusIDs.Frozen, (int)seconds, skill);
    }

    /// <summary>Of two blessings the stronger one works. A weaker one that lasts longer waits for its end.</summary>
    private void Raise(Hero hero, int state, ActiveBuff news, int by)
    {
        if (!hero.States.TryGetValue(state, out var has) || has.Until <= _life.Now || has.Share <= news.Share)
            hero.Raise(state, news, by, _life.Now);
        else if (news.Until > has.Until)
            _life.After(has.Until - _life.Now, () =>
            {
                // Whoever has fallen since has lost both.
                if (hero.IsThere && hero.States.GetValueOrDefault(state) == has) Raise(hero, state, news, by);
            });
    }

    /// <summary>Poison: a part of the attack every second, for as long as whoever has brought it is on the map. More of his lasts longer, but takes no more at once.</summary>
    private void Wither(Hero hero, Monster victim, ActiveBuff venom)
    {
        var isNew = !victim.Venoms.ContainsKey(hero.ID);
        victim.Venoms[hero.ID] = venom;
        if (isNew) GoOn();

        void GoOn() => _life.After(PoisonSpan, () =>
        {
            var (share, until) = victim.Venoms[hero.ID];
            var isThere = share > 0 && victim.IsAlive && hero.Ground.Find(hero.ID) == hero;
            if (isThere) Hurt(hero, victim, (int)Math.Max(1, hero.Strength.Attack.Draw(_chance) * share), CommonBlow);
            if (isThere && until > _life.Now) GoOn();
            else
            {
                victim.Venoms.Remove(hero.ID);
                // Nobody is green for longer than it hurts.
                if (victim.IsAlive && victim.Venoms.Count == 0) victim.Lasting.End(Poison);
            }
        });
    }

    private void Die(Monster beast)
    {
        beast.Stand(beast.At(_life.Now), beast.Direction, _life.Now);
        Tricks.Break(beast);
        Tricks.SendAway(beast);
        _life.Bury(beast);
        Victories.Share(beast);
    }
}
