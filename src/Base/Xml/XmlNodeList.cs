using System.Collections;

namespace Vrel.Xml;

/// <summary>A list of nodes that returns null for an index outside its bounds.</summary>
public abstract class XmlNodeList : IEnumerable
{
    public abstract int Count { get; }

    public abstract IEnumerator GetEnumerator();

    public virtual XmlNode? Item(int i) => null;
}

public sealed class XmlNodeArrayList(List<XmlNode> nodes) : XmlNodeList
{
    public override int Count => nodes.Count;

    public override IEnumerator GetEnumerator() => nodes.GetEnumerator();

    public override XmlNode? Item(int i) => i >= 0 && i < nodes.Count ? nodes[i] : null;
}
