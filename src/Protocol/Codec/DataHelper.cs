using System.Buffers.Binary;
using System.IO.Compression;
using ProtoBuf;
using ProtoBuf.Meta;
using ZaVidaRideva.GameEngine.Network;

namespace Server.Tools;

/// <summary>Serializes records to packet bodies and back. Bodies of more than <see cref="MinZipBytesSize"/> bytes are compressed with zlib
/// if that makes them shorter, except those of <see cref="IProtoBuffData"/>. The reader recognizes compressed bodies by their first two
/// bytes.</summary>
public static partial class DataHelper
{
    public const int MinZipBytesSize = 256;

    /// <summary>Maximum size of a table after decompression, in bytes.</summary>
    public const int MaxTableSize = 16 << 20;

    /// <summary>On a busy machine, building the serializer of the first role may take longer than the default timeout of 5 s. Other threads
    /// that read a role meanwhile would then fail and lose their connection.</summary>
    static DataHelper() => RuntimeTypeModel.Default.MetadataTimeoutMilliseconds = 60_000;

    /// <summary>Serializes a record. Logs errors and returns no bytes then.</summary>
    public static byte[] ObjectToBytes<T>(T? record) => TryObjectToBytes(record, out var bytes) ? bytes : [];

    /// <summary>Serializes a record. Returns false on an error, so that callers do not send an empty body instead.</summary>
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

    /// <summary>Deserializes a record. Logs errors and returns the default value then.</summary>
    /// <param name="maxSize">Maximum size after decompression, in bytes. Set it low for data from unauthenticated clients.</param>
    public static T? BytesToObject<T>(byte[] bytes, int offset, int length, int maxSize = SVSocketConnectEventArgs.MaxRecordSize)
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
            return RuntimeTypeModel.Default.Deserialize<T>((ReadOnlySpan<byte>)Unpack(bytes, offset, length, maxSize));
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

    /// <summary>Compresses the bytes of a record, unless they are few or would not get smaller.</summary>
    public static byte[] CompressIfSmaller(byte[] plain)
    {
        if (plain.Length <= MinZipBytesSize) return plain;
        var packed = Compress(plain);
        return packed.Length < plain.Length ? packed : plain;
    }

    /// <summary>Returns the bytes of a record, decompressed if they were compressed.</summary>
    /// <param name="maxSize">Maximum size after decompression, in bytes. Larger records throw.</param>
    public static ArraySegment<byte> Unpack(byte[] bytes, int offset, int length, int maxSize) =>
        bytes.AsSpan(offset, length) is [0x78, 0x9C or 0xDA, ..] ? Inflate(bytes, offset, length, maxSize) : new(bytes, offset, length);

    private static byte[] Serialize(object record)
    {
        var stream = new MemoryStream();
        Serializer.NonGeneric.Serialize(stream, record);
        return CompressIfSmaller(stream.ToArray());
    }

    private static ArraySegment<byte> Inflate(byte[] bytes, int offset, int length, int maxSize)
    {
        using var zlib = new ZLibStream(new MemoryStream(bytes, offset, length), CompressionMode.Decompress);
        var plain = new MemoryStream(Math.Min(4 * length, maxSize));
        var buffer = new byte[16 << 10];
        for (int count; (count = zlib.Read(buffer)) > 0; plain.Write(buffer, 0, count))
            if (plain.Length + count > maxSize)
                throw new InvalidDataException($"decompress: the record is larger than {maxSize} bytes");
        var record = new ArraySegment<byte>(plain.GetBuffer(), 0, (int)plain.Length);
        // ZLibStream does not report a truncated stream, so check the checksum at its end.
        if (BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(offset + length - sizeof(uint))) != Adler32(record))
            throw new InvalidDataException("decompress: the record is truncated or damaged");
        return record;
    }

    /// <summary>The checksum at the end of zlib data.</summary>
    private static uint Adler32(ReadOnlySpan<byte> bytes)
    {
        const uint Modulus = 65521;
        uint sum = 1, sums = 0;
        foreach (var value in bytes)
        {
            sum = (sum + value) % Modulus;
            sums = (sums + sum) % Modulus;
        }
        return sums << 16 | sum;
    }
}
