using System.Security.Cryptography;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Choice between the script module of the package and a downloaded one.</summary>
public sealed class ModuleTests : IDisposable
{
    private static readonly byte[] OwnKey = File.ReadAllBytes(Path.Combine(GamePackage.Content, "../build/keys/module.private"));

    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly (string, string) _savedFolders = (Device.DataPath, Device.PersistentDataPath);
    private readonly (LogCallback, bool) _savedLog = (OBDebug.EngineLog, OBDebug.IsOpenDebug);
    private readonly List<string> _messages = [];

    public ModuleTests()
    {
        Device.DataPath = _root + "/package";
        Device.PersistentDataPath = _root + "/downloads";
        Directory.CreateDirectory(Device.StreamingAssetsPath);
        Directory.CreateDirectory(Device.PersistentDataPath);
        File.WriteAllBytes(PathUtils.SteamingAssetsBundlePath(ScriptModuleLoader.ModuleName), CreateModule("packaged", 5));
        OBDebug.EngineLog = (message, _, _) => _messages.Add(message);
        OBDebug.IsOpenDebug = true;
    }

    public void Dispose()
    {
        (OBDebug.EngineLog, OBDebug.IsOpenDebug) = _savedLog;
        DownloadedFiles.Use(null, null);
        (Device.DataPath, Device.PersistentDataPath) = _savedFolders;
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_root, recursive: true);
    }

    [Theory]
    [InlineData("newer", "downloaded", "")]
    [InlineData("as old", "downloaded", "")]
    [InlineData("older", "packaged", "older than the one")]
    [InlineData("altered", "packaged", "signature")]
    [InlineData("unsigned", "packaged", "signature")]
    [InlineData("signed with another key", "packaged", "signature")]
    [InlineData("empty", "packaged", "signature")]
    [InlineData("the other module", "packaged", "signature")]
    [InlineData("not listed", "packaged", "not the file that was listed")]
    public void Downloaded_module_runs_only_if_it_is_complete_signed_and_not_older(string download, string expected, string error)
    {
        var file = download switch
        {
            "older" => CreateModule("downloaded", 4),
            "as old" => CreateModule("downloaded", 5),
            "unsigned" => "downloaded"u8.ToArray(),
            "signed with another key" => CreateModule("downloaded", 6, CreateKey()),
            "the other module" => CreateModule("downloaded", 6, name: ScriptModuleLoader.PatchModuleName),
            "empty" => [],
            _ => CreateModule("downloaded", 6),
        };
        if (download == "altered") file[0] ^= 1;
        var listed = FileFingerprint.Of(download == "not listed" ? CreateModule("downloaded", 7) : file);
        DownloadedFiles.Use(null, XElement.Parse($"<Files><File Name='{ScriptModuleLoader.ModuleName}' FileSize='{listed.Size}' " +
            $"CRC32='{listed.Crc32}' SHA256='{listed.Sha256}'/></Files>"));
        File.WriteAllBytes(PathUtils.GetPersistentPath(ScriptModuleLoader.ModuleName), file);

        Assert.Equal(expected, System.Text.Encoding.ASCII.GetString(ScriptModuleLoader.Load()!));
        if (error.Length == 0) Assert.Empty(_messages);
        else Assert.Contains(error, Assert.Single(_messages));
    }

    private static byte[] CreateModule(string text, int day, byte[]? key = null, string name = ScriptModuleLoader.ModuleName) =>
        new SignedModule(System.Text.Encoding.ASCII.GetBytes(text), new DateTime(2026, 1, day, 0, 0, 0, DateTimeKind.Utc)).Sign(key
            ?? OwnKey, name);

    private static byte[] CreateKey()
    {
        using var pair = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var key = pair.ExportParameters(includePrivateParameters: true);
        return [.. key.D!, .. key.Q.X!, .. key.Q.Y!];
    }
}
