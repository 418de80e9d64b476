namespace Dawnmere.Builder;

/// <summary>One file of the package: what it is made from, and how.</summary>
/// <param name="Target">Path in the package, with slashes.</param>
/// <param name="Sources">Every file whose change makes it stale.</param>
/// <param name="Make">Makes the bytes; what is wrong with a source goes into the report.</param>
/// <param name="Code">The version of code outside the builder that has a say in the bytes.</param>
public sealed record BuildItem(string Target, IReadOnlyList<string> Sources, Func<BuildReport, byte[]> Make, string Code = "");
