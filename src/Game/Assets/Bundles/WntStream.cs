namespace Dawnmere.Game;

/// <summary>Reads a scrambled bundle file as plain bytes, from any position.</summary>
public sealed class WntStream(
    string path, byte alloctk, FileMode mode, FileAccess access, FileShare share, int bufferSize, bool useAsync)
    : FileStream(path, mode, access, share, bufferSize, useAsync)
{
    private static readonly byte[] KEYS = [0x5A, 0xC3, 0x1F, 0x86, 0xE9, 0x34, 0x7D, 0xB2, 0x08, 0x9B, 0x65, 0xFE, 0x41, 0xD7, 0x2C, 0xA0];

    public override int Read(byte[] array, int offset, int count)
    {
        var position = Position;
        var read = base.Read(array, offset, count);
        for (var i = 0; i < read; i++)
            array[offset + i] ^= (byte)(KEYS[(position + i) % KEYS.Length] ^ alloctk);
        return read;
    }

    // The base class would return scrambled bytes from these two methods.
    public override int ReadByte()
    {
        var buffer = new byte[1];
        return Read(buffer, 0, 1) > 0 ? buffer[0] : -1;
    }

    public override void CopyTo(Stream destination, int bufferSize)
    {
        var part = new byte[bufferSize];
        for (int read; (read = Read(part, 0, part.Length)) > 0;)
            destination.Write(part, 0, read);
    }

    /// <summary>Scrambles or unscrambles a whole file.</summary>
    public static void WntBytes(ref byte[] array, byte alloctk)
    {
        for (var i = 0; i < array.Length; i++)
            array[i] ^= (byte)(alloctk ^ KEYS[i % KEYS.Length]);
    }
}
