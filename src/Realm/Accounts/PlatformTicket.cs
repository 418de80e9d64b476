using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>A signed statement of the platform that a player has logged in there. The login server accepts it in place of a
/// password.</summary>
internal static class PlatformTicket
{
    /// <summary>Marks tickets for accounts of another platform and for our own accounts with a password, so that neither can be used for
    /// the other.</summary>
    private const string Foreign = "platform", Own = "account";

    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(1);

    public static ServerVerifySIDData Issue(TokenSigner signer, string userID, string name, DateTimeOffset now) =>
        Issue(signer, Foreign, userID, name, now);

    /// <summary>Issues a ticket for a player who has logged in with his password.</summary>
    public static ServerVerifySIDData Issue(TokenSigner signer, Account account, DateTimeOffset now) =>
        Issue(signer, Own, account.ID, account.Name, now);

    private static ServerVerifySIDData Issue(TokenSigner signer, string kind, string userID, string name, DateTimeOffset now)
    {
        var ticket = new ServerVerifySIDData
        {
            strPlatformUserID = userID,
            strAccountName = name,
            lTime = now.ToUnixTimeSeconds(),
        };
        var time = ticket.lTime.ToString(CultureInfo.InvariantCulture);
        ticket.strToken = signer.Sign(kind, userID, name, time, ticket.strCM);
        return ticket;
    }

    /// <param name="isOwn">Whether the account has a password.</param>
    public static bool IsGenuine(TokenSigner signer, CS_CMD_LOGIN_ON2 login, bool isOwn)
    {
        var kind = isOwn ? Own : Foreign;
        return signer.IsSignatureValid(login.token, kind, login.uid ?? "", login.name ?? "", login.lastTime ?? "", login.isadult ?? "");
    }

    /// <summary>Whether the ticket has expired. Call it only for a genuine ticket, because the time in a forged one may not be a
    /// number.</summary>
    public static bool IsTooOld(CS_CMD_LOGIN_ON2 login, DateTimeOffset now) =>
        now.ToUnixTimeSeconds() - long.Parse(login.lastTime!, CultureInfo.InvariantCulture) > Lifetime.TotalSeconds;
}
