namespace Vrel.Xml;

public enum NodeType { Comment, Element, CDATA }

/// <summary>Base of elements and declarations: a name and a position in the tree.</summary>
public abstract class XmlNode
{
    public XmlNode? Parent { get; set; }

    /// <summary>Null until the first child is appended. Removed children leave a null behind.</summary>
    public List<XmlNode?>? Children { get; private set; }

    public string Name { get; set; } = "";

    /// <summary>Free for the program's own use: text between tags is neither read nor written.</summary>
    public string Value { get; set; } = "";

    public NodeType NodeType { get; set; }

    public void AppendChild(XmlNode node) => (Children ??= []).Add(node);

    public void RemoveChild(XmlNode child)
    {
        for (var i = 0; i < Children?.Count; i++)
        {
            if (Children[i] == child)
                Children[i] = null;
        }
    }
}
