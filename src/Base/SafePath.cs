namespace Dawnmere.Base;

/// <summary>Joins names that came from outside to a folder of ours, and lets none of them leave it.</summary>
public static class SafePath
{
    /// <summary>Windows finds them in every folder, whatever stands behind a dot. Who reads one may wait for ever.</summary>
    private static readonly HashSet<string> WindowsDeviceNames = new(
        ["CON", "PRN", "AUX", "NUL", "CONIN$", "CONOUT$", .. "0123456789¹²³".SelectMany(static number => new[] { $"COM{number}", $"LPT{number}" })],
        StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether a name stays below the folder it is joined to: no root, no drive, no way up, no device. One path has one name.</summary>
    public static bool IsInside(string? relative) =>
        !string.IsNullOrEmpty(relative) && relative[0] is not ('/' or '\\') && !relative.Contains(':') && !relative.Any(char.IsControl) &&
        !relative.Split('/', '\\').Any(static part => part.Length > 0 && part.TrimEnd('.', ' ').Length == 0 || WindowsDeviceNames.Contains(part.Split('.')[0].TrimEnd(' ')));

    /// <summary>The joined path, or null for a name that would leave the folder.</summary>
    public static string? Join(string folder, string? relative) => IsInside(relative) ? folder + "/" + relative : null;
}
