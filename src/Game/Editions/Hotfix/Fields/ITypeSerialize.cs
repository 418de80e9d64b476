namespace XIL;

/// <summary>Stores values of one type.</summary>
public interface ITypeSerialize
{
    int CalculateSize(object value);

    void WriteTo(object value, FieldStream stream);

    /// <summary>Reads into the existing value, or creates one.</summary>
    void MergeFrom(ref object? value, FieldStream stream);
}
