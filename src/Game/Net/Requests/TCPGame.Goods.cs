using System.Globalization;

namespace ZaVidaRideva.GameEngine.Network;

// Loot and shops.
public partial class TCPGame
{
    public void SpriteClickOnGoodsPack(int autoID, int openState) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_CLICKONGOODSPACK, RoleID, autoID, openState);

    /// <summary>Takes the loot that the character has reached.</summary>
    public void SpriteNotifyGetGoodsPack() => SendInWorld(TCPGameServerCmds.CMD_SPR_NOTIFYGETGOODSPACK, RoleID, Global.Data.PickAutoID);

    /// <summary>Takes the loot that the pet has reached.</summary>
    public void PetNotifyGetGoodsPack(int roleID) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_NOTIFYGETGOODSPACK, roleID, Global.Data.PetPickAutoID);

    /// <summary>Pays for a product from the character's wallet.</summary>
    public void Request_CMD_SPR_USE_WALLET(int money, string productID, int zhiGouID) => Send(TCPGameServerCmds.CMD_SPR_USE_WALLET,
        new WalletChargeReq
        {
            iMoney = money,
            iProductId = int.Parse(productID, CultureInfo.InvariantCulture),
            iZhiGouId = zhiGouID,
        },
        inWorld: true);

    public void SpriteMarketGoodsList2_ForTest(int searchType, string searchText, int startIndex, int maxCount) =>
        SendInWorld(TCPGameServerCmds.CMD_SPR_MARKETGOODSLIST2, RoleID, searchType, startIndex, maxCount, searchText);
}
