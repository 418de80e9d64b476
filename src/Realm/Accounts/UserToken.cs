using System.Globalization;

namespace Dawnmere.Realms.Accounts;

/// <summary>The token that a client gets at the login server and shows to the game server. It can be used again, for reconnects.</summary>
internal static class UserToken
{
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(7);

    public static string Issue(TokenSigner signer, string userID, DateTimeOffset now)
    {
        var end = (now + Lifetime).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        return end + "." + signer.Sign("user", userID, end);
    }

    public static bool IsValid(TokenSigner signer, string? token, string userID, DateTimeOffset now) =>
        token?.Split('.') is [var end, var signature]
            && signer.IsSignatureValid(signature, "user", userID, end)
            && now.ToUnixTimeSeconds() < long.Parse(end, CultureInfo.InvariantCulture);
}
