namespace Dawnmere.Game;

// Selects the character that the leader heals automatically.
public static partial class UIGlobal
{
    private const int InfamousPKPoints = 200;
    private const int AboveFullLife = 200;

    /// <summary>Returns the leader, his companion, or a friend in range: the one with the lowest percentage of life. If it is equal, the
    /// leader comes first, then his companion.</summary>
    public static GSprite? GetLeastBloodSpriteFromAround(int skillID)
    {
        if (Global.Data.roleData is not { } role)
            return null;
        GSprite? leader = null, hero = null, friend = null;
        var lowestPercent = AboveFullLife;
        var at = Global.Data.GameScene?.Leader?.Coordinate;
        var range = ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } skill
            ? Math.Max(skill.AutoLockDistance, skill.AttackDistance) : int.MaxValue;
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            if (sprite.VLife <= 0)
                continue;
            if (sprite.SpriteType == GSpriteTypes.Leader)
                leader = sprite;
            else if (sprite.SpriteType == GSpriteTypes.Hero && sprite.MasterRoleID == role.RoleID)
                hero = sprite;
            else if (sprite.SpriteType is GSpriteTypes.Other or GSpriteTypes.Hero && GetLifePercent(sprite) < lowestPercent
                && IsFriend(sprite, role) && IsInRange(sprite))
            {
                friend = sprite;
                lowestPercent = GetLifePercent(sprite);
            }
        }
        var leaderPercent = role.MaxLifeV == 0 ? 0 : (int)(role.LifeV * 100L / role.MaxLifeV);
        if (hero != null && GetLifePercent(hero) < leaderPercent)
        {
            leader = hero;
            leaderPercent = GetLifePercent(hero);
        }
        return friend != null && lowestPercent < leaderPercent ? friend : leader;

        bool IsInRange(GSprite sprite) => at is not { } here || Global.GetTwoPointDistance(here, sprite.Coordinate) <= range;
    }

    private static int GetLifePercent(GSprite sprite) => (int)(sprite.VLife * 100 / sprite.VLifeMax);

    private static bool IsFriend(GSprite sprite, RoleData leader)
    {
        var role = Global.FindRoleDataByID(sprite.SpriteType == GSpriteTypes.Hero ? sprite.MasterRoleID : sprite.RoleID);
        return (GPKModes)leader.PKMode switch
        {
            GPKModes.Normal => true,
            GPKModes.Faction => leader.HangHuiID >= 1 && role?.HangHuiID == leader.HangHuiID,
            GPKModes.Team => leader.TeamID >= 1 && role?.TeamID == leader.TeamID,
            GPKModes.Kind => role is { PKPoint: < InfamousPKPoints },
            GPKModes.TongFu_SameServer => CrossServerExpeditionUtils.IsInCrossServerMap(false) && role?.ServerID >= leader.ServerID,
            _ => false,
        };
    }
}
