namespace ZaVidaRideva.GameEngine.Logic;

// Maps of activities and of other servers.
public static partial class Global
{
    /// <summary>Whether the current map belongs to an activity for players of several servers.</summary>
    public static bool IsKuaFuHuoDongMapSceneUIClass() => CurrentSceneUIClass is SceneUIClasses.HuanYingSiYuan or SceneUIClasses.TianTi
        or SceneUIClasses.YongZheZhanChang or SceneUIClasses.ElementWar or SceneUIClasses.MoRiJudge or SceneUIClasses.KuaFuBoss
        or SceneUIClasses.KuaFuMap or SceneUIClasses.KFShouHuGongZhu or SceneUIClasses.XingHeHuiLang or SceneUIClasses.Nightmare
        or SceneUIClasses.RobMap or SceneUIClasses.SparFuBen or SceneUIClasses.KFXuHuanFuBen or SceneUIClasses.ShiGeShiLian
        or SceneUIClasses.FireyDragon or SceneUIClasses.KFHuYueTa;
}
