using System.Text;
using Dawnmere.Base;

namespace Vrel.Xml;

/// <summary>The XML declaration, the first line of a file.</summary>
public sealed class XmlDeclaration(string version, string encoding, string standalone) : XmlNode
{
    public string version { get; set; } = version;
    public string encoding { get; set; } = encoding;
    public string standalone { get; set; } = standalone;

    public override string ToString() => $"<?xml version=\"{version}\" encoding=\"{encoding}\" {standalone} ?>\r\n";
}

/// <summary>An XML file to be written: a declaration and elements, in order.</summary>
public sealed class XmlDocument
{
    public List<XmlNode> children { get; } = [];

    /// <summary>The tree read by <see cref="LoadXml"/>. It is not in <see cref="children"/> and is not saved.</summary>
    public XElement? DocumentElement { get; private set; }

    public void LoadXml(string text) => DocumentElement = XmlParser.Parse(text);

    public XElement CreateElement(string name) => new(name);

    public XmlDeclaration CreateXmlDeclaration(string version = "1.0", string encoding = "utf-8", string standalone = "") =>
        new(version, encoding, standalone);

    public void AppendChild(XmlNode node) => children.Add(node);

    /// <summary>Replaces the file atomically. Returns false, and leaves the old file, if that fails.</summary>
    public bool Save(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return false;
        try
        {
            AtomicFile.Write(path, Encoding.UTF8.GetBytes(string.Concat(children)));
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return false;
        }
    }
}
