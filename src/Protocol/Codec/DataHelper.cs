using System.Buffers.Binary;
using System.IO.Compression;
using ProtoBuf;
using ProtoBuf.Meta;
using ZaVidaRideva.GameEngine.Network;

namespace Server.Tools;

/// <summary>
/// Turns records into the bodies of packets and back. A long body travels as a zlib stream when that makes it shorter;
/// the reader knows one by its first two bytes.
/// </summary>
public static partial class DataHelper
{
    public const int MinZipBytesSize = 256;

    /// <summary>What a table may grow to when it is unpacked; the largest of the game stays far below.</summary>
    public const int MaxTableSize = 16 << 20;

    /// <summary>On a busy machine the first hero's record takes longer to learn than the usual five seconds: whoever read another one meanwhile had none,
    /// and lost his line.</summary>
    static DataHelper() => RuntimeTypeModel.Default.MetadataTimeoutMilliseconds = 60_000;

    /// <summary>Never fails: a record that cannot be written is logged, and there are no bytes.</summary>
    public static byte[] ObjectToBytes<T>(T? record) => TryObjectToBytes(record, out var bytes) ? bytes : [];

    /// <summary>For those who must not send an empty body in place of a record that cannot be written.</summary>
    public static bool TryObjectToBytes<T>(T? record, out byte[] bytes)
    {
        try
        {
            bytes = record switch
            {
                null => [],
                IProtoBuffData message => message.toBytes(),
                _ => Serialize(record),
            };
            return true;
        }
        catch (Exception e)
        {
            DebugTextLog.LogException(e);
            bytes = [];
            return false;
        }
    }

    /// <summary>Never fails: what cannot be read is logged, and there is no record.</summary>
    /// <param name="largest">What it may grow to when it is unpacked: whoever takes a record from a stranger says how large one can be.</param>
    public static T? BytesToObject<T>(byte[] bytes, int offset, int length, int largest = SVSocketConnectEventArgs.MaxRecordSize)
    {
        if (bytes.Length == 0) return default;
        try
        {
            if (typeof(T).IsAssignableTo(typeof(IProtoBuffData)))
            {
                var message = (IProtoBuffData)Activator.CreateInstance<T>()!;
                message.fromBytes(bytes, offset, length);
                return (T)message;
            }
            return RuntimeTypeModel.Default.Deserialize<T>((ReadOnlySpan<byte>)Unpack(bytes, offset, length, largest));
        }
        catch (Exception e)
        {
            DebugTextLog.LogException(e);
            return default;
        }
    }

    public static byte[] Compress(byte[] bytes)
    {
        var packed = new MemoryStream();
        using (var zlib = new ZLibStream(packed, CompressionLevel.Optimal)) zlib.Write(bytes);
        return packed.ToArray();
    }

    /// <summary>A record as it was before it was packed, if it was.</summary>
    /// <param name="largest">Fails beyond this size.</param>
    public static ArraySegment<byte> Unpack(byte[] bytes, int offset, int length, int largest) =>
        bytes.AsSpan(offset, length) is [0x78, 0x9C or 0xDA, ..] ? Inflate(bytes, offset, length, largest) : new(bytes, offset, length);

    private static byte[] Serialize(object record)
    {
        var stream = new MemoryStream();
        Serializer.NonGeneric.Serialize(stream, record);
        var plain = stream.ToArray();
        if (plain.Length <= MinZipBytesSize) return plain;
        var packed = Compress(plain);
        return packed.Length < plain.Length ? packed : plain;
    }

    private static ArraySegment<byte> Inflate(byte[] bytes, int offset, int length, int largest)
    {
        using var zlib = new ZLibStream(new MemoryStream(bytes, offset, length), CompressionMode.Decompress);
        var plain = new MemoryStream(Math.Min(4 * length, largest));
        var part = new byte[16 << 10];
        for (int count; (count = zlib.Read(part)) > 0; plain.Write(part, 0, count))
            if (plain.Length + count > largest)
                throw new InvalidDataException($"a packed record is larger than {largest} bytes");
        var record = new ArraySegment<byte>(plain.GetBuffer(), 0, (int)plain.Length);
        // The framework takes a stream that was cut off for one that has ended.
        if (BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(offset + length - sizeof(uint))) != Adler32(record))
            throw new InvalidDataException("a packed record is cut off");
        return record;
    }

    private static uint Adler32(ReadOnlySpan<byte> bytes)
    {
        const uint Modulus = 65521;
        uint sum = 1, sums = 0;
        foreach (var part in bytes)
        {
            sum = (sum + part) % Modulus;
            sums = (sums + sum) % Modulus;
        }
        return sums << 16 | sum;
    }
}
