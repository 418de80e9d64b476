namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>What the player has bet on a sign of the zodiac.</summary>
public class ShengXiaoYunChenXiaZhuData
{
    public int key;
    public int num;
}
