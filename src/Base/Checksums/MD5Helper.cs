using System.Security.Cryptography;
using System.Text;

namespace Server.Tools;

/// <summary>MD5 hashes as bytes.</summary>
public static class MD5Core
{
    public static byte[] GetHash(byte[] bytes) => MD5.HashData(bytes);

    public static byte[] GetHash(string text) => GetHash(text, Encoding.UTF8);

    public static byte[] GetHash(string text, Encoding encoding) => MD5.HashData(encoding.GetBytes(text));
}

/// <summary>MD5 hashes as 32 upper-case hexadecimal digits.</summary>
public static class MD5Helper
{
    public static string md5_string(string text) => Convert.ToHexString(MD5Core.GetHash(text));

    public static string md5_string(byte[] bytes) => Convert.ToHexString(MD5Core.GetHash(bytes));

    /// <summary>Same as <see cref="md5_string(string)"/>.</summary>
    public static string get_md5_string(string text) => md5_string(text);
}
