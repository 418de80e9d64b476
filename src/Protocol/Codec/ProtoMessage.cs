namespace Dawnmere.Protocol;

/// <summary>Names the fields of a message in ascending order of their numbers.</summary>
public interface IMessageFields
{
    void Fields(ref MessageFields fields);

    /// <summary>What to say about a field that the message does not have.</summary>
    string UnknownField(int number) => "error!!!";
}

/// <summary>A message that names its fields once, and so can be measured, written and read.</summary>
public abstract class ProtoMessage : IProtoBuffDataEx, IMessageFields
{
    public abstract void Fields(ref MessageFields fields);

    public int getBytesSize() => MessageFields.Measure(this);

    public byte[] toBytes() => MessageFields.Write(this);

    public int fromBytes(byte[] data, int offset, int count) => MessageFields.Read(this, data, offset, count);
}
