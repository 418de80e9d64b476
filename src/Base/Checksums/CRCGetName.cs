namespace Vrel.Contract.Crypt;

/// <summary>The 28-bit checksum that goes to the name service with a role's name.</summary>
public sealed class CRCGetName
{
    // The service knows the same number. Its top four bits are clear, and so are those of every entry.
    private const int Polynomial = 0x0D9C5A37;
    private const int Mask = 0x0FFFFFFF;

    private static readonly int[] _crcTable = makeCrcTable();

    private int _crc;

    public void update(byte[] bytes) => update(bytes, 0, bytes.Length);

    public void update(byte[] bytes, int offset, int length)
    {
        var register = ~_crc;
        // The shift keeps the sign on purpose: the service computes it so.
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
