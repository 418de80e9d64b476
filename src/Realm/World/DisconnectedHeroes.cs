using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>Who has left the realm a moment ago, or has lost his line, as he was there. For a while he can come back to where he is: the dungeon around him stays
/// as it is, and who had fallen lies there.</summary>
internal sealed class DisconnectedHeroes(WorldSimulation life)
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    private readonly Dictionary<int, Hero> _heroes = [];

    /// <summary>Only who goes of his own will wakes at once.</summary>
    public void Expect(Hero hero)
    {
        life.Fights.Tricks.Settle(hero);
        if (hero.Visitor.HasQuit) Revival.Revive(hero, onTheSpot: false, life.Now);
        if (!hero.Ground.IsOpen)
            return;
        hero.Stand(hero.At(life.Now), hero.Direction, life.Now);
        _heroes[hero.ID] = hero;
        life.After(Patience, () =>
        {
            if (_heroes.GetValueOrDefault(hero.ID) == hero) GiveUp(hero);
        });
    }

    /// <summary>His time is over, or that of the dungeon in which he was. Who lay there wakes elsewhere when he comes back.</summary>
    public void GiveUp(Hero hero)
    {
        _heroes.Remove(hero.ID);
        Loot.Forget(hero);
        life.Close(hero.Ground);
    }

    /// <summary>He is back.</summary>
    /// <returns>As he was when he left.</returns>
    public Hero? Take(int role) => _heroes.Remove(role, out var hero) ? hero : null;

    /// <summary>Whoever comes as another hero has left the first one of his own will.</summary>
    public void LeaveOthersOf(ClientSession visitor)
    {
        foreach (var other in _heroes.Values.Where(other => other.Visitor.Account == visitor.Account && !other.Visitor.HasQuit))
        {
            other.Visitor.HasQuit = true;
            Revival.Revive(other, onTheSpot: false, life.Now);
            other.Save(life.Now);
        }
    }

    public Hero? Find(int role) => _heroes.GetValueOrDefault(role) is { Ground.IsOpen: true } hero ? hero : null;

    public IEnumerable<Hero> From(MapInstance ground) => _heroes.Values.Where(hero => hero.Ground == ground);

    /// <summary>Back into the dungeon that a role was in; null when there is none, or no more.</summary>
    public MapTransfer? WayBack(int role) => Find(role) is { Ground: { Dungeon: { } dungeon } ground } hero
        ? new MapTransfer(life.Atlas.Lands[ground.Land.Code], ground.PlaceFor(hero.At(life.Now), life.Now), hero.Direction, dungeon, ground) : null;
}
