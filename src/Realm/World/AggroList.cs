namespace Dawnmere.Realms.World;

/// <summary>Whose fight a monster is: who fights it, who does so together, and what each has done to it.</summary>
/// <param name="caller">That of whoever has called it. They have the same foes, but each its own wounds.</param>
internal sealed class AggroList(AggroList? caller, bool isDungeon)
{
    private readonly Dictionary<Hero, int> _wounds = [];

    /// <summary>What each had done to it before he fought it beside another one.</summary>
    private readonly Dictionary<(int Fighter, int Friend), int> _pairs = [];

    /// <summary>Who has fought it and fallen, also before it was last whole.</summary>
    private readonly HashSet<int> _fallen = [];

    /// <summary>How much each has hurt it since he last fell, less what it has drunk from him.</summary>
    private readonly Dictionary<Hero, int> _foes = caller?._foes ?? [];

    /// <summary>What each role has done to it that has not healed, also those who have fallen or left.</summary>
    public IReadOnlyDictionary<Hero, int> Wounds => _wounds;

    /// <summary>Somebody has struck it since it was last whole.</summary>
    public bool HasBegun => _wounds.Count > 0;

    /// <summary>Who fights it now, whoever of them it can reach.</summary>
    public IReadOnlyDictionary<Hero, int> Foes => _foes;

    /// <summary>Who has hurt it most.</summary>
    public Hero? Worst => _foes.Count > 0 ? _foes.MaxBy(static foe => foe.Value).Key : null;

    public void Feel(Hero attacker, int damage)
    {
        _wounds[attacker] = _wounds.GetValueOrDefault(attacker) + damage;
        _foes[attacker] = _foes.GetValueOrDefault(attacker) + damage;
    }

    /// <summary>Somebody fights it beside his friends: what they do from now on they do together, whatever becomes of their team before it falls. Who lies
    /// there is one of them if he has fought it before. Friends of one of them who come later have no part in what the others do.</summary>
    public void Unite(Hero hero, IEnumerable<Hero> friends)
    {
        foreach (var friend in friends.Where(friend => friend.IsThere || _fallen.Contains(friend.ID)))
        {
            _pairs.TryAdd((hero.ID, friend.ID), _wounds.GetValueOrDefault(hero));
            _pairs.TryAdd((friend.ID, hero.ID), _wounds.GetValueOrDefault(friend));
        }
    }

    public bool AreTogether(Hero one, Hero other) => isDungeon || one.ID == other.ID || _pairs.ContainsKey((one.ID, other.ID));

    /// <summary>What a fighter has done to it for himself, or since a friend has stood by him.</summary>
    public int DoneFor(Hero friend, Hero fighter)
    {
        if (!AreTogether(fighter, friend))
            return 0;
        var before = isDungeon || fighter.ID == friend.ID ? 0 : _pairs[(fighter.ID, friend.ID)];
        return _wounds.GetValueOrDefault(fighter) - before;
    }

    /// <summary>Nobody gives it more than he has taken from it: else he would do his friends harm by being there.</summary>
    /// <returns>What it gets.</returns>
    public int GiveBack(Hero foe, int most)
    {
        var life = Math.Min(most, _foes.GetValueOrDefault(foe));
        if (life > 0) _foes[foe] -= life;
        return life;
    }

    /// <summary>A wound that has healed is no part of the victory: else whoever wins at last has done little beside him who has fought it for longer.</summary>
    /// <param name="left">The share of each that has not.</param>
    public void Fade(double left)
    {
        Fade(_wounds, left);
        Fade(_pairs, left);
    }

    private static void Fade<T>(Dictionary<T, int> done, double left) where T : notnull
    {
        foreach (var (who, damage) in done.ToList()) done[who] = (int)(damage * left);
    }

    /// <summary>He has fallen, and fights it no more.</summary>
    /// <returns>Whether he had: somewhere on this land strangers fall all the time.</returns>
    public bool Drop(Hero hero)
    {
        if (_wounds.ContainsKey(hero)) _fallen.Add(hero.ID);
        return _foes.Remove(hero);
    }

    /// <summary>Nobody fights it any more, but what they have done is not forgotten.</summary>
    public void Rest() => _foes.Clear();

    public void DropWhoIsGone()
    {
        foreach (var hero in _foes.Keys)
            if (!hero.IsThere) _foes.Remove(hero);
    }

    /// <summary>Somebody who had left, or whose line was broken, is there again: what he has done still counts.</summary>
    public void Recognise(Hero hero)
    {
        foreach (var known in new[] { _wounds, _foes })
            if (known.Keys.FirstOrDefault(one => one.ID == hero.ID) is { } before && known.Remove(before, out var damage)) known.Add(hero, damage);
    }

    /// <summary>It is whole.</summary>
    public void End()
    {
        _wounds.Clear();
        _pairs.Clear();
        _foes.Clear();
    }
}
