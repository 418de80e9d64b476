using System.Security.Cryptography;

namespace Dawnmere.Realms.Accounts;

/// <summary>Makes of a password what can be kept: nobody who reads the file learns it.</summary>
internal static class Password
{
    private const int Rounds = 100_000;
    private const int Size = 32;

    public static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(Size);
        return Convert.ToHexString(salt) + "." + Convert.ToHexString(Hash(password, salt));
    }

    public static bool Fits(string password, string hash)
    {
        var parts = hash.Split('.');
        var expected = Convert.FromHexString(parts[1]);
        return CryptographicOperations.FixedTimeEquals(Hash(password, Convert.FromHexString(parts[0])), expected);
    }

    private static byte[] Hash(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, Size);
}
