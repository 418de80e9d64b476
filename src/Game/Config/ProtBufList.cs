using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A row that can be filled from an element of its table's source.</summary>
public interface IXmlVO
{
    void Load(XElement element);
}

/// <summary>All rows of one table as one record: the form in which list tables are shipped.
/// Each table derives a class of its own that names the elements of its source.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public class ProtBufList<T>(string node)
{
    [ProtoMember(1)] public List<T> lstContent = [];

    public ProtBufList() : this("")
    {
    }

    /// <summary>The table's source; only the builder sets it.</summary>
    public string XMLPath { get; set; } = "";

    /// <summary>Where the builder wants the list file.</summary>
    public string TagProtoPath { get; set; } = "";

    /// <summary>Name of the elements that are rows.</summary>
    public string XMLNode => node;

    public List<T> ListContent => lstContent;

    public static XElement? GetXML(string path) => File.Exists(path) ? XElement.Parse(File.ReadAllText(path)) : null;

    /// <summary>Reads the rows from <see cref="XMLPath"/> and writes them to <see cref="TagProtoPath"/>.</summary>
    public void CreateBytes() => File.WriteAllBytes(TagProtoPath, ToBytes(GetXML(XMLPath)));

    /// <summary>The list file of a document; rows in groups count as well.</summary>
    public byte[] ToBytes(XElement? root)
    {
        lstContent = [];
        foreach (var element in XmlManager.GetXElementList(root, XMLNode))
        {
            var row = Activator.CreateInstance<T>();
            (row as IXmlVO)?.Load(element);
            lstContent.Add(row);
        }
        return DataHelper.ObjectToBytes(new ProtBufList<T> { lstContent = lstContent });
    }
}
