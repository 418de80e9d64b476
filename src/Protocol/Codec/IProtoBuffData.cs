namespace Vrel.Contract;

/// <summary>A message that serializes itself to the body of a packet.</summary>
public interface IProtoBuffData
{
    /// <summary>Reads the message from <paramref name="count"/> bytes.</summary>
    /// <returns>The offset after the last byte read.</returns>
    int fromBytes(byte[] data, int offset, int count);

    byte[] toBytes();
}

/// <summary>A message that can be an item in a list of another message.</summary>
public interface IProtoBuffDataEx : IProtoBuffData
{
    /// <summary>The size of the serialized message in bytes.</summary>
    int getBytesSize();
}
