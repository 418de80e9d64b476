namespace ZaVidaRideva.GameEngine.Logic;

// Maps that belong to other servers or to an activity, and what is hidden there.
public static partial class Global
{
    /// <summary>An activity that players of several servers share.</summary>
    public static bool IsKuaFuHuoDongMapSceneUIClass() => CurrentSceneUIClass is SceneUIClasses.HuanYingSiYuan or SceneUIClasses.TianTi
        or SceneUIClasses.YongZheZhanChang or SceneUIClasses.ElementWar or SceneUIClasses.MoRiJudge or SceneUIClasses.KuaFuBoss
        or SceneUIClasses.KuaFuMap or SceneUIClasses.KFShouHuGongZhu or SceneUIClasses.XingHeHuiLang or SceneUIClasses.Nightmare
        or SceneUIClasses.RobMap or SceneUIClasses.SparFuBen or SceneUIClasses.KFXuHuanFuBen or SceneUIClasses.ShiGeShiLian
        or SceneUIClasses.FireyDragon or SceneUIClasses.KFHuYueTa;
}
