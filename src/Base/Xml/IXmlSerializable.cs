namespace Vrel.Xml;

/// <summary>A record that writes itself as XML and reads itself back.</summary>
public interface IXmlSerializable
{
    void WriteXml(StringWriter writer);
    void ReadXml(StringReader reader);
}
