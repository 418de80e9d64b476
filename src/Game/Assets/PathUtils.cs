namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Paths of the client's files. A downloaded copy comes before the packaged one.</summary>
public static class PathUtils
{
    private static readonly string[] Schemes = ["http://", "ftp://", "https://", "file://", "jar:file://"];

    /// <summary>Relative paths whose downloaded copy was found before. They are not searched for again.</summary>
    public static readonly Dictionary<string, byte> PersistentPathDict = [];

    public static string persistentDataPath => Device.PersistentDataPath;

    public static string streamingAssetsPath => Device.StreamingAssetsPath;

    public static string dataPath => Device.DataPath;

    /// <summary>Returns the path of a downloaded copy. A name that would leave the folder gives a path that never exists.</summary>
    public static string GetPersistentPath(string path) => JoinSafely(persistentDataPath, path);

    /// <summary>Returns the address of a file. Escapes "%" and "?", because the path of a player's folder can contain them.</summary>
    public static string GetWWWPath(string path) => Array.Exists(Schemes, scheme => path.StartsWith(scheme, StringComparison.Ordinal))
        ? path
        : "file:///" + path.Replace("%", "%25", StringComparison.Ordinal).Replace("?", "%3F", StringComparison.Ordinal);

    public static string ProjectPath() => "file:///" + dataPath + "/../";

    public static string SteamingAssetsPath(string path) =>
        SteamingAssetsBundlePath(path) is var file && OperatingSystem.IsWindows() ? file : GetWWWPath(file);

    public static string SteamingAssetsPath_DontUseThis(string path) => SteamingAssetsPath(path);

    /// <summary>Returns the path of the packaged copy. A name that would leave the folder gives a path that never exists.</summary>
    public static string SteamingAssetsBundlePath(string path) => JoinSafely(streamingAssetsPath, path);

    public static string GameResPath(string path) => "GameRes/" + path;

    public static string LoginResPath(string path) => "LoginRes/" + path;

    public static string IsolateResPath(string path) => "IsolateRes/" + path;

    /// <summary>Returns the address of a file of the game for a web request.</summary>
    public static string WebPath(string uri) =>
        DownloadedFiles.Find(uri) is { } downloaded ? GetWWWPath(downloaded) : SteamingAssetsPath(uri);

    /// <summary>Returns the path from which a bundle is opened.</summary>
    public static string AssetBundleWebPath(string url) => DownloadedFiles.Find(url) ?? PackagedBundlePath(url);

    /// <summary>Returns the path of the packaged copy of a bundle, which may be scrambled.</summary>
    public static string PackagedBundlePath(string url) =>
        KyAssetBundleLoader.TryAssetBundlePath(url, out var scrambled) ? scrambled : SteamingAssetsBundlePath(url);

    public static string GetAssetName(string resName) => resName.LastIndexOf('.') is >= 0 and var dot ? resName[..dot] : resName;

    public static string GetImageAssetBnudleName(string resName)
    {
        foreach (var extension in new[] { ".png", ".PNG", ".JPG", ".jpg" })
            if (resName.Contains(extension, StringComparison.Ordinal))
                return resName.Replace(extension, ".awb", StringComparison.Ordinal);
        return resName;
    }

    public static string GetImageAssetBundleName(string resName)
    {
        var slash = resName.LastIndexOf('/');
        var dot = resName.LastIndexOf('.');
        if (slash >= 0 && dot > slash)
            return resName[(slash + 1)..dot];
        OBDebug.LogError("加载ShowNetImage文件名称错误 :" + resName);
        return "";
    }

    private static string JoinSafely(string folder, string path)
    {
        if (SafePath.Join(folder, path.TrimStart('/')) is { } inside)
            return inside;
        OBDebug.LogError("refused a file name that leaves its folder: ", path);
        return folder + "/.refused";
    }
}
