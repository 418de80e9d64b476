namespace Dawnmere.Game;

/// <summary>Quest classes.</summary>
public enum TaskClasses
{
    Main = 0,
    ZhiXianTask = 1,
    DailyTask = 8,
    PriceTask = 9,
    XStaskMin = 10,
    XStaskMax = 30,
    WoXuanTask = 31,
    CangYueDaoRiChang = 40,
    XueMengDailyTask = 50,
    ZhuanShengTask = 60,
    ActiveRateTask = 70,
    Others = 100,
    QiYuTaskMin = 200,
    QiYuTaskMax = 400,
    TongJi = 500,
}
