namespace Vrel.Xml;

/// <summary>The attributes of an element as they stand in its document: a table of many rows is read without a text for each cell.</summary>
/// <param name="document">The whole text.</param>
/// <param name="names">Their names; rows with the same columns share them.</param>
/// <param name="places">Where each value begins and how long it is, by turns.</param>
internal readonly struct LazyAttributes(string document, string[] names, int[] places)
{
    public int Count => places == null ? 0 : places.Length / 2;

    public string Name(int index) => names[index];

    /// <summary>The value with its characters in place of their references.</summary>
    public ReadOnlySpan<char> Value(int index)
    {
        var start = places[2 * index];
        var length = places[2 * index + 1];
        var value = document.AsSpan(start, length);
        return length > 1 && value.Contains('&') && XmlParser.ContainsReference(document, start, length)
            ? XmlParser.ReplaceSpecMark(value.ToString())
            : value;
    }

    /// <summary>The place of the first one of that name, or -1.</summary>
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
