using System.Globalization;

namespace Vrel.Xml;

/// <summary>Typed getters for attributes, which are the columns of a table row. They return a default instead of throwing.</summary>
public partial class XElement
{
    private const NumberStyles IntStyle = NumberStyles.Integer;
    private const NumberStyles FloatStyle = NumberStyles.Float;

    public XAttribute? Attribute(string name)
    {
        for (var attribute = FirstAttribute; attribute != null; attribute = attribute.NextAttribute)
        {
            if (attribute.Name == name)
                return attribute;
        }
        return null;
    }

    public bool HasAttribute() => FirstAttribute != null;

    public bool HasAttribute(string name) => TryGetCell(name, out _);

    public IEnumerable<XAttribute> Attributes()
    {
        for (var attribute = FirstAttribute; attribute != null; attribute = attribute.NextAttribute)
            yield return attribute;
    }

    public IEnumerable<XAttribute> Attributes(string name) => Attributes().Where(attribute => attribute.Name == name);

    public void GetAttributeNames(List<string> list) => list.AddRange(Attributes().Select(attribute => attribute.Name));

    /// <summary>Returns "" if the attribute is missing. "\n" written as two characters becomes a line feed.</summary>
    public string GetAttributeStr(string name) => GetText(name)?.Replace("\\n", "\n") ?? "";

    public int GetAttributeInt(string name, int def) =>
        int.TryParse(GetCell(name), IntStyle, CultureInfo.InvariantCulture, out var value) ? value : def;

    public long GetAttributeLong(string name, long def) =>
        long.TryParse(GetCell(name), IntStyle, CultureInfo.CurrentCulture, out var value) ? value : def;

    public float GetAttributeFloat(string name, float def) =>
        float.TryParse(GetCell(name), FloatStyle, CultureInfo.InvariantCulture, out var value) ? value : def;

    public double GetAttributeDouble(string name, double def) =>
        double.TryParse(GetCell(name), FloatStyle | NumberStyles.AllowThousands, CultureInfo.CurrentCulture, out var value)
            ? value : def;

    /// <summary>Parses numbers separated by `separator`. Returns an empty array if the attribute is missing or empty, but null if it is
    /// blank.</summary>
    public int[]? GetAttributeIntArray(string name, char separator) =>
        GetText(name) is { Length: > 0 } text ? String2IntArray(text, separator) : [];

    /// <summary>Returns the numbers as a dictionary with each number as key and value. Throws if a number occurs twice.</summary>
    public Dictionary<int, int> GetAttributeIntDic(string name, char separator) =>
        (GetAttributeIntArray(name, separator) ?? []).ToDictionary(number => number);

    public bool ParseInt(string name, out int v)
    {
        if (int.TryParse(GetCell(name), IntStyle, CultureInfo.InvariantCulture, out v))
            return true;
        v = -1;
        return false;
    }

    public bool ParseFloat(string name, out float v)
    {
        if (float.TryParse(GetCell(name), FloatStyle, CultureInfo.InvariantCulture, out v))
            return true;
        v = -1;
        return false;
    }

    public bool ParseStr(string name, out string v)
    {
        var text = GetText(name);
        v = text ?? "";
        return text != null;
    }

    public bool ParseBool(string name, out bool v) => XAttribute.TryParseBool(GetText(name), out v);

    /// <summary>Parses each part as a number, 0 if that fails. Returns null for a blank text.</summary>
    public static int[]? String2IntArray(string text, char separator) =>
        ZaVidaRideva.GameEngine.Common.ConvertExt.String2IntArray(text, separator);

    public static int SafeConvertToInt32(string text) =>
        ZaVidaRideva.GameEngine.Common.ConvertExt.SafeConvertToInt32(text);

    private ReadOnlySpan<char> GetCell(string name)
    {
        TryGetCell(name, out var cell);
        return cell;
    }

    private string? GetText(string name) => TryGetCell(name, out var cell) ? cell.ToString() : null;

    /// <summary>Finds a value without creating a string. Returns false if there is no such attribute.</summary>
    private bool TryGetCell(string name, out ReadOnlySpan<char> cell)
    {
        if (_lazyAttributes.Count == 0)
        {
            var attribute = Attribute(name);
            cell = attribute?.Value;
            return attribute != null;
        }
        var place = _lazyAttributes.Find(name);
        cell = place < 0 ? default : _lazyAttributes.Value(place);
        return place >= 0;
    }
}
