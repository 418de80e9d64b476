namespace Server.Data;

public partial class MallData
{
    public MallItemData? GetMallItem(int mallId) => MallItemList?.Find(item => item.MallID == mallId);
}

public partial class MallItemData
{
    /// <summary>Whether the role has bought as many as it may.</summary>
    public bool isShouJin => BuyCount >= BuyLimit;
}
