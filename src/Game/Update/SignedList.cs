using System.Text;

namespace Dawnmere.Game;

/// <summary>A list of files as a server sends it: XML that ends with a comment. The comment holds the signature of the script module's key
/// over everything before it, and over the name of the list.</summary>
public static class SignedList
{
    private const string Start = "<!--", End = "-->";

    /// <summary>In characters. Time and signature have 72 bytes, which are 96 in Base64.</summary>
    private const int CommentLength = 4 + 96 + 3;

    /// <summary>Returns the list, or null if this key has not signed it under this name.</summary>
    public static XElement? Read(byte[] file, string name)
    {
        var end = file.Length - CommentLength;
        if (end < 0)
            return null;
        var signature = new byte[CommentLength];
        var comment = Encoding.ASCII.GetString(file, end, CommentLength);
        var isSigned = comment.StartsWith(Start, StringComparison.Ordinal) && comment.EndsWith(End, StringComparison.Ordinal) &&
            Convert.TryFromBase64String(comment[Start.Length..^End.Length], signature, out var length) &&
            SignedModule.Read([.. file[..end], .. signature[..length]], name) != null;
        return isSigned ? XElement.Parse(file[..end]) : null;
    }

    /// <summary>Returns the list with its signature. Only the builder has the private key.</summary>
    public static byte[] Sign(byte[] list, string name, byte[] privateKey)
    {
        var signed = new SignedModule(list, DateTime.UtcNow).Sign(privateKey, name);
        return [.. list, .. Encoding.ASCII.GetBytes(Start + Convert.ToBase64String(signed.AsSpan(list.Length)) + End)];
    }

    /// <summary>Whether the list belongs to the release that a version file names. Its root repeats the attributes of the
    /// release.</summary>
    public static bool IsOfRelease(this XElement list, XElement? version) =>
        version?.ElementEx("Resource") is { } release && list.Attributes().Any() &&
        list.Attributes().All(attribute => release.GetAttributeStr(attribute.Name) == attribute.Value);
}
