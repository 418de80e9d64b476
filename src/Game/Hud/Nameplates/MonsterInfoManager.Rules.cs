namespace Dawnmere.Game;

// What the nameplate of each monster type shows.
public sealed partial class MonsterInfoManager
{
    /// <summary>Whether the life bar is always visible.</summary>
    public static bool IsMustShowBar(MonsterTypes type) => type.IsEliteOrBoss() || IsReplaceRoleName(type);

    public static bool IsMustShowName(MonsterTypes type) => IsReplaceRoleName(type);

    /// <summary>Whether the name of the monster's owner is shown above its own.</summary>
    public static bool IsReplaceRoleName(MonsterTypes type) =>
        type is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou or MonsterTypes.FakePlayer;

    /// <summary>Whether the name is important for all players, for example because it names the monster's owner.</summary>
    internal static bool HasImportantName(GSprite sprite) => IsMustShowBar(sprite.MonsterType) || sprite.NameOnlyPlate != null
        || HasServerName(sprite.MonsterType);

    /// <summary>Whether the name contains texts from the server, such as the owner.</summary>
    internal static bool HasServerName(MonsterTypes type) => type is MonsterTypes.ShenLongZhu or MonsterTypes.SV_HuaChe
        or MonsterTypes.EscortTarget or MonsterTypes.EscortClubTarget or MonsterTypes.HJWangDuFlag;

    /// <summary>Whether the names of the monster and its owner stay secret on this map.</summary>
    public static bool IsHideRoleName(GSprite sprite) =>
        sprite.MonsterType is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou && sprite.MasterRoleID != Global.Data.RoleID
        && (Global.CurrentSceneUIClass is SceneUIClasses.Battle or SceneUIClasses.PKKing or SceneUIClasses.RaidersLostVault
        || Global.IsUniformShapeMap());

    /// <summary>Whether the monster is something to gather and no enemy. It then has no life bar and a peaceful name colour.</summary>
    internal static bool IsGatherable(MonsterTypes type) => type is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime;

    /// <summary>Whether the remaining time of the monster is hidden.</summary>
    public static bool IsHideTime(GSprite sprite) =>
        sprite.MonsterType is MonsterTypes.Boss or MonsterTypes.CaiJiByTime or MonsterTypes.ShuiJing
            || IsReplaceRoleName(sprite.MonsterType);
}
