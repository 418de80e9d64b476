namespace Vrel.Contract;

/// <summary>A message that turns itself into the body of a packet and back.</summary>
public interface IProtoBuffData
{
    /// <summary>Reads the message from <paramref name="count"/> bytes.</summary>
    /// <returns>The offset behind the last byte that was read.</returns>
    int fromBytes(byte[] data, int offset, int count);

    byte[] toBytes();
}

/// <summary>A message that can be an item in the list of another one.</summary>
public interface IProtoBuffDataEx : IProtoBuffData
{
    /// <summary>How many bytes <see cref="IProtoBuffData.toBytes"/> gives.</summary>
    int getBytesSize();
}
