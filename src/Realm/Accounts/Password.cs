using System.Security.Cryptography;

namespace Dawnmere.Realms.Accounts;

/// <summary>Hashes passwords with a salt. That is slow on purpose, so call it away from the server's thread.</summary>
internal static class Password
{
    private const int Iterations = 100_000;

    /// <summary>In bytes: the size of the salt, and that of the hash.</summary>
    private const int Size = 32;

    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(Size);
        return Convert.ToHexString(salt) + "." + Convert.ToHexString(Hash(password, salt));
    }

    /// <param name="hash">A result of <see cref="Hash(string)"/>.</param>
    public static bool Matches(string password, string hash)
    {
        var parts = hash.Split('.');
        var expected = Convert.FromHexString(parts[1]);
        return CryptographicOperations.FixedTimeEquals(Hash(password, Convert.FromHexString(parts[0])), expected);
    }

    private static byte[] Hash(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Iterations, HashAlgorithmName.SHA256, Size);
}
