namespace Dawnmere.Realms.World;

/// <summary>Where a monster will strike next, as everybody sees it on the ground.</summary>
/// <param name="Left">How often it does so again, without a rest.</param>
internal sealed record PendingAbility(Skill Skill, List<Position> Spots, Position Aim, TimeSpan Due, int Left)
{
    /// <summary>The circles that players see.</summary>
    public List<DecorationData> Marks { get; } = [];

    public bool IsSwinging { get; set; }

    /// <summary>Nothing holds it back any more. Whom it has struck shows when all are heard who may have stepped out of it.</summary>
    public bool HasFallen => Witnesses != null;

    /// <summary>Who could be struck when it fell, wherever he stood.</summary>
    public List<Hero>? Witnesses { get; set; }

    /// <summary>What came before it without a rest has struck somebody.</summary>
    public bool HasStruck { get; init; }

    /// <summary>Which one it is of those that come without a rest.</summary>
    public int Turn { get; init; } = 1;
}

/// <summary>What monsters do beside their blows. A trick shows where it will strike; who still stands there when the time is over is struck, and when
/// nobody is, the monster gets out of breath. One row of the table is one trick.</summary>
internal sealed class MonsterAbilities(WorldSimulation life, Combat fights)
{
    /// <summary>Effects: what flies up where a blow lands, and from there on circles by their radius.</summary>
    private const int Burst = 9000, Circle = 9000, Shield = 8000;

    private const int Attacking = 3, ThrownBack = 2;

    /// <summary>How far before it the shield stands, in centimetres, and how many degrees to each side it covers.</summary>
    private const int ShieldDistance = 90, ShieldAngle = 45;

    /// <summary>How much less a blow takes from whoever is a level above the monster, and the least and the most of it.</summary>
    private const double Outgrown = 0.15, LeastOfIt = 0.2, MostOfIt = 1.3;

    /// <summary>A share of life that nobody overlooks.</summary>
    private const double Great = 0.3;

    /// <summary>Seconds in which it can do nothing and is struck doubly. It is one more than the blows that it has struck in vain, if they are many: each
    /// of them has led the hero farther away.</summary>
    private const int Breath = 3;

    /// <summary>The same after a skill has put it out: that costs more than a step, and has to be ready.</summary>
    private const int LongBreath = 5;

    /// <summary>So many of a kind one caller has about him at once. Else those whom nobody fights would become more and more.</summary>
    private const int MostHelpers = 6;

    /// <summary>Nobody fights more at once who has not asked for it.</summary>
    private const int MostHunters = 4;

    /// <summary>Who runs so far at it puts it out.</summary>
    public const int RunUp = 250;

    /// <summary>The arm goes up so long before the blow.</summary>
    private static readonly TimeSpan Swing = TimeSpan.FromSeconds(0.3), RushTime = TimeSpan.FromSeconds(0.4), BurstTime = TimeSpan.FromSeconds(1.2);

    /// <summary>Nobody was there to see it: who comes later knows nothing of it.</summary>
    private static readonly TimeSpan Forgotten = ClientControlledActor.LongestDoubt + TimeSpan.FromSeconds(1);

    /// <summary>Begins with the next of its tricks, if it has rested and its prey is near enough.</summary>
    public bool Begin(Monster beast, Hero prey)
    {
        var at = beast.At(life.Now);
        var there = prey.At(life.Now);
        if (!life.Atlas.Skills.TryGetValue(beast.NextTrick, out var skill))
            return false;
        // Also from where only its arm reaches, if its circle does: else whoever stands there never sees it.
        if (at.To(there) > Math.Max(skill.Range, Math.Min(beast.Kind.Reach, skill.Radius)))
            return false;
        // Nobody runs at a foe behind a rock.
        if (skill.Has(AbilityKeyword.Lane) && !beast.Ground.Land.IsWay(at.Cell, there.Cell))
            return false;
        // Who was called calls nobody, or there would be more and more.
        if (skill.Has(AbilityKeyword.Call) && (beast.Caller != null || RoomForHelpers(beast) <= 0) || !beast.TakeTurn(skill.CoolDown, life.Now))
            return false;
        Show(beast, skill, there, (int)skill.ValueOf(AbilityKeyword.Again));
        return true;
    }

    /// <summary>What it has announced comes true.</summary>
    public void GoOn(Monster beast)
    {
        var menace = beast.Menace!;
        var now = life.Now;
        if (now > menace.Due + Forgotten)
        {
            beast.Menace = null;
            return;
        }
        if (!menace.IsSwinging && now >= menace.Due - Swing)
        {
            menace.IsSwinging = true;
            Act(beast, Attacking, menace.Aim);
        }
        if (now < menace.Due)
            return;
        if (!menace.HasFallen)
        {
            menace.Witnesses = [.. beast.Ground.Heroes.Where(hero => hero.IsAlive && !hero.IsSafe(now))];
            foreach (var spot in menace.Spots) beast.Ground.TellAll(beast, CMD_SPR_NEWDECO, Effect(beast, Burst, spot, BurstTime));
            if (menace.Skill.Has(AbilityKeyword.Rush)) Rush(beast, menace.Spots[^1]);
        }
        if (Victims(menace).All(hero => hero.IsKnown(menace.Due, now))) Judge(beast, menace);
    }

    /// <summary>Somebody leaves the land, or his line breaks: what has fallen on him does not wait for his word.</summary>
    public void Settle(Hero hero)
    {
        foreach (var beast in hero.Ground.Beasts.ToList())
            if (beast.Menace is { HasFallen: true } menace && Victims(menace).Contains(hero)) Judge(beast, menace);
    }

    /// <summary>Those who stood there when it fell, as far as is known.</summary>
    private IEnumerable<Hero> Victims(PendingAbility menace) => menace.Witnesses!.Where(hero => hero.IsThere && !hero.IsSafe(life.Now)
        && menace.Spots.Exists(spot => spot.To(hero.At(menace.Due)) <= menace.Skill.Radius));

    private void Judge(Monster beast, PendingAbility menace)
    {
        beast.Menace = null;
        var skill = menace.Skill;
        var now = life.Now;
        // Strangers who stand there are struck, too, but change nothing in the fight of others, though they have struck it once.
        var foes = beast.Rival is { } rival ? fights.Friends(rival, KillCredit.Company).ToHashSet() : [];
        var struck = Victims(menace).OrderByDescending(foes.Contains).Take(skill.MostVictims).ToList();
        foreach (var hero in struck)
            Strike(beast, hero, skill);
        foes.IntersectWith(struck);
        if (skill.ValueOf(AbilityKeyword.Drink) is > 0 and var share)
            foreach (var foe in foes) beast.Drink(foe, (int)(beast.MaxLife * share * Math.Min(1, Force(beast, foe))));
        for (var i = Math.Min(skill.ValueOf(AbilityKeyword.Call, 1), RoomForHelpers(beast)); i > 0; i--)
            Call(beast, (int)skill.ValueOf(AbilityKeyword.Call));
        if (skill.ValueOf(AbilityKeyword.Mend) is > 0 and var healed) beast.Heal((int)(beast.MaxLife * healed));
        var hasStruck = menace.HasStruck || foes.Count > 0;
        var next = menace.Left > 0 ? skill : life.Atlas.Skills.GetValueOrDefault((int)skill.ValueOf(AbilityKeyword.Then));
        if (next != null && beast.Prey is { } prey && beast.MayHunt(prey, now))
            Show(beast, next, prey.At(now), menace.Left > 0 ? menace.Left - 1 : (int)next.ValueOf(AbilityKeyword.Again), hasStruck, menace.Turn + 1);
        else if (!hasStruck && skill.Strikes) GetOutOfBreath(beast, Math.Max(Breath, menace.Turn + 1));
    }

    /// <summary>Somebody has put it out, or it is dead.</summary>
    public void Break(Monster beast, int breath = Breath)
    {
        if (beast.Menace is not { } menace || menace.HasFallen && beast.IsAlive)
            return;
        beast.Menace = null;
        beast.Lasting.EndTrick();
        foreach (var mark in menace.Marks) beast.Lasting.End(mark);
        if (beast.IsAlive) GetOutOfBreath(beast, breath);
    }

    /// <summary>A skill strikes it: what asks for that is over.</summary>
    public void Startle(Monster beast, Skill skill)
    {
        if (skill.Magic > 0 && beast.Menace?.Skill.Has(AbilityKeyword.Falter) == true) Break(beast, LongBreath);
    }

    /// <summary>Whether a blow from there meets its shield, or goes past it into its open side; null when it has none.</summary>
    public bool? IsShielded(Monster beast, Actor attacker) => beast.Menace is { HasFallen: false } menace && menace.Skill.Has(AbilityKeyword.Shield)
        ? beast.At(life.Now).AngleBetween(menace.Aim, attacker.At(life.Now)) <= ShieldAngle : null;

    /// <summary>Who is held while he lifts his arm strikes the later. He is not out of breath: what glows goes on glowing.</summary>
    public void PutOff(Monster beast, double seconds)
    {
        if (beast.Menace is not { HasFallen: false } menace)
            return;
        var before = menace.Marks.ToList();
        Mark(beast, beast.Menace = menace with { Due = menace.Due + TimeSpan.FromSeconds(seconds), IsSwinging = false });
        beast.Lasting.PutOff(menace.Skill, beast.Menace.Due - life.Now);
        foreach (var mark in before) beast.Lasting.End(mark);
    }

    private void Show(Monster beast, Skill skill, Position aim, int left, bool hasStruck = false, int turn = 1)
    {
        var now = life.Now;
        var at = Position.Middle(beast.At(now).Cell.X, beast.At(now).Cell.Y);
        beast.Stand(at, at.DirectionTo(aim), now);
        Act(beast, 0, aim);
        Mark(beast, beast.Menace = new PendingAbility(skill, Spots(beast, skill, at, aim), aim, now + skill.Delay, left) { HasStruck = hasStruck, Turn = turn });
        // The sign over it stays as long as what glows, so that comes first.
        beast.Lasting.Begin(skill);
    }

    private List<Position> Spots(Monster beast, Skill skill, Position at, Position aim)
    {
        if (!skill.Strikes)
            return [];
        if (skill.Has(AbilityKeyword.Each))
            return [.. beast.Ground.Heroes.Where(hero => hero.IsAlive && hero.At(life.Now).To(at) <= skill.Range).Select(hero => hero.At(life.Now))];
        if (skill.ValueOf(AbilityKeyword.Lane) is > 0 and var length)
        {
            // As far as it can run, through its prey and on. Behind a shield one is safe.
            var spots = new List<Position>();
            var far = Math.Max(1, at.To(aim));
            var step = skill.Radius * 4 / 3;
            for (var way = skill.Has(AbilityKeyword.Shield) ? step : 0; way <= length; way += step)
            {
                var spot = new Position(at.X + (int)((aim.X - at.X) * way / far), at.Y + (int)((aim.Y - at.Y) * way / far));
                if (spots.Count > 0 && !(beast.Ground.Land.IsWay(spots[^1].Cell, spot.Cell) && beast.Country.Contains(spot)))
                    break;
                spots.Add(spot);
            }
            return spots;
        }
        if (skill.ValueOf(AbilityKeyword.Ring) is > 0 and var distance)
        {
            // Close to it one is safe.
            var count = (int)Math.Ceiling(Math.Tau * distance / skill.Radius / 1.5);
            return [.. Enumerable.Range(0, count).Select(i =>
                new Position(at.X + (int)(Math.Sin(Math.Tau * i / count) * distance), at.Y + (int)(Math.Cos(Math.Tau * i / count) * distance)))];
        }
        // Nor does anybody leap over one.
        return [skill.IsRoundCaster ? at : skill.Has(AbilityKeyword.Rush) && !beast.Ground.Land.IsWay(at.Cell, aim.Cell)
            ? Combat.LastFree(beast.Ground.Land, at, aim, at.To(aim)) : aim];
    }

    private void Mark(Monster beast, PendingAbility menace)
    {
        menace.Marks.Clear();
        foreach (var spot in menace.Spots)
            menace.Marks.Add(Draw(beast, Circle + menace.Skill.Radius, spot, menace.Due - life.Now));
        if (menace.Skill.Has(AbilityKeyword.Shield)) menace.Marks.Add(Draw(beast, Shield, beast.At(life.Now).Towards(menace.Aim, ShieldDistance), menace.Due - life.Now));
    }

    /// <summary>Everybody sees something on the ground for a while.</summary>
    public DecorationData Draw(Actor near, int effect, Position place, TimeSpan time)
    {
        var mark = Effect(near, effect, place, time);
        near.Lasting.Begin(mark);
        return mark;
    }

    private DecorationData Effect(Actor near, int effect, Position place, TimeSpan time) => new()
    {
        AutoID = life.NextID(),
        DecoID = effect,
        PosX = place.X,
        PosY = place.Y,
        MapCode = near.Ground.Land.Code,
        StartTicks = life.Clock,
        OwnerID = near.ID,
        MaxLiveTicks = (int)time.TotalMilliseconds
    };

    private void Strike(Monster beast, Hero hero, Skill skill)
    {
        var now = life.Now;
        if (skill.ValueOf(AbilityKeyword.Hit) is > 0 and var blow) fights.Hit(beast, hero, blow, skill.ID);
        else fights.ShowHit(beast, hero, skill.ID);
        if (skill.ValueOf(AbilityKeyword.Crush) is > 0 and var share)
        {
            if (share >= Great) hero.Ground.Blame(hero, Dungeons.Struck);
            share *= Force(beast, hero) / hero.Raised(Combat.StrongerDefence, now);
            var crush = hero.MaxLife * share;
            fights.Hurt(beast, hero, (int)Math.Max(crush / 5, crush - hero.Strength.MagicDefence.Draw(life.Chance)), Combat.DoubleBlow);
        }
        if (!hero.IsAlive)
            return;
        if (skill.ValueOf(AbilityKeyword.Throw) is not 0 and var far) Throw(beast, hero, far * 100);
        if (skill.ValueOf(AbilityKeyword.Hold) is > 0 and var seconds) fights.Hold(hero, seconds, skill.ID);
    }

    /// <summary>What a great blow still is to somebody of his level.</summary>
    private static double Force(Monster beast, Hero hero) => Math.Clamp(1 + (beast.Level - hero.Level) * Outgrown, LeastOfIt, MostOfIt);

    /// <summary>Away from the monster, or with less than nothing to its feet.</summary>
    private void Throw(Monster beast, Hero hero, double far)
    {
        var from = beast.At(life.Now);
        var at = hero.At(life.Now);
        var away = Math.Max(1, from.To(at));
        far = Math.Max(far, beast.Kind.Distance - away);
        var end = Combat.LastFree(hero.Ground.Land, at, new Position(at.X + (int)((at.X - from.X) * far / away), at.Y + (int)((at.Y - from.Y) * far / away)), Math.Abs(far));
        hero.Put(end, life.Now);
        hero.Ground.TellAll(hero, CMD_SPR_BUMP, $"{hero.ID}:{end.X}:{end.Y}:{hero.Direction}:{ThrownBack}:0:0.3:0");
    }

    private void Rush(Monster beast, Position end)
    {
        var time = (int)RushTime.TotalMilliseconds;
        beast.Ground.TellAll(beast, CMD_MONSTER_SPRINT, new MonsterPushed { RoleID = beast.ID, Dir = beast.Direction, X = end.X, Y = end.Y, moveMS = time, skillMS = time + 300 });
        beast.Stand(end, beast.Direction, life.Now);
    }

    /// <summary>A common one calls no others to a hero who has enough about him.</summary>
    private static int RoomForHelpers(Monster beast) => beast.Kind.IsGreat ? MostHelpers : MostHunters - beast.Ground.Beasts.Count(other => other.Prey == beast.Prey);

    private void Call(Monster beast, int kind)
    {
        if (life.Atlas.Kinds.TryGetValue(kind, out var other) && beast.Ground.Beasts.Count(one => one.Kind == other && one.Caller == beast) < MostHelpers)
            life.Settle(other, beast.Ground, new Spawn(kind, beast.At(life.Now), 0, 300), beast);
    }

    /// <summary>Those whom it has called go when it is dead, or whole again.</summary>
    public void SendAway(Monster beast)
    {
        foreach (var helper in beast.Ground.Beasts.Where(one => one.Caller == beast).ToList())
        {
            Break(helper);
            beast.Ground.Remove(helper);
        }
    }

    private void GetOutOfBreath(Monster beast, int seconds)
    {
        beast.HeldUntil = life.Now + TimeSpan.FromSeconds(seconds);
        beast.Lasting.Begin(RoleStatusIDs.Stunned, seconds);
    }

    private void Act(Monster beast, int action, Position aim)
    {
        var here = beast.At(life.Now).Cell;
        var there = aim.Cell;
        beast.Ground.TellAll(beast, CMD_SPR_ACTTION, new SpriteActionData(beast.ID, beast.Ground.Land.Code, beast.Direction, action,
            here.X, here.Y, there.X, there.Y, beast.Direction * 45, 0, -1, beast.Prey?.ID ?? -1, 1, 0, 0));
    }
}
