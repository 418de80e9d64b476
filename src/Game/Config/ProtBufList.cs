using System.Reflection;
using ProtoBuf;
using ProtoBuf.Meta;

namespace Dawnmere.Game;

/// <summary>A row that can be loaded from an XML element.</summary>
public interface IXmlVO
{
    void Load(XElement element);
}

/// <summary>A serialized table with rows of any type.</summary>
public interface IProtBufList
{
    /// <summary>Replaces the rows with those in the bytes. Returns false if the bytes are not a valid table.</summary>
    bool Read(byte[] bytes);
}

/// <summary>All rows of a table as one serialized record.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public class ProtBufList<T> : IProtBufList
{
    [ProtoMember(1)] public List<T> lstContent = [];

    /// <summary>Path of the XML source. Only the table tool sets it.</summary>
    public string XMLPath { get; set; } = "";

    /// <summary>Path where the table tool writes the serialized table.</summary>
    public string TagProtoPath { get; set; } = "";

    /// <summary>Name of the XML elements that are rows.</summary>
    public string XMLNode => TableAttribute.Of(typeof(T)).Row;

    public List<T> ListContent => lstContent;

    public static XElement? GetXML(string path) => File.Exists(path) ? XElement.Parse(File.ReadAllText(path)) : null;

    /// <summary>Converts the XML file at <see cref="XMLPath"/> to a serialized table at <see cref="TagProtoPath"/>.</summary>
    public void CreateBytes() => File.WriteAllBytes(TagProtoPath, ToBytes(GetXML(XMLPath)));

    /// <summary>Serializes the rows of an XML document, including rows nested in groups.</summary>
    public byte[] ToBytes(XElement? root) => ToBytes(root, XMLNode);

    /// <param name="row">Name of the XML elements that are rows. A second file of the same row class may use another name.</param>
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
        RowSerializationModel<T>.Instance.Serialize(bytes, new ProtBufList<T> { lstContent = lstContent });
        return DataHelper.CompressIfSmaller(bytes.ToArray());
    }

    public bool Read(byte[] bytes)
    {
        try
        {
            lstContent = ListReader.Read<T>(DataHelper.Unpack(bytes, 0, bytes.Length, DataHelper.MaxTableSize));
            return true;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or IndexOutOfRangeException or OverflowException
            or InvalidDataException)
        {
            OBDebug.LogException(error);
            return false;
        }
    }
}

/// <summary>The serialization model of a row class. It also writes zeros, because a field's initial value would otherwise replace them on
/// loading, and it includes inherited columns.</summary>
file static class RowSerializationModel<T>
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
