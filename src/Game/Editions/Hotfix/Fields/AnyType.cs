using System.Reflection;

namespace XIL;

/// <summary>Stores an object as the name and value of each field that is not null. Reading continues to the end of the stream.</summary>
public sealed class AnyType(Type type) : ITypeSerialize
{
    private FieldInfo[] Fields => IL.Help.GetSerializeField(type);

    public int CalculateSize(object value)
    {
        var size = 0;
        foreach (var field in Fields)
            if (field.GetValue(value) is { } fieldValue)
                size += WRStream.ComputeStringSize(field.Name)
                    + FieldStream.ComputeSizedValueSize(FieldSerializer.GetByType(field), fieldValue);
        return size;
    }

    public void WriteTo(object value, FieldStream stream)
    {
        foreach (var field in Fields)
            if (field.GetValue(value) is { } fieldValue)
            {
                stream.Stream.WriteString(field.Name);
                stream.WriteSizedValue(FieldSerializer.GetByType(field), fieldValue);
            }
    }

    /// <summary>Skips fields that the class no longer has.</summary>
    public void MergeFrom(ref object? value, FieldStream stream)
    {
        if ((value ??= IL.Help.Create(type)) is not { } owner)
            return;
        while (stream.Stream.ReadSize > 0)
        {
            var name = stream.Stream.ReadString();
            var length = stream.Stream.ReadLength();
            if (length == 0)
                continue;
            if (Array.Find(Fields, field => field.Name == name) is { } field)
                stream.ReadSizedValue(FieldSerializer.GetByType(field), field.GetValue(owner), length, read => field.SetValue(owner, read));
            else
                stream.Stream.ReadPos += length;
        }
    }
}
