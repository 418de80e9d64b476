using System.Text;
using Dawnmere.Base;

namespace Vrel.Xml;

/// <summary>The first line of a file.</summary>
public sealed class XmlDeclaration(string version, string encoding, string standalone) : XmlNode
{
    public string version { get; set; } = version;
    public string encoding { get; set; } = encoding;
    public string standalone { get; set; } = standalone;

    public override string ToString() => $"<?xml version=\"{version}\" encoding=\"{encoding}\" {standalone} ?>\r\n";
}

/// <summary>For scripts: a file to be written, a declaration and elements in order.</summary>
public sealed class XmlDocument
{
    public List<XmlNode> children { get; } = [];

    /// <summary>What <see cref="LoadXml"/> read; it is not among the children and is not written.</summary>
    public XElement? DocumentElement { get; private set; }

    public void LoadXml(string text) => DocumentElement = XmlParser.Parse(text);

    public XElement CreateElement(string name) => new(name);

    public XmlDeclaration CreateXmlDeclaration(string version = "1.0", string encoding = "utf-8", string standalone = "") =>
        new(version, encoding, standalone);

    public void AppendChild(XmlNode node) => children.Add(node);

    /// <summary>Replaces the whole file, or leaves it as it was and answers false.</summary>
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
