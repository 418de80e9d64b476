using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>What the platform says about a player whom it has checked.</summary>
internal static class PlatformTicket
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(1);

    public static ServerVerifySIDData Issue(Seal seal, string userID, string name, DateTimeOffset now)
    {
        var ticket = new ServerVerifySIDData
        {
            strPlatformUserID = userID,
            strAccountName = name,
            lTime = now.ToUnixTimeSeconds(),
        };
        var time = ticket.lTime.ToString(CultureInfo.InvariantCulture);
        ticket.strToken = seal.Of("platform", userID, name, time, ticket.strCM);
        return ticket;
    }

    public static bool IsGenuine(Seal seal, CS_CMD_LOGIN_ON2 login) => seal.Fits(login.token,
        "platform", login.uid ?? "", login.name ?? "", login.lastTime ?? "", login.isadult ?? "");

    /// <summary>Asked of a genuine ticket only: its time is a number.</summary>
    public static bool IsTooOld(CS_CMD_LOGIN_ON2 login, DateTimeOffset now) =>
        now.ToUnixTimeSeconds() - long.Parse(login.lastTime!, CultureInfo.InvariantCulture) > Lifetime.TotalSeconds;
}
