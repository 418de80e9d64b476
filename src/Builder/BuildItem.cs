namespace Dawnmere.Builder;

/// <summary>One file of the package, and how it is built.</summary>
/// <param name="Target">Path in the package, with slashes.</param>
/// <param name="Sources">The file is built again when one of these files changes.</param>
/// <param name="Build">Returns the content of the file. Errors in the sources go into the report.</param>
/// <param name="CodeVersion">Version of code outside the builder that affects the content. The file is built again when it changes.</param>
public sealed record BuildItem(string Target, IReadOnlyList<string> Sources, Func<BuildReport, byte[]> Build, string CodeVersion = "");
