using System.Text;

namespace Vrel.Xml;

/// <summary>An XML element. Tables, indexes and version files are read as trees of elements: <see cref="Parse(string)"/> the file, get the
/// rows by <see cref="ElementsList"/>, and read their columns by the typed getters.</summary>
public partial class XElement : XmlNode
{
    // Most elements are table rows whose attributes are only read by value. They stay unparsed until code asks for an XAttribute.
    private LazyAttributes _lazyAttributes;
    private XAttribute? _firstAttribute;
    private XAttribute? _lastAttribute;

    public XElement(string name = "") => Name = name;

    internal XElement(string name, LazyAttributes attributes) : this(name) => _lazyAttributes = attributes;

    private XAttribute? FirstAttribute
    {
        get
        {
            var unread = _lazyAttributes;
            _lazyAttributes = default;
            for (var i = 0; i < unread.Count; i++)
                AppendAttribute(unread.Name(i), unread.Value(i).ToString());
            return _firstAttribute;
        }
    }

    /// <summary>Returns the top element. If there are several or none, they come inside an element named "root".</summary>
    /// <exception cref="FormatException">The text is malformed in a way that the parser cannot skip.</exception>
    public static XElement Parse(string text) => XmlParser.Parse(text);

    /// <summary>Reads UTF-8, or the encoding given by the byte order mark. Returns null if the text cannot be parsed.</summary>
    public static XElement? Parse(byte[] bytes)
    {
        try
        {
            return XmlParser.Parse(Decode(bytes));
        }
        catch (Exception)
        {
            return null;
        }
    }

    /// <summary>Returns null if there is no such file.</summary>
    public static XElement? Load(string path) => File.Exists(path) ? XmlParser.Parse(Decode(File.ReadAllBytes(path))) : null;

    /// <summary>Appends a child without removing it from its previous parent.</summary>
    public void Add(XmlNode? child)
    {
        if (child == null)
            return;
        child.Parent = this;
        AppendChild(child);
    }

    public void Remove()
    {
        Parent?.RemoveChild(this);
        Parent = null;
    }

    /// <summary>Appends an attribute even if there is one with this name.</summary>
    public XAttribute AppendAttribute(string name, string? value)
    {
        _ = FirstAttribute;
        var attribute = new XAttribute(name, value) { PreviousAttribute = _lastAttribute };
        if (_lastAttribute == null)
            _firstAttribute = attribute;
        else
            _lastAttribute.NextAttribute = attribute;
        return _lastAttribute = attribute;
    }

    /// <summary>Sets the attribute, adding it if it is missing. Null removes it.</summary>
    public void SetAttribute(string? name, string? value)
    {
        if (name == null)
            return;
        if (value == null)
            RemoveAttribute(name);
        else if (Attribute(name) is { } attribute)
            attribute.Value = value;
        else
            AppendAttribute(name, value);
    }

    public void SetAttributeValue(string? name, string? value) => SetAttribute(name, value);

    public void RemoveAttribute(string name)
    {
        if (Attribute(name) is not { } attribute)
            return;
        var previous = attribute.PreviousAttribute;
        var next = attribute.NextAttribute;
        if (previous == null)
            _firstAttribute = next;
        else
            previous.NextAttribute = next;
        if (next == null)
            _lastAttribute = previous;
        else
            next.PreviousAttribute = previous;
        attribute.PreviousAttribute = attribute.NextAttribute = null;
    }

    public void RemoveAllAttributes()
    {
        while (FirstAttribute is { } attribute)
            RemoveAttribute(attribute.Name);
    }

    private static string Decode(byte[] bytes)
    {
        // UTF-32 first, because its byte order mark begins with the one of UTF-16.
        ReadOnlySpan<Encoding> marked = [Encoding.UTF32, Encoding.UTF8, Encoding.Unicode, Encoding.BigEndianUnicode,
            new UTF32Encoding(true, true)];
        foreach (var encoding in marked)
        {
            if (bytes.AsSpan().StartsWith(encoding.Preamble))
                return encoding.GetString(bytes, encoding.Preamble.Length, bytes.Length - encoding.Preamble.Length);
        }
        return Encoding.UTF8.GetString(bytes);
    }
}
