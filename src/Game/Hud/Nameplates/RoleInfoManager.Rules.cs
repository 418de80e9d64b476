namespace Dawnmere.Game;

// Which parts of a nameplate are hidden, by map and character type.
public sealed partial class RoleInfoManager
{
    /// <summary>Whether other players are anonymous on this map.</summary>
    private static bool IsAnonymousMap =>
        Global.CurrentSceneUIClass is SceneUIClasses.Battle or SceneUIClasses.PKKing or SceneUIClasses.RaidersLostVault
            || Global.IsUniformShapeMap();

    private static bool HidesTitles =>
        Global.CurrentSceneUIClass is SceneUIClasses.HuanYingSiYuan or SceneUIClasses.MoRiJudge or SceneUIClasses.KFShouHuGongZhu
            or SceneUIClasses.XingHeHuiLang or SceneUIClasses.Nightmare or SceneUIClasses.RobMap or SceneUIClasses.SparFuBen
            or SceneUIClasses.KFXuHuanFuBen;

    private static bool IsTowerMap => Global.CurrentSceneUIClass == SceneUIClasses.KFHuYueTa;

    /// <summary>Whether titles are hidden during a boss fight, because they would cover the boss's face.</summary>
    private static bool IsBossFight => Global.Data.GameScene?.Targets.FoughtBoss != null;

    public bool IsHideAchievement(GSprite sprite) => HidesTitles || IsTowerMap || IsAnonymousMap || IsRemains(sprite);

    public bool IsHideAlly(GSprite sprite) => IsHideAchievement(sprite);

    public bool IsHideLiLianTitle(GSprite sprite) => IsTowerMap || IsAnonymousMap || IsRemains(sprite);

    public bool IsHideAlliance(GSprite sprite) => IsAnonymousMap || IsRemains(sprite) || sprite.SpriteType == GSpriteTypes.Hero;

    public bool IsHideTeam(GSprite sprite) => IsAnonymousMap || IsRemains(sprite);

    public bool IsHideGuanYinTitle(GSprite sprite) => IsAnonymousMap || IsRemains(sprite);

    public bool IsHideName(GSprite sprite) => false;

    public bool IsHideBuffer(GSprite sprite) => Global.CurrentSceneUIClass != SceneUIClasses.Battle;

    public bool IsHideFangHu(GSprite sprite) => IsRemains(sprite) || sprite.SpriteType == GSpriteTypes.Hero;

    public bool IsHideGM(GSprite sprite) =>
        Global.CurrentSceneUIClass is SceneUIClasses.RaidersLostVault or SceneUIClasses.PKKing || IsRemains(sprite);

    public bool IsHideHp(GSprite sprite) => IsRemains(sprite);

    /// <summary>Whether this is a grave, a dead boss or an ore vein. These show only a name or a countdown.</summary>
    private static bool IsRemains(GSprite sprite) =>
        sprite.FakeRoleType is FakeRoleTypes.MuBei or FakeRoleTypes.DeadBody or FakeRoleTypes.BaoKuang;
}
