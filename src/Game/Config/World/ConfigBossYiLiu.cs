namespace Dawnmere.Game;

/// <summary>A boss whose corpse stays on the map and can be looted.</summary>
[Table("Boss_YiLuo", "Boss_Yiluo", Key = "BOSSid", MayBeEmpty = true)]
public sealed class BossYiLiuVO : XmlRow
{
    [Column("BOSSid"), ForeignKey("Monsters")] public int BossID;
    [Column] public int ToDate;
    [Column] public int Bs_DayNumber;
    [Column] public int Number;
    [Column] public int DiaoLuoID;
    [Column("Goods_Show"), ForeignKey("Goods", IsFirstOfEntry = true),
        Tuple("goods,count,chance", IsList = true)]
    public string GoodsShowID = "";
    [Column("TakeNumber", IsReadByRow = true)] public int TakeNumType; // "type,kind of money,amount"
    public int TakeNumMoneyType, TakeNumValue;
    [Column, ForeignKey("npcs")] public string HotExtended = "";

    protected override void Complete(XElement element)
    {
        if (element.GetAttributeIntArray("TakeNumber", ',') is [var type, var moneyType, var amount])
            (TakeNumType, TakeNumMoneyType, TakeNumValue) = (type, moneyType, amount);
    }
}

/// <summary>Bosses whose corpse stays on the map.</summary>
public static class ConfigBossYiLiu
{
    private static readonly Table<BossYiLiuVO> Bosses = new();

    public static BossYiLiuVO? GetBossYiLiuVOByBossID(int bossID) => bossID < 1 ? null : Bosses.Find(bossID);
}
