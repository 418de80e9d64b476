using System.Globalization;

namespace Dawnmere.Game;

public enum WntType
{
    None = 0,
    AppendEnd = 1,
    WntStream = 2,
    WntMemory = 3,
}

/// <summary>The index of scrambled bundles in the package. An edition that ships none leaves it empty.</summary>
public sealed class KyWntLoader
{
    public readonly Dictionary<string, WntFileData> m_dicWntData = [];
    public readonly Dictionary<string, WntFileData> m_dicMD5Data = [];

    public static KyWntLoader Instance { get; } = new();

    public static WntType WntTpye { get; set; } = WntType.AppendEnd;

    public WntFileData? GetWntFileDataByMD5(string md5Path) => m_dicMD5Data.GetValueOrDefault(md5Path);

    public WntFileData? GetWntFileDataByFileName(string filePath) => m_dicWntData.GetValueOrDefault(filePath);
}

/// <summary>One scrambled bundle: its own path with "$" and the key byte behind it, and the name it has in the package.</summary>
public sealed class WntFileData
{
    public string wntFilePath = "";
    public string md5FilePath = "";

    public byte GetAlloctk()
    {
        var parts = wntFilePath.Split('$');
        return parts.Length >= 2 ? byte.Parse(parts[1], CultureInfo.InvariantCulture) : (byte)0;
    }
}
