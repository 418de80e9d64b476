namespace Vrel.Xml;

// Finding child elements and descendants.
public partial class XElement
{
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

    /// <summary>This element and all its descendants, parents before children.</summary>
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

    /// <summary>All elements with this name in the tree, including this one: the rows of a table.</summary>
    public List<XElement> ElementsList(string name) => [.. DescendantsAndSelf(name)];

    /// <summary>The first element with this name in the tree, including this one, or null.</summary>
    public XElement? ElementEx(string name) => DescendantsAndSelf(name).FirstOrDefault();

    /// <summary>The direct children with this name.</summary>
    public virtual XmlNodeList GetElementsByTagName(string? name) =>
        new XmlNodeArrayList(Children?.OfType<XmlNode>().Where(child => child.Name == name).ToList() ?? []);
}
