using System.Text;

namespace Vrel.Xml;

/// <summary>
/// An element with its attributes in order. Every table, index and version file of the client is read as a tree of these:
/// <see cref="Parse(string)"/>, then <see cref="ElementsList"/> for the rows, then the typed getters for their columns.
/// </summary>
public partial class XElement : XmlNode
{
    private XAttribute? _first;
    private XAttribute? _last;

    public XElement(string name = "") => Name = name;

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

    // ---- building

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
        var attribute = new XAttribute(name, value) { PreviousAttribute = _last };
        if (_last == null)
            _first = attribute;
        else
            _last.NextAttribute = attribute;
        return _last = attribute;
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
        var (previous, next) = (attribute.PreviousAttribute, attribute.NextAttribute);
        if (previous == null)
            _first = next;
        else
            previous.NextAttribute = next;
        if (next == null)
            _last = previous;
        else
            next.PreviousAttribute = previous;
        attribute.PreviousAttribute = attribute.NextAttribute = null;
    }

    public void RemoveAllAttributes()
    {
        while (_first != null)
            RemoveAttribute(_first.Name);
    }

    // ---- searching

    public IEnumerable<XElement> Elements()
    {
        for (var i = 0; i < Children?.Count; i++)
        {
            if (Children[i] is XElement element)
                yield return element;
        }
    }

    public IEnumerable<XElement> Elements(string name) => Elements().Where(element => element.Name == name);

    public XElement? Element(string name) => Elements(name).FirstOrDefault();

    /// <summary>This element and everything below it, each parent before its children.</summary>
    public IEnumerable<XElement> DescendantsAndSelf()
    {
        yield return this;
        if (Children == null)
            yield break;
        var open = new Stack<(List<XmlNode?> Children, int Next)>();
        open.Push((Children, 0));
        while (open.TryPop(out var level))
        {
            if (level.Next >= level.Children.Count)
                continue;
            open.Push((level.Children, level.Next + 1));
            if (level.Children[level.Next] is not XElement element)
                continue;
            yield return element;
            if (element.Children != null)
                open.Push((element.Children, 0));
        }
    }

    public IEnumerable<XElement> DescendantsAndSelf(string name) => DescendantsAndSelf().Where(element => element.Name == name);

    /// <summary>All elements of that name in the tree, this one included: the rows of a table.</summary>
    public List<XElement> ElementsList(string name) => [.. DescendantsAndSelf(name)];

    /// <summary>The first element of that name in the tree, this one included.</summary>
    public XElement? ElementEx(string name) => DescendantsAndSelf(name).FirstOrDefault();

    /// <summary>The direct children of that name.</summary>
    public virtual XmlNodeList GetElementsByTagName(string? name) =>
        new XmlNodeArrayList(Children?.OfType<XmlNode>().Where(child => child.Name == name).ToList() ?? []);

    // ---- writing

    public override string ToString()
    {
        var text = new StringBuilder();
        GetElementString(text, "");
        return text.ToString();
    }

    /// <summary>Writes a file with a declaration and this element; false when that fails.</summary>
    public bool Save(string? path)
    {
        var document = new XmlDocument();
        document.AppendChild(document.CreateXmlDeclaration());
        document.AppendChild(this);
        return document.Save(path);
    }

    public void GetAttributeString(StringBuilder builder)
    {
        for (var attribute = _first; attribute != null; attribute = attribute.NextAttribute)
            attribute.GetString(builder);
    }

    public void GetElementString(StringBuilder builder, string indent)
    {
        builder.Append(indent).Append('<').Append(Name);
        GetAttributeString(builder);
        if (Children is null or { Count: 0 })
        {
            builder.Append("/>\r\n");
            return;
        }
        builder.Append(">\r\n");
        foreach (var child in Elements())
            child.GetElementString(builder, indent + '\t');
        builder.Append(indent).Append("</").Append(Name).Append(">\r\n");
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
