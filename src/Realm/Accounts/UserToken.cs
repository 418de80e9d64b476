using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>
/// What an account gets at the login server and shows to the game server. It lasts as long as the longest time that a
/// role fights on by itself.
/// </summary>
internal static class UserToken
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(7);

    public static string Issue(TokenSigner seal, string userID, DateTimeOffset now)
    {
        var end = (now + Lifetime).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        return end + "." + seal.Of("user", userID, end);
    }

    public static bool IsValid(TokenSigner seal, string? token, string userID, DateTimeOffset now) =>
        token?.Split('.') is [var end, var mark]
        && seal.Fits(mark, "user", userID, end)
        && now.ToUnixTimeSeconds() < long.Parse(end, CultureInfo.InvariantCulture);
}
