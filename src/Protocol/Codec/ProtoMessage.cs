namespace Dawnmere.Protocol;

/// <summary>Lists the fields of a message by ascending field number.</summary>
public interface IMessageFields
{
    void Fields(ref MessageFields fields);

    /// <summary>Returns the error message for an unknown field.</summary>
    string UnknownField(int number) => "error!!!";
}

/// <summary>A message whose <see cref="Fields"/> method serves for measuring, writing and reading.</summary>
public abstract class ProtoMessage : IProtoBuffDataEx, IMessageFields
{
    public abstract void Fields(ref MessageFields fields);

    public int getBytesSize() => MessageFields.Measure(this);

    public byte[] toBytes() => MessageFields.Write(this);

    public int fromBytes(byte[] data, int offset, int count) => MessageFields.Read(this, data, offset, count);
}
