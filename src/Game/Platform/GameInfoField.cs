/*
 * Gives code that builds store reports one shared spelling for each key, as constants without any
 * state.
 */
namespace Dawnmere.Game;

/// <summary>Keys in reports to the app store about characters and purchases.</summary>
public static class GameInfoField
{
    /// <summary>
    /// The case of the values is not uniform and must be kept: "paymoney" is all lower case, while
    /// "ExchangeRate" and "CallbackUrl" begin with a capital.
    /// </summary>
    public const string GAME_USER_ROLEID = "roleId", GAME_USER_ROLE_NAME = "roleName", GAME_USER_LV = "lv",
        GAME_USER_SERVER_NAME = "serverName", GAME_USER_SERVER_ID = "serverId", GAME_USER_BALANCE = "balance", GAME_USER_GAMER_VIP = "vip",
        GAME_USER_PARTY_NAME = "partyName", GAME_TOKEN = "token", GAME_EXCHANGE_RATE = "ExchangeRate", GAME_PAY_MONEY = "paymoney",
        GAME_PLAT_UID = "platuid", GAME_GOOD_NAME = "goodName", GAME_GOOD_ID = "goodId", GAME_PAY_ORDER = "orderId",
        GAME_PAY_UERINFO = "userInfo", GAME_PRODUCT_ID = "productId", GAME_PAY_CALLBACK = "CallbackUrl", GAME_UID = "userId",
        GAME_PLAT_TOKEN = "platToken", GAME_CURRENCY = "currency", GAME_ITEM_ID = "itemId";
}
