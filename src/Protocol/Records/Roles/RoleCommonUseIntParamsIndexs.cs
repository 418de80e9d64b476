namespace Dawnmere.Protocol;

/// <summary>Indexes of role parameters, such as points and titles.</summary>
public enum RoleCommonUseIntParamsIndexs
{
    ChengJiu = 0, // achievement points
    ZhuangBeiJiFen = 1, // equipment points
    TianDiJingYuan = 5, // essence
    JunGong = 11, // war merit
    ZhanHun = 14, // war souls
    ShengWang = 18, // renown
    ShenGePoint = 22, // divine points
    MonthCard = 28,
    TitleID = 30,
    QiFuJiFen = 32, // prayer points
    ShenLi = 36, // divine strength
    ZhongShenWeapon = 38, // the artifact that transforms the character
    JingLi = 39, // stamina, followed by the seconds until the next point and the number of purchases
    JingLiSecondLeft = 40,
    JingLiGouMaiCout = 41,
    HunJingVal = 44, // soul crystals
    SkillTitle = 45,
    AiShenValue = 47, // points of married couples
    AiXinJiFen = 48,
    EnAiValue = 49,
    ZQXunBaoJiFen = 51, // points from the mount treasure hunt
    MonthSeniorCard = 54,
    HuaCheState = 67, // above 0 while the character rides in a parade and is hidden
    JMBHID = 69, // the allied guild
    WalletValue = 73,
    LongYueBossBelong = 76, // above 0 if the character owns the loot of the current boss
}
