namespace ZaVidaRideva.GameEngine.Logic;

// Maps that belong to other servers or to an activity, and what is hidden there.
public static partial class Global
{
    // Where the role has the kind of server it plays on, and the bits of that number.
    private const int KindOfServer = 72, AcrossServers = 1, BattleZone = 2, KingsZone = 3;

    private const int NotInBattleZone = 5050001, NotInKingsZone = 5050002;

    /// <summary>An activity that players of several servers share.</summary>
    public static bool IsKuaFuHuoDongMapSceneUIClass() => CurrentSceneUIClass is SceneUIClasses.HuanYingSiYuan or SceneUIClasses.TianTi
        or SceneUIClasses.YongZheZhanChang or SceneUIClasses.ElementWar or SceneUIClasses.MoRiJudge or SceneUIClasses.KuaFuBoss
        or SceneUIClasses.KuaFuMap or SceneUIClasses.KFShouHuGongZhu or SceneUIClasses.XingHeHuiLang or SceneUIClasses.Nightmare
        or SceneUIClasses.RobMap or SceneUIClasses.SparFuBen or SceneUIClasses.KFXuHuanFuBen or SceneUIClasses.ShiGeShiLian
        or SceneUIClasses.FireyDragon or SceneUIClasses.KFHuYueTa;
}
