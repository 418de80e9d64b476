namespace Vrel.Xml;

/// <summary>Attributes of an element that are still unparsed parts of the document. So reading a table with many rows creates no string for
/// each cell.</summary>
/// <param name="document">Text of the whole document.</param>
/// <param name="names">Attribute names. Rows with the same columns share the array.</param>
/// <param name="places">Start and length of each value, alternating.</param>
internal readonly struct LazyAttributes(string document, string[] names, int[] places)
{
    public int Count => places == null ? 0 : places.Length / 2;

    public string Name(int index) => names[index];

    /// <summary>Returns the value with entity references replaced.</summary>
    public ReadOnlySpan<char> Value(int index)
    {
        var start = places[2 * index];
        var length = places[2 * index + 1];
        var value = document.AsSpan(start, length);
        return length > 1 && value.Contains('&') && XmlParser.ContainsReference(document, start, length)
            ? XmlParser.ReplaceSpecMark(value.ToString())
            : value;
    }

    /// <summary>Returns the index of the first attribute with this name, or -1.</summary>
    public int Find(string name)
    {
        for (var i = 0; i < Count; i++)
        {
            if (names[i] == name)
                return i;
        }
        return -1;
    }
}
