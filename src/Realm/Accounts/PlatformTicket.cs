using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>What the platform says about a player whom it has checked.</summary>
internal static class PlatformTicket
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(1);

    /// <summary>The player's account is one of another platform, or one of ours with a password: neither can pass for the other.</summary>
    private const string Foreign = "platform", Own = "account";

    public static ServerVerifySIDData Issue(TokenSigner seal, string userID, string name, DateTimeOffset now) => Issue(seal, Foreign, userID, name, now);

    /// <summary>For somebody who has shown his password.</summary>
    public static ServerVerifySIDData Issue(TokenSigner seal, Account account, DateTimeOffset now) => Issue(seal, Own, account.ID, account.Name, now);

    private static ServerVerifySIDData Issue(TokenSigner seal, string kind, string userID, string name, DateTimeOffset now)
    {
        var ticket = new ServerVerifySIDData
        {
            strPlatformUserID = userID,
            strAccountName = name,
            lTime = now.ToUnixTimeSeconds(),
        };
        var time = ticket.lTime.ToString(CultureInfo.InvariantCulture);
        ticket.strToken = seal.Of(kind, userID, name, time, ticket.strCM);
        return ticket;
    }

    /// <param name="isOwn">Whether the account has a password.</param>
    public static bool IsGenuine(TokenSigner seal, CS_CMD_LOGIN_ON2 login, bool isOwn) => seal.Fits(login.token,
        isOwn ? Own : Foreign, login.uid ?? "", login.name ?? "", login.lastTime ?? "", login.isadult ?? "");

    /// <summary>Asked of a genuine ticket only: its time is a number.</summary>
    public static bool IsTooOld(CS_CMD_LOGIN_ON2 login, DateTimeOffset now) =>
        now.ToUnixTimeSeconds() - long.Parse(login.lastTime!, CultureInfo.InvariantCulture) > Lifetime.TotalSeconds;
}
