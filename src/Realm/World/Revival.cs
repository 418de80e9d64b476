namespace Dawnmere.Realms.World;

internal static class Revival
{
    /// <summary>How long monsters cannot hurt a revived hero. They may wait there, so he needs time to step back or to drink a
    /// potion.</summary>
    private static readonly TimeSpan InvulnerableTime = TimeSpan.FromSeconds(3);

    /// <param name="onTheSpot">Whether the hero revives where he died, instead of at the map's respawn position.</param>
    public static void Revive(Hero hero, bool onTheSpot, TimeSpan now)
    {
        if (hero.IsAlive)
            return;
        var mapData = hero.Map.Data;
        var position = onTheSpot ? hero.PositionAt(now) : hero.Map.FreePositionNear(mapData.RespawnPosition, now);
        hero.Life = hero.MaxLife;
        hero.Data.MagicV = hero.Data.MaxMagicV;
        hero.StunnedUntil = default;
        hero.InvulnerableUntil = now + InvulnerableTime;
        hero.MoveByServer(position, now);
        Loot.RemoveGraveLamp(hero);
        // Disconnected heroes are not on the map.
        if (hero.Map.Find(hero.ID) != hero)
            return;
        hero.Map.Broadcast(hero, CMD_SPR_REALIVE, new MonsterRealiveData
        {
            RoleID = hero.ID,
            PosX = position.X,
            PosY = position.Y,
            Direction = hero.Direction,
            ToMapCode = mapData.Code,
        });
        hero.Map.UpdateViewBlock(hero, now);
    }
}
