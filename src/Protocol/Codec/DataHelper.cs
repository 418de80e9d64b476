using ProtoBuf;

namespace Server.Tools;

/// <summary>Turns records into the bodies of packets and back.</summary>
[Pending]
public static partial class DataHelper
{
    public static T? BytesToObject<T>(byte[] bytes, int offset, int length) =>
        Serializer.Deserialize<T>(bytes.AsSpan(offset, length));
}
