namespace Dawnmere.Game;

// Rows of wishes for couples, for scripts.

/// <summary>Times at which players can make wishes.</summary>
public sealed class CoupleWishVo : XmlRow
{
    [Column] public int ID;
    [Column] public string Name = "";
    [Column] public string StartDate = "";
    [Column] public int DueDate;
    [Column] public string DueTime = "";
    [Column] public string AwardsStart = "";
    [Column] public string AwardsEnd = "";
}

/// <summary>A type of wish.</summary>
public sealed class WishTypeVo : XmlRow
{
    [Column] public int ID;
    [Column] public string TypeName = "";
    [Column] public int CostType;
    [Column] public int Cost;
    [Column] public int ReciveWish;
    [Column] public int SendWish;
}

/// <summary>Reward for a number of wishes.</summary>
public sealed class WishAwardsVo : XmlRow
{
    [Column] public int ID;
    [Column] public int AwardsType;
    [Column] public int NeedsWish;
    [Column] public string Awards = "";
    public int iChengHaoTabID, iChengHaoGoodsID; // set by scripts
    [Column] public int ShowGoods;
}

/// <summary>Rewards for the couples with the most wishes.</summary>
public sealed class WishRankAwardsVo : XmlRow
{
    [Column] public int ID;
    [Column] public int MinRank;
    [Column] public int MaxRank;
    [Column] public string Awards = "";
    [Column("Title_Awards", IsReadByRow = true)] public int iChengHaoTabID; // title: its tab and its item
    public int iChengHaoGoodsID;

    protected override void Complete(XElement element)
    {
        if (element.GetAttributeStr("Title_Awards").Split('|') is [var tab, var goods, ..])
            (iChengHaoTabID, iChengHaoGoodsID) = (LibExt.SafeToInt32(tab, 0), LibExt.SafeToInt32(goods, 0));
    }
}
