using System.Text;

namespace Server.Tools;

/// <summary>RC4 encryption for scripts. The same call encrypts and decrypts.</summary>
public static class RC4Helper
{
    public static void RC4(byte[] data, string key) => RC4(data, Encoding.UTF8.GetBytes(key));

    public static void RC4(byte[] data, byte[] key) => RC4(data, 0, data.Length, key);

    public static void RC4(byte[] data, int offset, int count, byte[] key)
    {
        if (count <= 0)
            return;
        if (key.Length == 0)
            throw new ArgumentException("the key is empty", nameof(key));
        Span<byte> state = stackalloc byte[256];
        for (var i = 0; i < 256; i++)
            state[i] = (byte)i;
        for (int i = 0, j = 0; i < 256; i++)
        {
            j = j + state[i] + key[i % key.Length] & 255;
            (state[i], state[j]) = (state[j], state[i]);
        }
        byte a = 0, b = 0;
        foreach (ref var value in data.AsSpan(offset, count))
        {
            b += state[++a];
            (state[a], state[b]) = (state[b], state[a]);
            value ^= state[state[a] + state[b] & 255];
        }
    }
}
