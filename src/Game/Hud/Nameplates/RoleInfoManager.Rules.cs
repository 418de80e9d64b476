namespace Dawnmere.Game;

// What nobody may see, by the kind of map and of role.
public sealed partial class RoleInfoManager
{
    /// <summary>Fights in which everybody is a stranger.</summary>
    private static bool IsAnonymousMap =>
        Global.CurrentSceneUIClass is SceneUIClasses.Battle or SceneUIClasses.PKKing or SceneUIClasses.RaidersLostVault
            || Global.IsUniformShapeMap();

    private static bool HidesTitles =>
        Global.CurrentSceneUIClass is SceneUIClasses.HuanYingSiYuan or SceneUIClasses.MoRiJudge or SceneUIClasses.KFShouHuGongZhu
        or SceneUIClasses.XingHeHuiLang or SceneUIClasses.Nightmare or SceneUIClasses.RobMap or SceneUIClasses.SparFuBen or SceneUIClasses.KFXuHuanFuBen;

    private static bool IsTowerMap => Global.CurrentSceneUIClass == SceneUIClasses.KFHuYueTa;

    /// <summary>Titles wait: whoever stands before a great foe has his own just before its face.</summary>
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

    /// <summary>A grave, a dead boss or a vein of ore: they have a time at most.</summary>
    private static bool IsRemains(GSprite sprite) =>
        sprite.FakeRoleType is FakeRoleTypes.MuBei or FakeRoleTypes.DeadBody or FakeRoleTypes.BaoKuang;
}
