namespace Dawnmere.Realms.World;

/// <summary>A monster's aggro list: the heroes who fight it, their allies, and how much damage each hero has dealt.</summary>
/// <param name="summoner">The list of the summoner. Minions share its threat, but track their own damage.</param>
internal sealed class AggroList(AggroList? summoner, bool isDungeon)
{
    private readonly Dictionary<Hero, int> _damage = [];

    /// <summary>Damage that each hero had dealt before the two became allies in this fight.</summary>
    private readonly Dictionary<(int Fighter, int Friend), int> _damageBeforeAlliance = [];

    /// <summary>IDs of the heroes that died while they were in this monster's damage list, whatever killed them. Includes earlier
    /// fights.</summary>
    private readonly HashSet<int> _defeated = [];

    /// <summary>Damage by each hero since he last joined the fight, minus the life drained from him.</summary>
    private readonly Dictionary<Hero, int> _threat = summoner?._threat ?? [];

    /// <summary>Damage that each hero has dealt and the monster has not healed. Includes dead heroes and those that have left.</summary>
    public IReadOnlyDictionary<Hero, int> Damage => _damage;

    /// <summary>True from when the first hero joins the fight until the monster is back and healed.</summary>
    public bool IsInCombat => _damage.Count > 0;

    /// <summary>The heroes who are fighting now, whether the monster can reach them or not.</summary>
    public IReadOnlyDictionary<Hero, int> Threat => _threat;

    public Hero? TopThreat => _threat.Count > 0 ? _threat.MaxBy(static entry => entry.Value).Key : null;

    /// <summary>Adds a hero to the fight without counting any damage.</summary>
    public void Join(Hero hero) => AddDamage(hero, 0);

    public void AddDamage(Hero attacker, int damage)
    {
        _damage[attacker] = _damage.GetValueOrDefault(attacker) + damage;
        _threat[attacker] = _threat.GetValueOrDefault(attacker) + damage;
    }

    /// <summary>Lets a hero share credit with each of his teammates from now on, even if they leave the team later. A dead or disconnected
    /// teammate is only included if he died while he was in this monster's damage list. Teammates are not linked with each other.</summary>
    public void LinkAllies(Hero hero, IEnumerable<Hero> allies)
    {
        foreach (var ally in allies.Where(ally => ally.IsAliveOnMap || _defeated.Contains(ally.ID)))
        {
            _damageBeforeAlliance.TryAdd((hero.ID, ally.ID), _damage.GetValueOrDefault(hero));
            _damageBeforeAlliance.TryAdd((ally.ID, hero.ID), _damage.GetValueOrDefault(ally));
        }
    }

    public bool AreAllies(Hero one, Hero other) => isDungeon || one.ID == other.ID || _damageBeforeAlliance.ContainsKey((one.ID, other.ID));

    /// <summary>Returns the damage by a fighter that counts for an ally: only what he has dealt since they became allies.</summary>
    public int DamageFor(Hero ally, Hero fighter)
    {
        if (!AreAllies(fighter, ally))
            return 0;
        var before = isDungeon || fighter.ID == ally.ID ? 0 : _damageBeforeAlliance[(fighter.ID, ally.ID)];
        return _damage.GetValueOrDefault(fighter) - before;
    }

    /// <summary>Returns how much life the monster may drain from a hero, and lowers the hero's threat by it. This is never more than his
    /// threat, or a weak hero would heal the monster more than he hurts it.</summary>
    public int ReduceThreat(Hero enemy, int max)
    {
        var life = Math.Min(max, _threat.GetValueOrDefault(enemy));
        if (life > 0) _threat[enemy] -= life;
        return life;
    }

    /// <summary>Reduces all damage when the monster heals. Otherwise an early attacker would get most of the credit for a kill that others
    /// made.</summary>
    /// <param name="remaining">The share of the damage that remains.</param>
    public void ScaleDamage(double remaining)
    {
        ScaleDamage(_damage, remaining);
        ScaleDamage(_damageBeforeAlliance, remaining);
    }

    private static void ScaleDamage<T>(Dictionary<T, int> damages, double remaining) where T : notnull
    {
        foreach (var (key, damage) in damages.ToList()) damages[key] = (int)(damage * remaining);
    }

    /// <returns>False if the hero was not fighting this monster.</returns>
    public bool RemoveDefeated(Hero hero)
    {
        if (_damage.ContainsKey(hero)) _defeated.Add(hero.ID);
        return _threat.Remove(hero);
    }

    /// <summary>Ends the fight for everyone, but keeps the damage for the rewards.</summary>
    public void ClearThreat() => _threat.Clear();

    public void RemoveAbsent()
    {
        foreach (var hero in _threat.Keys)
            if (!hero.IsAliveOnMap) _threat.Remove(hero);
    }

    /// <summary>Transfers damage and threat to the new object of a hero after his return to the map.</summary>
    public void ReplaceReturning(Hero hero)
    {
        foreach (var known in new[] { _damage, _threat })
            if (known.Keys.FirstOrDefault(one => one.ID == hero.ID) is { } before && known.Remove(before, out var damage))
                known.Add(hero, damage);
    }

    public void Reset()
    {
        _damage.Clear();
        _damageBeforeAlliance.Clear();
        _threat.Clear();
    }
}
