namespace Server.Data;

public partial class MallData
{
    public MallItemData? GetMallItem(int mallId) => MallItemList?.Find(item => item.MallID == mallId);
}

public partial class MallItemData
{
    /// <summary>Whether the player has reached the purchase limit.</summary>
    public bool isShouJin => BuyCount >= BuyLimit;
}
