namespace Dawnmere.Protocol;

/// <summary>The places of a role's numbered values that the client reads by itself.</summary>
public enum RoleCommonUseIntParamsIndexs
{
    ChengJiu = 0, // achievement points
    ZhuangBeiJiFen = 1, // points for equipment
    TianDiJingYuan = 5, // essence
    JunGong = 11, // merit in war
    ZhanHun = 14, // war souls
    ShengWang = 18, // renown
    ShenGePoint = 22, // divine points
    MonthCard = 28,
    TitleID = 30,
    QiFuJiFen = 32, // points for prayers
    ShenLi = 36, // divine strength
    ZhongShenWeapon = 38, // the artifact that transforms the role
    JingLi = 39, // stamina, the seconds until more of it comes, and how often some was bought
    JingLiSecondLeft = 40,
    JingLiGouMaiCout = 41,
    HunJingVal = 44, // soul crystals
    SkillTitle = 45,
    AiShenValue = 47, // of couples
    AiXinJiFen = 48,
    EnAiValue = 49,
    ZQXunBaoJiFen = 51, // points from treasure hunts for mounts
    MonthSeniorCard = 54,
    HuaCheState = 67, // above 0: rides in a parade and is not shown
    JMBHID = 69, // the allied guild
    WalletValue = 73,
    LongYueBossBelong = 76, // above 0: a boss and what it drops are the role's
}
