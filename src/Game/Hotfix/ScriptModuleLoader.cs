namespace Dawnmere.Game;

/// <summary>Finds the scripts that this start runs: those that an update brought, when they are whole, signed and not older than
/// the package's, else the package's own.</summary>
public static class ScriptModuleLoader
{
    public const string ModuleName = "ParrowHotfixModule.awb";

    /// <summary>The second module, whose methods can stand in for those of the program.</summary>
    public const string PatchModuleName = "XHotFixModule.awb";

    public static byte[]? Load() => Load(ModuleName);

    /// <summary>The assembly, or null when the game has none that may run.</summary>
    public static byte[]? Load(string name)
    {
        var packaged = Read(name, PathUtils.SteamingAssetsBundlePath(name));
        if (DownloadedFiles.Find(name) is not { } copy)
            return packaged?.Code;
        if (Read(name, copy, file => IsListed(name, file)) is not { } downloaded)
            return packaged?.Code;
        if (packaged == null || downloaded.Made >= packaged.Made)
            return downloaded.Code;
        LogRefusal(copy, "it is older than the one that came with the game");
        return packaged.Code;
    }

    /// <summary>What a download is checked by, before anything else.</summary>
    private static bool IsListed(string name, byte[] file) => DownloadedFiles.FormOf(name) == FileFingerprint.Of(file);

    private static SignedModule? Read(string name, string path, Func<byte[], bool>? isWhole = null)
    {
        try
        {
            var file = File.ReadAllBytes(path);
            if (isWhole?.Invoke(file) == false)
                LogRefusal(path, "it is not the file that was listed");
            else if (SignedModule.Read(Program.Unwrap(file), name) is { } module)
                return module;
            else
                LogRefusal(path, "its signature is not right");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogRefusal(path, error.Message);
        }
        return null;
    }

    private static void LogRefusal(string path, string reason) => OBDebug.LogError($"热更DLL文件加载失败: {path}: {reason}");
}
