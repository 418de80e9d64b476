using System.Globalization;

namespace Dawnmere.Game;

/// <summary>How the package hides its bundles. Only WntStream and WntMemory change their bytes.</summary>
public enum WntType
{
    None = 0,
    AppendEnd = 1,
    WntStream = 2,
    WntMemory = 3,
}

/// <summary>List of the scrambled bundles in the package. Empty if the edition has none.</summary>
public sealed class KyWntLoader
{
    public readonly Dictionary<string, WntFileData> m_dicWntData = [];
    public readonly Dictionary<string, WntFileData> m_dicMD5Data = [];

    public static KyWntLoader Instance { get; } = new();

    public static WntType WntTpye { get; set; } = WntType.AppendEnd;

    public WntFileData? GetWntFileDataByMD5(string md5Path) => m_dicMD5Data.GetValueOrDefault(md5Path);

    public WntFileData? GetWntFileDataByFileName(string filePath) => m_dicWntData.GetValueOrDefault(filePath);
}

/// <summary>A scrambled bundle. <see cref="wntFilePath"/> is its real path, followed by "$" and its key byte.
/// <see cref="md5FilePath"/> is its name in the package.</summary>
public sealed class WntFileData
{
    public string wntFilePath = "";
    public string md5FilePath = "";

    /// <summary>Returns the key that unscrambles the bundle. It is part of the path, and 0 if the path has none.</summary>
    public byte GetAlloctk()
    {
        var parts = wntFilePath.Split('$');
        return parts.Length >= 2 ? byte.Parse(parts[1], CultureInfo.InvariantCulture) : (byte)0;
    }
}
