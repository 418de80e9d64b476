using System.Collections.Specialized;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Handlers;

namespace Dawnmere.Realms.Platform;

/// <summary>Sells diamonds. Nobody pays here with real money: an order counts as paid when the client's shop says so. Order and
/// diamonds are saved in one transaction, so that a crash neither loses nor doubles them.</summary>
internal sealed class PaymentService(AccountStore registry, WorldHandler world, RealmOptions options)
{
    private const int DiamondsForOne = 10, LargestSum = 10_000, MostOpen = 20;

    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    /// <summary>Opens an order for whoever has logged in; one without a number is a refusal.</summary>
    public async Task<byte[]> Order(NameValueCollection form, string? token)
    {
        var now = options.Time.GetUtcNow();
        var answer = new ServerGetOrderData { lTime = now.ToUnixTimeMilliseconds() };
        var account = IsSigned(form) ? registry.Find(form["strUserID"]) : null;
        if (account != null && UserToken.IsValid(registry.Signer, token, account.ID, now) && account.FindRole(Number(form["roleId"])) is { } role
            && Number(form["strMoney"]) is > 0 and <= LargestSum and var money && form["ZhiGouID"] == "0")
        {
            var id = $"{account.ID}{options.Time.GetLocalNow():yyyyMMddHHmmss}{RandomNumberGenerator.GetHexString(8)}";
            var order = new Purchase { Id = id, Role = role.Data.RoleID, Money = money };
            account.Orders.Add(order);
            registry.Change(account);
            if (await registry.Save()) answer.strExchangeOrder = order.Id;
            else account.Orders.Remove(order);
            if (account.Orders.Count > MostOpen) account.Orders.RemoveAt(0);
            registry.Change(account);
        }
        answer.strMD5 = MD5Helper.get_md5_string(answer.strExchangeOrder + answer.strExtParam + answer.lTime.ToString(CultureInfo.InvariantCulture) + options.PlatformKey);
        return JsonSerializer.SerializeToUtf8Bytes(answer, Fields);
    }

    /// <summary>The shop has the money: the role gets its diamonds, once. If it was deleted meanwhile, the account's best other one does.</summary>
    /// <returns>"0" once that is saved; "-1" if it cannot be saved yet; "-2" for an unknown order.</returns>
    public async Task<string> Settle(NameValueCollection form)
    {
        if (registry.Find(form["uid"]) is not { } account || account.Orders.Find(order => order.Id == form["order"]) is not { } order ||
            account.Roles.OrderBy(static one => one.DeletedAt != null).ThenByDescending(one => one.Data.RoleID == order.Role)
                .ThenByDescending(static one => one.Data.Level).FirstOrDefault() is not { } role)
            return "-2";
        if (!order.IsPaid)
        {
            order.IsPaid = true;
            world.GiveDiamonds(role, order.Money * DiamondsForOne);
            registry.Touch(role);
            registry.Change(account);
        }
        if (!await registry.Save())
            return "-1";
        account.Orders.Remove(order);
        registry.Change(account);
        return "0";
    }

    private bool IsSigned(NameValueCollection form) => form["strMD5"] ==
        MD5Helper.get_md5_string(options.PlatformKey + form["strPlatform"] + form["strUserID"] + form["strMoney"] + form["nServerID"] + form["lTime"]);

    private static int Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
