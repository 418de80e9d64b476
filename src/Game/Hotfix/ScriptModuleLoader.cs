namespace Dawnmere.Game;

/// <summary>Selects the module of scripts: the downloaded one if it is complete, signed, and not older than the packaged one. Otherwise the
/// packaged one.</summary>
public static class ScriptModuleLoader
{
    public const string ModuleName = "ParrowHotfixModule.awb";

    /// <summary>Second module. Its methods can replace methods of the program.</summary>
    public const string PatchModuleName = "XHotFixModule.awb";

    public static byte[]? Load() => Load(ModuleName);

    /// <summary>Returns the assembly, or null if no valid one exists.</summary>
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

    /// <summary>Whether a downloaded file is the one in the list of files.</summary>
    private static bool IsListed(string name, byte[] file) =>
        DownloadedFiles.FingerprintOf(name) == FileFingerprint.Of(file);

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
                LogRefusal(path, "its signature is wrong");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogRefusal(path, error.Message);
        }
        return null;
    }

    private static void LogRefusal(string path, string reason) => OBDebug.LogError($"热更DLL文件加载失败: {path}: {reason}");
}
