using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>Heroes without a client, because their players have quit or lost their connection a moment ago. Until
/// <see cref="ReconnectWindow"/> is over, they can return to their dungeon, if its boss is not defeated.</summary>
internal sealed class DisconnectedHeroes(WorldSimulation world)
{
    private static readonly TimeSpan ReconnectWindow = TimeSpan.FromMinutes(3);

    private readonly Dictionary<int, Hero> _heroes = [];

    /// <summary>Keeps a hero for a reconnect. One who quits while dead is revived at once.</summary>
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

    /// <summary>Gives up on a hero whose time is over, or whose dungeon has closed.</summary>
    public void Expire(Hero hero)
    {
        _heroes.Remove(hero.ID);
        Loot.RemoveGraveLamp(hero);
        world.CloseIfEmpty(hero.Map);
    }

    /// <returns>The hero as he left; null if he is not in the list.</returns>
    public Hero? Reclaim(int role) => _heroes.Remove(role, out var hero) ? hero : null;

    /// <summary>Counts the other heroes of the account as quit, because the player has logged in with this one.</summary>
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

    /// <summary>Returns the transfer back into the hero's dungeon; null if he cannot return to one.</summary>
    public MapTransfer? FindReturn(int role)
    {
        if (Find(role) is not { Map: { Dungeon: { } dungeon } map } hero)
            return null;
        var position = map.FreePositionNear(hero.PositionAt(world.Now), world.Now);
        return new MapTransfer(world.GameData.Maps[map.Data.Code], position, hero.Direction, dungeon, map);
    }
}
