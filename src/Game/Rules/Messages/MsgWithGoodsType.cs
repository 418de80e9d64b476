namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Kind of a server broadcast. Its text holds the values, separated by colons.</summary>
public enum MsgWithGoodsType
{
    BattleKilling = 2,
    OverBattleKilling = 3,
    JingJiChangConWin = 4,
    JingJiChangOverWin = 5,
    JingJiChangTenChange = 6,
    ZhanShenTaTenChange = 7,
    BroadcastInfos = 8,
    KillKuaFuBoss = 26,
    SkillUpByGoods = 27,
    LinHaiChengZhanChgBody = 40,
    LinHaiChengZhanShuiJingBorn = 41,
    EMoLingZhuBroadcast = 42,
    BHBattleKilling = 46,
    OverBHBattleKilling = 47,
    WaDaoBaoXiang = 48,
    WaDaoDiJing = 49,
    LingDi = 60,
    NotifyKF5V5BattleInfo = 65,
    RobMapBoss = 66,
}
