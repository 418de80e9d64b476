namespace Vrel.Serialize;

/// <summary>Says which optional fields a record holds, one bit each, from the lowest of the first byte up.</summary>
public sealed class BitMask(byte[] bytes, int start, int length)
{
    private readonly byte[] mBytes = bytes.AsSpan(start, length).ToArray();

    public BitMask(byte[] bytes) : this(bytes, 0, bytes.Length)
    {
    }

    public bool IsMasked(int pos)
    {
        if (pos < 0 || pos >= mBytes.Length * 8)
            throw new ArgumentOutOfRangeException(nameof(pos), "pos value exceed");
        return (mBytes[pos / 8] & 1 << pos % 8) != 0;
    }
}
