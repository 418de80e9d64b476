namespace XIL;

/// <summary>How values of one type are stored.</summary>
public interface ITypeSerialize
{
    int CalculateSize(object value);

    void WriteTo(object value, FieldStream stream);

    /// <summary>Reads into the value that is there, or makes one.</summary>
    void MergeFrom(ref object? value, FieldStream stream);
}
