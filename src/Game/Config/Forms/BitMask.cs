namespace Vrel.Serialize;

/// <summary>The mask of a record: one bit for each optional field that the record contains, starting with the lowest bit of the first
/// byte.</summary>
public sealed class BitMask(byte[] bytes, int start, int length)
{
    private readonly byte[] _bytes = bytes.AsSpan(start, length).ToArray();

    public BitMask(byte[] bytes) : this(bytes, 0, bytes.Length)
    {
    }

    public bool IsMasked(int pos)
    {
        if (pos < 0 || pos >= _bytes.Length * 8)
            throw new ArgumentOutOfRangeException(nameof(pos), "pos value exceed");
        return (_bytes[pos / 8] & 1 << pos % 8) != 0;
    }
}
