/*
 * Decides whether one sprite may attack another. IsOpposition rules out the dead and passes on to
 * _IsOpposition, which judges monsters by their configuration row and other players by map, level
 * and PK mode. GetPKNeedLevel supplies the level limit and caches it for later calls.
 */
namespace ZaVidaRideva.GameEngine.Logic;

// Who may be attacked.
public static partial class Global
{
    private const int PeacefulCamps = 2, OwnersPet = 1001, Beast = 1003, Skeleton = 1004, Convoy = 1889, MostPKLevel = 50, NoFightsOfRoles = 2;

    private static int m_PKNeedLevel = -1;

    public static int GetPKNeedLevel()
    {
        // A negative setting is not kept: it is read again on the next call, and 50 is returned
        // meanwhile.
        if (m_PKNeedLevel < 0) m_PKNeedLevel = (int)ConfigSystemParam.GetSystemParamIntByName("ConstPKNeedLevel");
        return m_PKNeedLevel < 0 ? MostPKLevel : m_PKNeedLevel;
    }

    public static bool IsOpposition(GSprite? me, GSprite? obj, bool safeRegion, int mapPKMode) =>
        me is { IsDeath: false } && obj is { IsDeath: false } && _IsOpposition(me, obj, mapPKMode);

    /// <summary>Monsters by their row; roles where and when one may fight them.</summary>
    public static bool _IsOpposition(GSprite me, GSprite? obj, int mapPKMode)
    {
        if (obj == null || obj == me || obj.SpriteType == GSpriteTypes.NPC || obj.VLife <= 0 || Data.roleData is not { } role)
            return false;
        // Beast, Skeleton and Convoy skip this branch and fail the next test, as they are not of
        // type Other. For the rest, camps 0 and 1 are peaceful, and camp 2 only with Select 2 or
        // 3.
        if (obj.SpriteType == GSpriteTypes.Monster && (int)obj.MonsterType is not (Beast or Skeleton or Convoy))
            return Data.SystemMonsters.TryGetValue(obj.RoleID, out var monster) && ConfigMonsters.GetMonsterXmlNodeByID(obj.ExtensionID) is { } row
                && !(row.Camp is >= 0 and < PeacefulCamps || row is { Camp: PeacefulCamps, Select: 2 or 3 })
                && (MonsterTypes)row.MonsterType is not (MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime) && row.MonsterType != OwnersPet && monster.MasterRoleID != role.RoleID;
        if (obj.SpriteType != GSpriteTypes.Other || mapPKMode == NoFightsOfRoles || role.Level < GetPKNeedLevel() || !Data.OtherRoles.TryGetValue(obj.RoleID, out var other)
            || other.Level + other.ChangeLifeCount * changelifemultiplier < GetPKNeedLevel())
            return false;
        // The mode comes from me, but guild and team from the player's role data. Without a guild
        // or team of his own, everyone counts as a stranger.
        return me.PKMode switch
        {
            GPKModes.Whole => true,
            GPKModes.Faction => role.HangHuiID <= 0 || other.HangHuiID != role.HangHuiID,
            GPKModes.Team => role.TeamID <= 0 || other.TeamID != role.TeamID,
            _ => false,
        };
    }
}
