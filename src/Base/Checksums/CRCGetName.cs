namespace Vrel.Contract.Crypt;

/// <summary>The 28-bit checksum of a character's name, as the name service expects it.</summary>
public sealed class CRCGetName
{
    // Must be the same as in the name service. Its top four bits are 0, so those of every table entry are, too.
    private const int Polynomial = 0x0D9C5A37;
    private const int Mask = 0x0FFFFFFF;

    private static readonly int[] _crcTable = makeCrcTable();

    private int _crc;

    public void update(byte[] bytes) => update(bytes, 0, bytes.Length);

    public void update(byte[] bytes, int offset, int length)
    {
        var register = ~_crc;
        // An arithmetic shift, because the service uses one.
        foreach (var b in bytes.AsSpan(offset, length))
            register = _crcTable[(register ^ b) & 0xff] ^ (register >> 8);
        _crc = ~register;
    }

    public int getValue() => _crc & Mask;

    public void reset() => _crc = 0;

    public static int[] makeCrcTable()
    {
        var table = new int[256];
        for (var i = 0; i < table.Length; i++)
        {
            table[i] = i;
            for (var bit = 0; bit < 8; bit++)
                table[i] = (table[i] & 1) != 0 ? table[i] >> 1 ^ Polynomial : table[i] >> 1;
        }
        return table;
    }
}
