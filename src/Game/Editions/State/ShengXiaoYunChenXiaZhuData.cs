namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>The player's bet on a zodiac sign.</summary>
public class ShengXiaoYunChenXiaZhuData
{
    public int key;
    public int num;
}
