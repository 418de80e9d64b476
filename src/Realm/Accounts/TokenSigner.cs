using System.Security.Cryptography;
using System.Text;

namespace Dawnmere.Realms.Accounts;

/// <summary>Signs what the server hands to clients, so that they can show it again later, also after a restart.</summary>
internal sealed class TokenSigner(byte[] key)
{
    public const int KeySize = 32;

    public string Sign(params string[] parts)
    {
        // The lengths keep "a", "bc" and "ab", "c" apart.
        var text = string.Concat(parts.Select(static part => $"{part.Length}:{part}"));
        return Convert.ToHexString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)));
    }

    public bool IsSignatureValid(string? signature, params string[] parts) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature ?? ""), Encoding.UTF8.GetBytes(Sign(parts)));
}
