namespace Dawnmere.Realms.World;

/// <summary>Gives life back to the dead.</summary>
internal static class Revival
{
    /// <summary>For so long nothing harms whoever wakes, where he fell or at a gate to which a friend has led the foe: time to step back, or to drink.</summary>
    private static readonly TimeSpan Peace = TimeSpan.FromSeconds(3);

    /// <param name="onTheSpot">Where he fell, and not where the map wakes him.</param>
    public static void Revive(Hero hero, bool onTheSpot, TimeSpan now)
    {
        if (hero.IsAlive)
            return;
        var land = hero.Ground.Land;
        var place = onTheSpot ? hero.At(now) : hero.Ground.PlaceFor(land.Awakening, now);
        (hero.Life, hero.Data.MagicV, hero.HeldUntil, hero.SafeUntil) = (hero.MaxLife, hero.Data.MaxMagicV, default, now + Peace);
        hero.Put(place, now);
        Loot.Forget(hero);
        // Nobody sees one who is away.
        if (hero.Ground.Find(hero.ID) != hero)
            return;
        hero.Ground.TellAll(hero, CMD_SPR_REALIVE, new MonsterRealiveData
        { RoleID = hero.ID, PosX = place.X, PosY = place.Y, Direction = hero.Direction, ToMapCode = land.Code });
        hero.Ground.Follow(hero, now);
    }
}
