using System.Text;

namespace Dawnmere.Game;

/// <summary>What this game takes from the server on which it plays. Scripts, panels, effects and the program's own resources are made for each other, so
/// they come together or not at all: when whoever signs the scripts of this game has signed the list of them, too. Of a friend's server it takes what his world
/// is made of, and plays there with what lies in its own package.</summary>
public static class ContentPolicy
{
    /// <summary>Raised with a change after which games of before cannot play with those of today, as host or as guest: a command that one of them must
    /// know, a table in another form. Each player is told then whose game is to be renewed.</summary>
    public const int Generation = 1;

    /// <summary>The list of panels.</summary>
    public const string Panels = "main.txt";

    /// <summary>The attribute by which a list of files says when it was signed, and by whom.</summary>
    public const string Signature = "Signed";

    /// <summary>The time stands before it. Whatever else were there would count as a part of the list.</summary>
    private const int SignatureSize = 8 + 64;

    /// <summary>Whether the makers of this game have also made what the server has, and not before its package.</summary>
    public static bool IsOwn => DownloadedFiles.World.Signed >= (DownloadedFiles.Package.Signed ?? DateTime.MinValue);

    /// <summary>Whether a file of the server may be fetched, or used when it was fetched before.</summary>
    public static bool Takes(string file) => !BelongsToProgram(file) || IsOwn || IsEffect(file) && !File.Exists(PathUtils.PackagedBundlePath(file));

    public static bool BelongsToProgram(string file) =>
        file is Panels or ScriptModuleLoader.ModuleName or ScriptModuleLoader.PatchModuleName or Resources.File || file.StartsWith("UI/", StringComparison.Ordinal) || IsEffect(file);

    /// <summary>For the builder, who has the key.</summary>
    /// <param name="files">All that lie in the package, with their sums.</param>
    public static string Sign(IEnumerable<(string Name, string Sum)> files, DateTime made, byte[] privateKey)
    {
        var text = TextOf(files);
        return Convert.ToBase64String(new SignedModule(text, made).Sign(privateKey, DownloadedFiles.IndexName).AsSpan(text.Length));
    }

    /// <summary>When the makers of this game have signed these files; null when they have not.</summary>
    internal static DateTime? TimeOf(XElement list, IEnumerable<(string Name, string Sum)> files) =>
        Read(list) is { Length: SignatureSize } signature ? SignedModule.Read([.. TextOf(files), .. signature], DownloadedFiles.IndexName)?.Made : null;

    /// <summary>The same by the list's own words.</summary>
    internal static DateTime? ClaimedTimeOf(XElement list) =>
        Read(list) is { Length: SignatureSize } signature && BitConverter.ToInt64(signature) is >= 0 and var ticks && ticks <= DateTime.MaxValue.Ticks
        ? new DateTime(ticks, DateTimeKind.Utc)
        : null;

    private static byte[] Read(XElement list)
    {
        var signature = new byte[256];
        return Convert.TryFromBase64String(list.GetAttributeStr(Signature), signature, out var length) ? signature[..length] : [];
    }

    /// <summary>No name has a line's end in it, so none can be read as two.</summary>
    private static byte[] TextOf(IEnumerable<(string Name, string Sum)> files) => Encoding.UTF8.GetBytes(string.Concat(files.Where(static file => BelongsToProgram(file.Name))
        .OrderBy(static file => file.Name, StringComparer.Ordinal).Select(static file => $"{file.Sum} {file.Name}\n")));

    /// <summary>Made of the program's components. One that only the friend's world has comes from there.</summary>
    private static bool IsEffect(string file) => file.StartsWith("Decoration/", StringComparison.Ordinal) || file.StartsWith("OtherModel/", StringComparison.Ordinal);
}
