namespace Dawnmere.Game;

/// <summary>What of a map must still be fetched before it can be shown.</summary>
[Pending]
public static class DownLoadUtils
{
    public static string GetResName(string folder, string name) => name;
}
