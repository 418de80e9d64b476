using System.Reflection;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Dawnmere.Game;

/// <summary>A row that can be filled from an element of its table's source.</summary>
public interface IXmlVO
{
    void Load(XElement element);
}

/// <summary>A list file, whatever its rows.</summary>
public interface IProtBufList
{
    /// <summary>Takes the rows over; false when the bytes are no such list.</summary>
    bool Read(byte[] bytes);
}

/// <summary>All rows of one table as one record: the form in which list tables are shipped.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public class ProtBufList<T> : IProtBufList
{
    [ProtoMember(1)] public List<T> lstContent = [];

    /// <summary>The table's source; only the table tool sets it.</summary>
    public string XMLPath { get; set; } = "";

    /// <summary>Where the table tool wants the list file.</summary>
    public string TagProtoPath { get; set; } = "";

    /// <summary>Name of the elements that are rows.</summary>
    public string XMLNode => TableAttribute.Of(typeof(T)).Row;

    public List<T> ListContent => lstContent;

    public static XElement? GetXML(string path) => File.Exists(path) ? XElement.Parse(File.ReadAllText(path)) : null;

    /// <summary>Reads the rows from <see cref="XMLPath"/> and writes them to <see cref="TagProtoPath"/>.</summary>
    public void CreateBytes() => File.WriteAllBytes(TagProtoPath, ToBytes(GetXML(XMLPath)));

    /// <summary>The list file of a document; rows in groups count as well.</summary>
    public byte[] ToBytes(XElement? root) => ToBytes(root, XMLNode);

    /// <param name="row">Name of the elements that are rows; a further file of the same rows may call them otherwise.</param>
    public byte[] ToBytes(XElement? root, string row)
    {
        lstContent = [];
        foreach (var element in XmlManager.GetXElementList(root, row))
        {
            var filled = Activator.CreateInstance<T>();
            (filled as IXmlVO)?.Load(element);
            lstContent.Add(filled);
        }
        var bytes = new MemoryStream();
        ListModel<T>.Instance.Serialize(bytes, new ProtBufList<T> { lstContent = lstContent });
        return DataHelper.Compress(bytes.ToArray());
    }

    public bool Read(byte[] bytes)
    {
        try
        {
            lstContent = ListReader.Read<T>(DataHelper.Unpack(bytes, 0, bytes.Length, DataHelper.MaxTableSize));
            return true;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or IndexOutOfRangeException or OverflowException or InvalidDataException)
        {
            OBDebug.LogException(error);
            return false;
        }
    }
}

/// <summary>Writes zeros as well: a field may begin with another value, which would stay otherwise. Columns that a row class inherits are written like its own.</summary>
file static class ListModel<T>
{
    public static readonly RuntimeTypeModel Instance = Create();

    private static RuntimeTypeModel Create()
    {
        var model = RuntimeTypeModel.Create();
        model.UseImplicitZeroDefaults = false;
        model.AutoCompile = false;
        foreach (var column in RowColumns.Of(typeof(T)).All)
            if (column.Field.DeclaringType != typeof(T) && column.Field.GetCustomAttribute<ProtoMemberAttribute>() is { } member)
                model.Add(typeof(T), true).Add(member.Tag, column.Field.Name);
        return model;
    }
}
