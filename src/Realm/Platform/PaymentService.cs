using System.Collections.Specialized;
using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Handlers;

namespace Dawnmere.Realms.Platform;

/// <summary>Sells diamonds without real money: an order counts as paid when the client's shop says so. Order and diamonds are saved in one
/// transaction, so that a crash neither loses nor doubles them.</summary>
internal sealed class PaymentService(AccountStore accounts, WorldHandler world, RealmOptions options)
{
    private const int DiamondsPerUnit = 10;

    /// <summary>In units of the shop's currency.</summary>
    private const int MaxAmount = 10_000;

    /// <summary>Maximum number of open orders for each account. The oldest ones are dropped.</summary>
    private const int MaxOpenOrders = 20;

    /// <summary>Results of <see cref="CompleteOrder"/> for the client.</summary>
    private const string Completed = "0", SaveFailed = "-1", UnknownOrder = "-2";

    private static readonly JsonSerializerOptions JsonWithFields = new() { IncludeFields = true };

    /// <summary>Creates an order for a logged-in player. The answer has no order number if the request is invalid or the order cannot be
    /// saved.</summary>
    public async Task<byte[]> CreateOrder(NameValueCollection form, string? token)
    {
        var now = options.Time.GetUtcNow();
        var answer = new ServerGetOrderData { lTime = now.ToUnixTimeMilliseconds() };
        var amount = ParseNumber(form["strMoney"]);
        var isAmountValid = amount is > 0 and <= MaxAmount && form["ZhiGouID"] == "0";
        var account = IsSigned(form) ? accounts.Find(form["strUserID"]) : null;
        if (isAmountValid && account != null && UserToken.IsValid(accounts.Signer, token, account.ID, now)
            && account.FindRole(ParseNumber(form["roleId"])) is { } role)
        {
            var id = $"{account.ID}{options.Time.GetLocalNow():yyyyMMddHHmmss}{RandomNumberGenerator.GetHexString(8)}";
            var order = new Purchase { Id = id, Role = role.Data.RoleID, Money = amount };
            account.Orders.Add(order);
            accounts.MarkChanged(account);
            if (await accounts.Save()) answer.strExchangeOrder = order.Id;
            else account.Orders.Remove(order);
            if (account.Orders.Count > MaxOpenOrders) account.Orders.RemoveAt(0);
            accounts.MarkChanged(account);
        }
        answer.strMD5 = MD5Helper.get_md5_string(
            answer.strExchangeOrder + answer.strExtParam + answer.lTime.ToString(CultureInfo.InvariantCulture) + options.PlatformKey);
        return JsonSerializer.SerializeToUtf8Bytes(answer, JsonWithFields);
    }

    /// <summary>Gives the diamonds of a paid order, once. If the character is deleted or will be, they go to the account's other character
    /// with the highest level.</summary>
    /// <returns>"0" once that is saved; "-1" if it cannot be saved yet; "-2" for an unknown order.</returns>
    public async Task<string> CompleteOrder(NameValueCollection form)
    {
        if (accounts.Find(form["uid"]) is not { } account || account.Orders.Find(order => order.Id == form["order"]) is not { } order)
            return UnknownOrder;
        if (FindRecipient(account, order) is not { } role)
            return UnknownOrder;
        if (!order.IsPaid)
        {
            order.IsPaid = true;
            world.GiveDiamonds(role, order.Money * DiamondsPerUnit);
            accounts.Touch(role);
            accounts.MarkChanged(account);
        }
        if (!await accounts.Save())
            return SaveFailed;
        account.Orders.Remove(order);
        accounts.MarkChanged(account);
        return Completed;
    }

    private static Role? FindRecipient(Account account, Purchase order) => account.Roles
        .OrderBy(static role => role.DeletedAt != null)
        .ThenByDescending(role => role.Data.RoleID == order.Role)
        .ThenByDescending(static role => role.Data.Level).FirstOrDefault();

    private bool IsSigned(NameValueCollection form)
    {
        var signed = form["strPlatform"] + form["strUserID"] + form["strMoney"] + form["nServerID"] + form["lTime"];
        return form["strMD5"] == MD5Helper.get_md5_string(options.PlatformKey + signed);
    }

    private static int ParseNumber(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;
}
