namespace Dawnmere.Realms.World;

/// <summary>Gives life back to the dead.</summary>
internal static class Revival
{
    /// <summary>For so long nothing harms whoever wakes, where he fell or at a gate to which a friend has led the foe: time to step back, or to drink.</summary>
    private static readonly TimeSpan InvulnerableTime = TimeSpan.FromSeconds(3);

    /// <param name="onTheSpot">Where he fell, and not where the map wakes him.</param>
    public static void Revive(Hero hero, bool onTheSpot, TimeSpan now)
    {
        if (hero.IsAlive)
            return;
        var mapData = hero.Map.Data;
        var position = onTheSpot ? hero.PositionAt(now) : hero.Map.FreePositionNear(mapData.RespawnPosition, now);
        (hero.Life, hero.Data.MagicV, hero.StunnedUntil, hero.InvulnerableUntil) = (hero.MaxLife, hero.Data.MaxMagicV, default,
            now + InvulnerableTime);
        hero.MoveByServer(position, now);
        Loot.RemoveGraveLamp(hero);
        // Nobody sees one who is away.
        if (hero.Map.Find(hero.ID) != hero)
            return;
        hero.Map.Broadcast(hero, CMD_SPR_REALIVE, new MonsterRealiveData
        { RoleID = hero.ID, PosX = position.X, PosY = position.Y, Direction = hero.Direction, ToMapCode = mapData.Code });
        hero.Map.UpdateBlock(hero, now);
    }
}
