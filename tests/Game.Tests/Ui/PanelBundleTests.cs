using System.IO.Hashing;
using System.Net;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Which asset bundles a panel needs, and how missing ones are downloaded.</summary>
public sealed class PanelBundleTests : PanelTestBase
{
    private const string Name = "uiresources/prefabs/ui/test.awb";

    private readonly HttpListener _server = new();
    private readonly string _host = $"http://127.0.0.1:{FreePort()}/";

    public PanelBundleTests()
    {
        _server.Prefixes.Add(_host);
        _server.Start();
        DownloadManager.HOST = _host;
        DownloadedAssetManifest.Instance.ClearAllDownloadFile();
    }

    public override void Dispose()
    {
        // Downloads run one after another, so the earlier ones have ended when an empty one has. Otherwise they would write into folders
        // that are being deleted.
        var isIdle = false;
        DownloadManager.Instance.DoRequest([], _ => isIdle = true, 0);
        for (var i = 0; i < 1000 && !isIdle; i++)
        {
            Thread.Sleep(10);
            Step();
        }
        DownloadManager.HOST = "";
        DownloadedFiles.Use(null, null);
        _server.Close();
        base.Dispose();
    }

    private static int FreePort()
    {
        using var socket = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }

    /// <summary>Creates a bundle list. Each row is "name checksum isLocal dependencies", without dependencies "-".</summary>
    private static string BundleList(params string[] rows)
    {
        var items = rows.Select(static row =>
        {
            var part = row.Split(' ');
            var count = part[3] == "-" ? 0 : part[3].Split(',').Length;
            return $"<UIAssetBundleItem Name='{part[0]}' Crc='{part[1]}' IsLocal='{part[2]}' DepNum='{count}' DepIndex='{part[3]}'/>";
        });
        return $"<?xml version='1.0'?><Config><UIAssetBundleTotalCount Count='{rows.Length}'/>{string.Concat(items)}</Config>";
    }

    [Fact]
    public void Text_and_binary_list_have_the_same_content()
    {
        var binary = new MemoryStream();
        using (var writer = new BinaryWriter(binary))
        {
            writer.Write(2);
            foreach (var (name, crc, dependencies) in new[] { ("a.awb", 4000000000, new short[] { 1 }), ("b.awb", 7u, []) })
            {
                writer.Write(name);
                writer.Write(crc);
                writer.Write((byte)1);
                writer.Write((ushort)dependencies.Length);
                foreach (var dependency in dependencies)
                    writer.Write(dependency);
            }
        }
        var fromText = new UIAssetManifest();
        var fromBytes = new UIAssetManifest();
        Assert.True(fromText.ParseMainConfig(BundleList("a.awb -294967296 True 1", "b.awb 7 True -")));
        Assert.True(fromBytes.ParseMainConfig(binary.ToArray()));
        foreach (var list in new[] { fromText, fromBytes })
        {
            Assert.Equal(4000000000, list.GetAssetBundleCRC("a.awb"));
            Assert.Equal("b.awb", Assert.Single(list.GetDirectDependencies("a.awb")!).Name);
        }
    }

    [Theory]
    [InlineData("ff ff ff 7f 01")] // more entries than the file can hold
    [InlineData("01 00 00 00 01 61 00 00 00 00 01 01 00 05 00")] // depends on a missing entry
    [InlineData("01")]
    public void Damaged_list_is_rejected(string bytes) =>
        Assert.False(new UIAssetManifest().ParseMainConfig(Convert.FromHexString(bytes.Replace(" ", ""))));

    [Fact]
    public void Bundles_are_missing_if_no_local_copy_has_the_current_checksum()
    {
        Pack("UI/same.awb", [Template("TestPanel")]);
        UIAssetManifest.LocalInstance.ParseMainConfig(BundleList($"{Name} 1 True -", "old.awb 1 True -", "same.awb 5 True -"));
        var assets = GameLoader.Instance;
        Assert.Empty(assets.CollectAssetBundle("UIResources/Prefabs/UI/Test/TestPanel.prefab"));
        // The first two depend on each other.
        UIAssetManifest.RemoteInstance.ParseMainConfig(BundleList($"{Name} 1 True 1,2,3", "old.awb 2 True 0", "same.awb 5 True -",
            "new.awb 9 False 1"));
        Assert.Equal(["old.awb 2", "new.awb 9"], assets.CollectAssetBundle("UIResources/Prefabs/UI/Test/TestPanel.prefab")
            .Select(static bundle => $"{bundle.Name} {bundle.Crc32}"));
    }

    /// <summary>An effect is destroyed, for example, when its window closes.</summary>
    [Fact]
    public void Destroyed_objects_do_not_count_as_loaded()
    {
        var before = GameLoader.Instance.LoadedCount;
        for (var i = 0; i < 3; i++)
            EngineObject.DestroyNow(GameLoader.Instance.LoadAssetSync("UIResources/Prefabs/UI/Test/TestPanel.prefab"));
        var panel = GameLoader.Instance.LoadAssetSync("UIResources/Prefabs/UI/Test/TestPanel.prefab");
        Assert.Equal(before + 1, GameLoader.Instance.LoadedCount);
        GameLoader.Instance.UnLoad(panel);
        GameLoader.Instance.Assets.CloseUnused();
        Assert.DoesNotContain(Name, GameLoader.Instance.Assets.OpenBundles);
    }

    /// <summary>The bundle in the package is outdated. The server has a newer one, or its answer fails.</summary>
    [Theory]
    [InlineData("length", "BackPack", true)]
    [InlineData("no length", "BackPack", true)]
    [InlineData("not found", "", false)]
    [InlineData("closed meanwhile", "", false)]
    public async Task Panel_opens_when_its_bundle_is_downloaded(string answer, string open, bool isOpen)
    {
        var file = Zip([Template("TestPanel")]);
        var checksum = Crc32.HashToUInt32(file);
        UIAssetManifest.RemoteInstance.ParseMainConfig(BundleList($"{Name} {(int)checksum} False -"));
        GameFolders.Expect(("UI/" + Name, file));
        Register(First);
        Manager.OpenUI(First);
        Assert.Equal(("", true), (OpenPanels, Manager.UIIsOpen(First)));
        if (answer == "closed meanwhile")
            Manager.CloseUIById(First);
        var request = await _server.GetContextAsync();
        Assert.Equal("/UI/" + Name, request.Request.Url!.AbsolutePath);
        if (answer == "not found")
            request.Response.StatusCode = 404;
        else if (answer == "no length")
            request.Response.SendChunked = true;
        else
            request.Response.ContentLength64 = file.Length;
        if (answer != "not found")
            request.Response.OutputStream.Write(file);
        request.Response.Close();
        for (var i = 0; i < 100 && !IsDone(); i++)
        {
            await Task.Delay(10);
            Step();
        }
        Assert.Equal((open, isOpen), (OpenPanels, Manager.UIIsOpen(First)));

        bool IsDone() => answer == "not found" ? !Manager.UIIsOpen(First) : DownloadedAssetManifest.Instance.VerifyFile(Name, checksum)
            && OpenPanels == open;
    }

    [Fact]
    public async Task Damaged_download_is_repeated_when_the_panel_opens_again()
    {
        var file = Zip([Template("TestPanel")]);
        var checksum = Crc32.HashToUInt32(file);
        UIAssetManifest.RemoteInstance.ParseMainConfig(BundleList($"{Name} {(int)checksum} False -"));
        File.Delete($"{Device.StreamingAssetsPath}/UI/{Name}");
        var copy = GameFolders.Download("UI/" + Name, file, file[..^5]);
        DownloadedAssetManifest.Instance.AddBundleObject([new(Name, checksum)]);
        DownloadedAssetManifest.Instance.WriteDownloadRecords();
        Register(First);
        Manager.OpenUI(First);
        Assert.Equal(("", false), (OpenPanels, File.Exists(copy)));

        Manager.OpenUI(First);
        var request = await _server.GetContextAsync().WaitAsync(TimeSpan.FromSeconds(5));
        request.Response.Close(file, willBlock: true);
        for (var i = 0; i < 100 && OpenPanels == ""; i++)
        {
            await Task.Delay(10);
            Step();
        }
        Assert.Equal("BackPack", OpenPanels);
    }
}
