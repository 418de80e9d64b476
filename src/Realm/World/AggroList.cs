namespace Dawnmere.Realms.World;

/// <summary>Whose fight a monster is: who fights it, who does so together, and what each has done to it.</summary>
/// <param name="summoner">That of whoever has called it. They have the same foes, but each its own wounds.</param>
internal sealed class AggroList(AggroList? summoner, bool isDungeon)
{
    private readonly Dictionary<Hero, int> _damage = [];

    /// <summary>What each had done to it before he fought it beside another one.</summary>
    private readonly Dictionary<(int Fighter, int Friend), int> _damageBeforeAlliance = [];

    /// <summary>Who has fought it and fallen, also before it was last whole.</summary>
    private readonly HashSet<int> _defeated = [];

    /// <summary>How much each has hurt it since he last fell, less what it has drunk from him.</summary>
    private readonly Dictionary<Hero, int> _threat = summoner?._threat ?? [];

    /// <summary>What each role has done to it that has not healed, also those who have fallen or left.</summary>
    public IReadOnlyDictionary<Hero, int> Damage => _damage;

    /// <summary>Somebody has struck it since it was last whole.</summary>
    public bool IsInCombat => _damage.Count > 0;

    /// <summary>Who fights it now, whoever of them it can reach.</summary>
    public IReadOnlyDictionary<Hero, int> Threat => _threat;

    /// <summary>Who has hurt it most.</summary>
    public Hero? TopThreat => _threat.Count > 0 ? _threat.MaxBy(static entry => entry.Value).Key : null;

    public void AddDamage(Hero attacker, int damage)
    {
        _damage[attacker] = _damage.GetValueOrDefault(attacker) + damage;
        _threat[attacker] = _threat.GetValueOrDefault(attacker) + damage;
    }

    /// <summary>Somebody fights it beside his friends: what they do from now on they do together, whatever becomes of their team before it falls. Who lies
    /// there is one of them if he has fought it before. Friends of one of them who come later have no part in what the others do.</summary>
    public void LinkAllies(Hero hero, IEnumerable<Hero> allies)
    {
        foreach (var ally in allies.Where(ally => ally.IsAliveOnMap || _defeated.Contains(ally.ID)))
        {
            _damageBeforeAlliance.TryAdd((hero.ID, ally.ID), _damage.GetValueOrDefault(hero));
            _damageBeforeAlliance.TryAdd((ally.ID, hero.ID), _damage.GetValueOrDefault(ally));
        }
    }

    public bool AreAllies(Hero one, Hero other) => isDungeon || one.ID == other.ID || _damageBeforeAlliance.ContainsKey((one.ID, other.ID));

    /// <summary>What a fighter has done to it for himself, or since a friend has stood by him.</summary>
    public int DamageFor(Hero ally, Hero fighter)
    {
        if (!AreAllies(fighter, ally))
            return 0;
        var before = isDungeon || fighter.ID == ally.ID ? 0 : _damageBeforeAlliance[(fighter.ID, ally.ID)];
        return _damage.GetValueOrDefault(fighter) - before;
    }

    /// <summary>Nobody gives it more than he has taken from it: else he would do his friends harm by being there.</summary>
    /// <returns>What it gets.</returns>
    public int ReduceThreat(Hero enemy, int max)
    {
        var life = Math.Min(max, _threat.GetValueOrDefault(enemy));
        if (life > 0) _threat[enemy] -= life;
        return life;
    }

    /// <summary>A wound that has healed is no part of the victory: else whoever wins at last has done little beside him who has fought it for longer.</summary>
    /// <param name="remaining">The share of each that has not.</param>
    public void ScaleDamage(double remaining)
    {
        ScaleDamage(_damage, remaining);
        ScaleDamage(_damageBeforeAlliance, remaining);
    }

    private static void ScaleDamage<T>(Dictionary<T, int> done, double remaining) where T : notnull
    {
        foreach (var (who, damage) in done.ToList()) done[who] = (int)(damage * remaining);
    }

    /// <summary>He has fallen, and fights it no more.</summary>
    /// <returns>Whether he had: somewhere on this land strangers fall all the time.</returns>
    public bool RemoveDefeated(Hero hero)
    {
        if (_damage.ContainsKey(hero)) _defeated.Add(hero.ID);
        return _threat.Remove(hero);
    }

    /// <summary>Nobody fights it any more, but what they have done is not forgotten.</summary>
    public void ClearThreat() => _threat.Clear();

    public void RemoveAbsent()
    {
        foreach (var hero in _threat.Keys)
            if (!hero.IsAliveOnMap) _threat.Remove(hero);
    }

    /// <summary>Somebody who had left, or whose line was broken, is there again: what he has done still counts.</summary>
    public void ReplaceReturning(Hero hero)
    {
        foreach (var known in new[] { _damage, _threat })
            if (known.Keys.FirstOrDefault(one => one.ID == hero.ID) is { } before && known.Remove(before, out var damage))
                known.Add(hero, damage);
    }

    /// <summary>It is whole.</summary>
    public void Reset()
    {
        _damage.Clear();
        _damageBeforeAlliance.Clear();
        _threat.Clear();
    }
}
