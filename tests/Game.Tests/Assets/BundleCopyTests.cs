using Xunit;

namespace Dawnmere.Game.Tests.Assets;

/// <summary>A bundle can be among the downloads, in the package, or in both.</summary>
public sealed class BundleCopyTests : IDisposable
{
    private readonly GameFolders _folders = new();
    private readonly LogCallback _log = OBDebug.EngineLog;
    private readonly List<string> _errors = [];

    public BundleCopyTests()
    {
        World.Clear(survivorsToo: true);
        // Another test may have turned off the log.
        OBDebug.IsOpenDebug = true;
        EngineLog.Written += OnEngineLog;
        OBDebug.EngineLog = (message, _, type) => OnLog(message, type == LogType.Error);
    }

    public void Dispose()
    {
        OBDebug.EngineLog = _log;
        EngineLog.Written -= OnEngineLog;
        World.Clear(survivorsToo: true);
        _folders.Dispose();
    }

    [Theory]
    [InlineData("Map/a.awb", "good", "downloaded", 0)]
    [InlineData("Map/a.awb", "missing", "packaged", 0)]
    [InlineData("Map/a.awb", "cut off", "packaged", 1)]
    [InlineData("Map/a.awb", "empty", "packaged", 1)]
    [InlineData("Map/a.awb", "altered", "packaged", 1)]
    [InlineData("../a.awb", "missing", null, 1)]
    [InlineData("Map/../../a.awb", "missing", null, 1)]
    public void Downloaded_bundle_is_preferred_unless_it_is_damaged(string file, string download, string? expected, int errors)
    {
        _folders.Write("package/StreamingAssets/Map/a.awb", CreateBundle("packaged"));
        _folders.Write("package/a.awb", CreateBundle("outside"));
        _folders.Write("a.awb", CreateBundle("outside"));
        var copy = CreateBundle("downloaded");
        Download();

        Assert.Equal(expected, ReadText(KyAssetBundleLoader.Open(file)));
        Assert.Equal(errors, _errors.Count);
        Assert.Equal(download == "good", DownloadedFiles.Find(file) != null);

        if (expected != "downloaded")
            Download();
        var opening = KyAssetBundleLoader.OpenAsync(file);
        for (var i = 0; i < 1000 && !opening.IsDone; i++)
        {
            Thread.Sleep(1);
            GameLoop.Step(0.01);
        }
        Assert.Equal(expected, ReadText(opening.Result));
        Assert.Equal(errors * 2, _errors.Count);
        Assert.Equal(download == "good", DownloadedFiles.Find(file) != null);

        void Download()
        {
            var bytes = download switch
            {
                "cut off" => copy[..^9],
                "empty" => [],
                "altered" => [.. copy[..45], (byte)(copy[45] ^ 1), .. copy[46..]], // a byte of the text
                _ => copy,
            };
            if (download != "missing")
                GameFolders.Download(file, copy, bytes);
        }
    }

    [Fact]
    public void Download_is_deleted_only_if_it_is_damaged()
    {
        _folders.Write("package/StreamingAssets/Map/a.awb", CreateBundle("packaged"));
        var copy = GameFolders.Download("Map/a.awb", CreateBundle("downloaded"));
        using (new FileStream(copy, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Equal("packaged", ReadText(KyAssetBundleLoader.Open("Map/a.awb")));
        Assert.Equal("downloaded", ReadText(KyAssetBundleLoader.Open("Map/a.awb")));

        File.WriteAllBytes(copy, CreateBundle("downloaded")[..^9]);
        Assert.Equal("packaged", ReadText(KyAssetBundleLoader.Open("/Map/a.awb")));
        Assert.False(File.Exists(copy));
    }

    [Theory]
    [InlineData("a b")]
    [InlineData("100%25 ours?")]
    public void Files_are_read_from_folders_with_special_characters(string folder)
    {
        if (OperatingSystem.IsWindows() && folder.Contains('?'))
            return;
        Device.DataPath = $"{_folders.Root}/{folder}/package";
        Device.PersistentDataPath = $"{_folders.Root}/{folder}/downloads";
        _folders.Write(folder + "/package/StreamingAssets/a.txt", "packaged"u8.ToArray());
        Assert.Equal("packaged", WebRequest.Get(PathUtils.WebPath("a.txt")).Text);
        GameFolders.Download("a.txt", "downloaded"u8.ToArray());
        Assert.Equal("downloaded", WebRequest.Get(PathUtils.WebPath("a.txt")).Text);
    }

    private static byte[] CreateBundle(string text) => BundleWriter.Write([("where.ogg", System.Text.Encoding.UTF8.GetBytes(text))]);

    private static string? ReadText(Bundle? bundle) => bundle?.Load<TextAsset>("where")?.Text;

    private void OnEngineLog(string message, string stack, LogLevel level) => OnLog(message, level == LogLevel.Error);

    private void OnLog(string message, bool isError)
    {
        if (isError)
            lock (_errors)
                _errors.Add(message);
    }
}
