/*
 * Turns an element tree into indented text with "\r\n" line ends: ToString starts the recursion in
 * GetElementString with an empty indent, and Save writes the same text after a declaration through
 * an XmlDocument.
 */
using System.Text;

namespace Vrel.Xml;

// Writing the tree as text.
public partial class XElement
{
    public override string ToString()
    {
        var text = new StringBuilder();
        GetElementString(text, "");
        return text.ToString();
    }

    /// <summary>Saves this element as an XML file with a declaration. Returns false if that fails.</summary>
    public bool Save(string? path)
    {
        var document = new XmlDocument();
        document.AppendChild(document.CreateXmlDeclaration());
        // The document only lists the node and leaves its Parent alone, so saving does not detach
        // the element from its tree.
        document.AppendChild(this);
        return document.Save(path);
    }

    public void GetAttributeString(StringBuilder builder)
    {
        for (var attribute = FirstAttribute; attribute != null; attribute = attribute.NextAttribute)
            attribute.GetString(builder);
    }

    public void GetElementString(StringBuilder builder, string indent)
    {
        builder.Append(indent).Append('<').Append(Name);
        GetAttributeString(builder);
        // Removed children leave nulls that still count here, so an element whose only child was
        // removed gets an opening and a closing tag instead of "/>".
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
}
