namespace Dawnmere.Base;

/// <summary>Joins relative paths from untrusted sources to a folder, and rejects those that would leave it.</summary>
public static class SafePath
{
    /// <summary>Names that Windows treats as devices in every folder and with any extension. Reading one may block for ever.</summary>
    private static readonly HashSet<string> WindowsDeviceNames = new(
        [
            "CON", "PRN", "AUX", "NUL", "CONIN$", "CONOUT$",
            .. "0123456789¹²³".SelectMany(static number => new[] { $"COM{number}", $"LPT{number}" }),
        ],
        StringComparer.OrdinalIgnoreCase);

    /// <summary>Whether a relative path stays below its folder: not rooted, no drive, no "." or "..", and no device name.</summary>
    public static bool IsInside(string? relative) =>
        !string.IsNullOrEmpty(relative) && relative[0] is not ('/' or '\\') && !relative.Contains(':') && !relative.Any(char.IsControl) &&
        !relative.Split('/', '\\').Any(static part => part.Length > 0 && part.TrimEnd('.', ' ').Length == 0
            || WindowsDeviceNames.Contains(part.Split('.')[0].TrimEnd(' ')));

    /// <summary>Returns the joined path, or null if it would leave the folder.</summary>
    public static string? Join(string folder, string? relative) => IsInside(relative) ? folder + "/" + relative : null;
}
