namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Rewards for a range of scores in a dungeon.</summary>
public sealed class CopyScoreDataInfo
{
    public int CopyMapID;
    public string? ScoreName;
    public int MinScore, MaxScore;
    public float ExpModulus, MoneyModulus;
    public int FallPacketID;
    public string? Goods;
}

/// <summary>A map of a dungeon, as panels list it.</summary>
public sealed class FuBenMapItem
{
    public int FuBenID, MapCode;
    public int MaxTime = -1, MinSaoDangTimer = -1;
    public int Money1, Experience;
    public List<GoodsData>? GoodsDataList;
}

/// <summary>Enchantments of a piece of equipment.</summary>
public sealed class FuMoData
{
    public int fuMoFull;
    public List<double>? valueList;
}
