using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>Who has left the realm a moment ago, or has lost his line, as he was there. For a while he can come back to where he is: the dungeon around him stays
/// as it is, and who had fallen lies there.</summary>
internal sealed class DisconnectedHeroes(WorldSimulation world)
{
    private static readonly TimeSpan ReconnectWindow = TimeSpan.FromMinutes(3);

    private readonly Dictionary<int, Hero> _heroes = [];

    /// <summary>Only who goes of his own will wakes at once.</summary>
    public void Add(Hero hero)
    {
        world.Combat.Abilities.ResolveFor(hero);
        if (hero.Session.HasQuit) Revival.Revive(hero, onTheSpot: false, world.Now);
        if (!hero.Map.AllowsReturn)
            return;
        hero.StopAt(hero.PositionAt(world.Now), hero.Direction, world.Now);
        _heroes[hero.ID] = hero;
        world.Schedule(ReconnectWindow, () =>
        {
            if (_heroes.GetValueOrDefault(hero.ID) == hero) Expire(hero);
        });
    }

    /// <summary>His time is over, or that of the dungeon in which he was. Who lay there wakes elsewhere when he comes back.</summary>
    public void Expire(Hero hero)
    {
        _heroes.Remove(hero.ID);
        Loot.RemoveGraveLamp(hero);
        world.CloseIfEmpty(hero.Map);
    }

    /// <summary>He is back.</summary>
    /// <returns>As he was when he left.</returns>
    public Hero? Reclaim(int role) => _heroes.Remove(role, out var hero) ? hero : null;

    /// <summary>Whoever comes as another hero has left the first one of his own will.</summary>
    public void QuitOtherHeroesOf(ClientSession session)
    {
        foreach (var other in _heroes.Values.Where(other => other.Session.Account == session.Account && !other.Session.HasQuit))
        {
            other.Session.HasQuit = true;
            Revival.Revive(other, onTheSpot: false, world.Now);
            other.SavePosition(world.Now);
        }
    }

    public Hero? Find(int role) => _heroes.GetValueOrDefault(role) is { Map.AllowsReturn: true } hero ? hero : null;

    public IEnumerable<Hero> OnMap(MapInstance map) => _heroes.Values.Where(hero => hero.Map == map);

    /// <summary>Back into the dungeon that a role was in; null when there is none, or no more.</summary>
    public MapTransfer? FindReturn(int role) => Find(role) is { Map: { Dungeon: { } dungeon } map } hero
        ? new MapTransfer(world.GameData.Maps[map.Data.Code], map.FreePositionNear(hero.PositionAt(world.Now), world.Now), hero.Direction,
        dungeon, map) : null;
}
