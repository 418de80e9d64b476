using System.Text;

namespace Vrel.Xml;

/// <summary>
/// An element with its attributes in order. Every table, index and version file of the client is read as a tree of these:
/// <see cref="Parse(string)"/>, then <see cref="ElementsList"/> for the rows, then the typed getters for their columns.
/// </summary>
public partial class XElement : XmlNode
{
    // Most elements are rows that are only asked for values. So the attributes stay where they stand in the document until
    // somebody wants one of them.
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

    /// <summary>The top element; several of them, or none, come inside an element named "root".</summary>
    /// <exception cref="FormatException">The text breaks off the rules in a way that cannot be passed over.</exception>
    public static XElement Parse(string text) => XmlParser.Parse(text);

    /// <summary>Reads UTF-8, or what the byte-order mark says; null when it cannot be read.</summary>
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

    /// <summary>Null when there is no such file.</summary>
    public static XElement? Load(string path) => File.Exists(path) ? XmlParser.Parse(Decode(File.ReadAllBytes(path))) : null;

    /// <summary>The child is not taken out of the element it was in before.</summary>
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

    /// <summary>Appends even if there is one of that name.</summary>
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

    /// <summary>Replaces the value or appends the attribute; a null value removes it.</summary>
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
        // UTF-32 first: its mark begins with that of UTF-16.
        ReadOnlySpan<Encoding> marked = [Encoding.UTF32, Encoding.UTF8, Encoding.Unicode, Encoding.BigEndianUnicode, new UTF32Encoding(true, true)];
        foreach (var encoding in marked)
        {
            if (bytes.AsSpan().StartsWith(encoding.Preamble))
                return encoding.GetString(bytes, encoding.Preamble.Length, bytes.Length - encoding.Preamble.Length);
        }
        return Encoding.UTF8.GetString(bytes);
    }
}
