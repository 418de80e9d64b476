namespace ZaVidaRideva.GameEngine.Logic;

// Rules that decide which sprites may attack each other. Searches for enemies use them.
public static partial class Global
{
    private const int PeacefulCampCount = 2;
    private const int DefaultPKLevel = 50;
    private const int RedNameInfamy = 199;
    private const int DefenderSide = 1;

    private static int _minPKLevel = -1;

    /// <summary>Level from which players can fight each other.</summary>
    public static int GetPKNeedLevel()
    {
        if (_minPKLevel < 0) _minPKLevel = (int)ConfigSystemParam.GetSystemParamIntByName("ConstPKNeedLevel");
        return _minPKLevel < 0 ? DefaultPKLevel : _minPKLevel;
    }

    /// <summary>
    /// Whether <paramref name="me"/> may attack <paramref name="obj"/>. Rules of the map type and of the scripts come before the general
    /// ones.
    /// </summary>
    public static bool IsOpposition(GSprite? me, GSprite? obj, bool safeRegion, int mapPKMode) =>
        me is { IsDeath: false } && obj is { IsDeath: false } && (OppositionByScene(me, obj) ?? _IsOpposition(me, obj, mapPKMode));

    /// <summary>The general rules: monsters by their camp; players, pets and summons by level, map and PK mode.</summary>
    public static bool _IsOpposition(GSprite me, GSprite? obj, int mapPKMode)
    {
        if (obj is not { VLife: > 0, SpriteType: not GSpriteTypes.NPC } || obj == me || Data.roleData is not { } role)
            return false;
        if (obj.SpriteType == GSpriteTypes.FakeRole
            && Data.FakeRoles.GetValueOrDefault(obj.RoleID) is not { FakeRoleType: (int)FakeRoleTypes.LiXianGuaJi })
            return false;
        if (obj.MonsterType == MonsterTypes.EscortClubTarget && role.HangHuiID > 0 && obj.HangHuiID == role.HangHuiID)
            return false;
        var isSummoned = obj.MonsterType is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou;
        if ((obj.SpriteType == GSpriteTypes.Hero || isSummoned) && obj.MasterRoleID == role.RoleID)
            return false;
        if (obj.SpriteType == GSpriteTypes.Monster && !isSummoned && obj.MonsterType != MonsterTypes.EscortClubTarget)
            return IsHostileMonster(obj, role);
        if (mapPKMode == (int)MapPKModesType.NoPK || role.Level < GetPKNeedLevel() || Allegiance.Of(obj, isSummoned) is not { } side)
            return false;
        return side.IsAlwaysHostile || AllowsPKMode(me.PKMode, role, side, mapPKMode);
    }

    /// <summary>Whether a monster cannot be attacked, because its camp is peaceful.</summary>
    public static bool IsPeaceful(MonsterVO row) =>
        row.Camp is >= 0 and < PeacefulCampCount || row is { Camp: PeacefulCampCount, Select: 2 or 3 };

    private static bool IsHostileMonster(GSprite monster, RoleData role)
    {
        if (!Data.SystemMonsters.TryGetValue(monster.RoleID, out var known)
            || ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID) is not { } row)
            return false;
        if (IsPeaceful(row) || (MonsterTypes)row.MonsterType is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime or MonsterTypes.DSPetMonster)
            return false;
        var isOnHisSide = known.BattleWitchSide != 0 && known.BattleWitchSide == role.BattleWhichSide;
        return known.MasterRoleID != role.RoleID && !isOnHisSide;
    }

    private static bool AllowsPKMode(GPKModes mode, RoleData role, Allegiance side, int mapPKMode) => mode switch
    {
        GPKModes.Normal => mapPKMode > (int)MapPKModesType.NoPK,
        GPKModes.Whole => true,
        GPKModes.Faction => IsOtherGuild(role, side.Guild),
        GPKModes.Team => role.TeamID == 0 || role.TeamID != side.Team,
        GPKModes.Kind => side.Infamy > RedNameInfamy,
        GPKModes.TongFu_SameServer => CrossServerExpeditionUtils.IsInCrossServerMap(false) && role.ServerID != side.Server,
        _ => false,
    };

    /// <summary>Whether a guild is neither the player's own nor the allied one. Also true if one of the two players has no guild.</summary>
    private static bool IsOtherGuild(RoleData role, int guild)
    {
        if (guild < 1 || role.HangHuiID < 1)
            return true;
        return guild != role.HangHuiID && guild != GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.JMBHID);
    }

    /// <summary>Returns whether a sprite is an enemy by the rules of the map type, or null if there is no such rule.</summary>
    private static bool? OppositionByScene(GSprite me, GSprite obj)
    {
        if (Data.roleData is not { } role)
            return false;
        var isPlayer = obj.SpriteType == GSpriteTypes.Other;
        var isMonster = obj.SpriteType == GSpriteTypes.Monster;
        var isRole = isPlayer || obj.SpriteType == GSpriteTypes.FakeRole;
        var other = isPlayer ? Data.OtherRoles.GetValueOrDefault(obj.RoleID) : null;
        var isOtherGuild = other != null && other.HangHuiID != role.HangHuiID;
        switch (CurrentSceneUIClass)
        {
            case SceneUIClasses.Battle:
                return isPlayer ? other != null && other.BattleWhichSide != role.BattleWhichSide : OppositionOfGuard(me, obj);
            case SceneUIClasses.HuanYingSiYuan:
                return isPlayer ? other != null && other.BattleWhichSide != me.BattleWhichSide : null;
            case SceneUIClasses.LinHaiChengZhan when isMonster && obj.VSName == role.BHName:
                return false;
            case SceneUIClasses.LinHaiChengZhan or SceneUIClasses.MengZhanCaiJiCopy:
                return isPlayer ? isOtherGuild : null;
            case SceneUIClasses.WangDuCheng or SceneUIClasses.HJWangDu or SceneUIClasses.HJWangDuHG:
                return isMonster && obj.HangHuiID > 0 && obj.HangHuiID == role.HangHuiID ? false : null;
            case SceneUIClasses.RobMap when isMonster:
                return role.BattleWhichSide != DefenderSide;
            case SceneUIClasses.JingJiChang or SceneUIClasses.TianTi or SceneUIClasses.KuaFuBoss or SceneUIClasses.RaidersLostVault
                or SceneUIClasses.RobMap:
                return isRole ? true : null;
            case SceneUIClasses.PKKing:
                return isPlayer || isMonster ? true : null;
            case SceneUIClasses.Nightmare:
                return isRole || isMonster ? true : null;
            case SceneUIClasses.LoveFuBen:
                return isRole ? false : null;
            default:
                var answer = TunnelManager.Instance.UseSingle(TunnelDefine.CheckIsOpposition,
                    TunnelData.Make((int)CurrentSceneUIClass, me, obj));
                return answer.Read<bool>() ? answer.Read<bool>(1) : null;
        }
    }

    /// <summary>Returns whether a faction's guard is an enemy in the battle, or null for all other sprites.</summary>
    private static bool? OppositionOfGuard(GSprite me, GSprite obj)
    {
        if (obj.SpriteType != GSpriteTypes.Monster)
            return null;
        return obj.MonsterType switch
        {
            MonsterTypes.XianFactionGuard => me.BattleWhichSide == 2,
            MonsterTypes.MoFactionGuard => me.BattleWhichSide == 1,
            _ => null,
        };
    }

    /// <summary>Guild, team, infamy and server of a player. A pet or summon has those of its owner, but no guild (-1). Players below the PK
    /// level have no allegiance.</summary>
    private sealed record Allegiance(int Guild, int Team, int Infamy, int Server)
    {
        /// <summary>Whether the player may be attacked in every PK mode.</summary>
        public bool IsAlwaysHostile { get; private init; }

        public static Allegiance? Of(GSprite sprite, bool isSummoned)
        {
            switch (sprite.SpriteType)
            {
                case GSpriteTypes.Other:
                    var isMarkedAsEnemy = Data.OtherIDList?.Contains(sprite.RoleID) == true;
                    return OfRole(sprite.RoleID) is { } own ? own with { IsAlwaysHostile = isMarkedAsEnemy } : null;
                case GSpriteTypes.FakeRole:
                    var role = Data.FakeRoles.GetValueOrDefault(sprite.RoleID)?.MyRoleDataMini;
                    return role != null && HasPKLevel(role.Level, role.ChangeLifeCount) ? new Allegiance(-1, role.TeamID, 0, 0) : null;
                case GSpriteTypes.Hero when Data.Heros.TryGetValue(sprite.RoleID, out var companion):
                    return OfRole(companion.OwnerID) is { } master ? master with { Guild = -1 } : null;
                case GSpriteTypes.Monster when isSummoned && Data.SystemMonsters.TryGetValue(sprite.RoleID, out var monster):
                    return OfRole(monster.MasterRoleID) is { } owner ? owner with { Guild = -1 } : null;
                default:
                    return new Allegiance(sprite.MonsterType == MonsterTypes.EscortClubTarget ? sprite.HangHuiID : -1, -1, 0, 0);
            }
        }

        private static Allegiance? OfRole(int id) =>
            Data.OtherRoles.TryGetValue(id, out var role) && HasPKLevel(role.Level, role.ChangeLifeCount)
                ? new Allegiance(role.HangHuiID, role.TeamID, role.PKPoint, role.ServerID) : null;

        private static bool HasPKLevel(int level, int rebirths) => level + rebirths * changelifemultiplier >= GetPKNeedLevel();
    }
}
