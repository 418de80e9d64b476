namespace Dawnmere.Base;

/// <summary>Joins names that came from outside to a folder of ours, and lets none of them leave it.</summary>
public static class SafePath
{
    /// <summary>Whether a name stays below the folder it is joined to: no root, no drive, no way up. One path has one name.</summary>
    public static bool IsInside(string? relative) =>
        !string.IsNullOrEmpty(relative) && relative[0] is not ('/' or '\\') && !relative.Contains(':') && !relative.Any(char.IsControl) &&
        !relative.Split('/', '\\').Any(static folder => folder is "." or "..");

    /// <summary>The joined path, or null for a name that would leave the folder.</summary>
    public static string? Join(string folder, string? relative) => IsInside(relative) ? folder + "/" + relative : null;
}
