namespace Vrel.Xml;

public enum NodeType { Comment, Element, CDATA }

/// <summary>What elements and declarations have in common: a name and a place in the tree.</summary>
public abstract class XmlNode
{
    public XmlNode? Parent { get; set; }

    /// <summary>Null until the first child is appended. A removed child leaves an empty place.</summary>
    public List<XmlNode?>? Children { get; private set; }

    public string Name { get; set; } = "";

    /// <summary>For the program's own use: texts between tags are neither read nor written.</summary>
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
