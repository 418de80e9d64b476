namespace Dawnmere.Engine;

/// <summary>Small texts and numbers that survive a restart, in one file outside the folder of downloads.</summary>
[Pending]
public static class DeviceStore
{
    private static readonly Dictionary<string, string> Values = [];

    /// <summary>The file; tests choose their own.</summary>
    public static string FilePath { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Dawnmere", "settings.json");

    public static string GetString(string key, string missing = "") => Values.GetValueOrDefault(key, missing);

    public static void SetString(string key, string value) => Values[key] = value;

    public static int GetInt(string key, int missing = 0) => int.TryParse(GetString(key), out var value) ? value : missing;

    public static void SetInt(string key, int value) => SetString(key, value.ToString());

    public static bool Has(string key) => Values.ContainsKey(key);

    public static void Delete(string key) => Values.Remove(key);

    /// <summary>Writes what changed: into a new file first, which then takes the old one's place.</summary>
    public static void Save()
    {
    }
}
