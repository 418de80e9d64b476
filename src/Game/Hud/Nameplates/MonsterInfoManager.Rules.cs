namespace Dawnmere.Game;

// What monsters show by their kind.
public sealed partial class MonsterInfoManager
{
    /// <summary>Its life is always in sight.</summary>
    public static bool IsMustShowBar(MonsterTypes type) => type.IsEliteOrBoss() || IsReplaceRoleName(type);

    public static bool IsMustShowName(MonsterTypes type) => IsReplaceRoleName(type);

    /// <summary>It has the name of its master above its own.</summary>
    public static bool IsReplaceRoleName(MonsterTypes type) =>
        type is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou or MonsterTypes.FakePlayer;

    /// <summary>Everybody shall read what it is, or whose.</summary>
    internal static bool HasImportantName(GSprite sprite) => IsMustShowBar(sprite.MonsterType) || sprite.NameOnlyPlate != null
        || sprite.MonsterType is MonsterTypes.ShenLongZhu or MonsterTypes.SV_HuaChe or MonsterTypes.EscortTarget or MonsterTypes.EscortClubTarget or MonsterTypes.HJWangDuFlag;

    /// <summary>Nobody shall know whose it is.</summary>
    public static bool IsHideRoleName(GSprite sprite) =>
        sprite.MonsterType is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou && sprite.MasterRoleID != Global.Data.RoleID
        && (Global.CurrentSceneUIClass is SceneUIClasses.Battle or SceneUIClasses.PKKing or SceneUIClasses.RaidersLostVault
        || Global.IsUniformShapeMap());

    /// <summary>It is no foe: it has no life to show, and the name of somebody peaceful.</summary>
    internal static bool IsGatherable(MonsterTypes type) => type is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime;

    /// <summary>It does not tell when it goes.</summary>
    public static bool IsHideTime(GSprite sprite) =>
        sprite.MonsterType is MonsterTypes.Boss or MonsterTypes.CaiJiByTime or MonsterTypes.ShuiJing
            || IsReplaceRoleName(sprite.MonsterType);
}
