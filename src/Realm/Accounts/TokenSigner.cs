using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Realms.Accounts;

/// <summary>Marks texts so that the realm knows them again as its own, even after a restart.</summary>
internal sealed class TokenSigner(byte[] key)
{
    public const int KeySize = 32;

    public string Of(params string[] texts)
    {
        var text = string.Concat(texts.Select(part => $"{part.Length}:{part}"));
        return Convert.ToHexString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)));
    }

    public bool Fits(string? seal, params string[] texts) => CryptographicOperations.FixedTimeEquals(
        Encoding.UTF8.GetBytes(seal ?? ""), Encoding.UTF8.GetBytes(Of(texts)));
}
