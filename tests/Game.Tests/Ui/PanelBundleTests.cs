using System.IO.Hashing;
using System.Net;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Which bundles a panel needs, and how the missing ones come.</summary>
public sealed class PanelBundleTests : PanelStage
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

    /// <summary>Rows are "name crc isLocal needs".</summary>
    private static string List(params string[] rows) =>
        $"<?xml version='1.0'?><Config><UIAssetBundleTotalCount Count='{rows.Length}'/>" + string.Concat(rows.Select(static row =>
            row.Split(' ') is var part && part[3] is var needs
                ? $"<UIAssetBundleItem Name='{part[0]}' Crc='{part[1]}' IsLocal='{part[2]}' DepNum='{(needs == "-" ? 0 : needs.Split(',').Length)}' DepIndex='{needs}'/>"
                : "")) + "</Config>";

    [Fact]
    public void Both_forms_of_the_list_say_the_same()
    {
        var binary = new MemoryStream();
        using (var writer = new BinaryWriter(binary))
        {
            writer.Write(2);
            foreach (var (name, crc, needs) in new[] { ("a.awb", 4000000000, new short[] { 1 }), ("b.awb", 7u, []) })
            {
                writer.Write(name);
                writer.Write(crc);
                writer.Write((byte)1);
                writer.Write((ushort)needs.Length);
                foreach (var need in needs)
                    writer.Write(need);
            }
        }
        var fromText = new UIAssetManifest();
        var fromBytes = new UIAssetManifest();
        Assert.True(fromText.ParseMainConfig(List("a.awb -294967296 True 1", "b.awb 7 True -")));
        Assert.True(fromBytes.ParseMainConfig(binary.ToArray()));
        foreach (var list in new[] { fromText, fromBytes })
        {
            Assert.Equal(4000000000, list.GetAssetBundleCRC("a.awb"));
            Assert.Equal("b.awb", Assert.Single(list.GetDirectDependencies("a.awb")!).Name);
        }
    }

    [Theory]
    [InlineData("ff ff ff 7f 01")] // more entries than the file can hold
    [InlineData("01 00 00 00 01 61 00 00 00 00 01 01 00 05 00")] // needs an entry that is not there
    [InlineData("01")]
    public void A_damaged_list_is_refused(string bytes) =>
        Assert.False(new UIAssetManifest().ParseMainConfig(Convert.FromHexString(bytes.Replace(" ", ""))));

    [Fact]
    public void Only_what_is_neither_packed_nor_downloaded_in_its_newest_form_is_missing()
    {
        Pack("UI/same.awb", [Template("TestPanel")]);
        UIAssetManifest.LocalInstance.ParseMainConfig(List($"{Name} 1 True -", "old.awb 1 True -", "same.awb 5 True -"));
        var assets = GameLoader.Instance;
        Assert.Empty(assets.CollectAssetBundle("UIResources/Prefabs/UI/Test/TestPanel.prefab"));
        // They need each other in a circle.
        UIAssetManifest.RemoteInstance.ParseMainConfig(List($"{Name} 1 True 1,2,3", "old.awb 2 True 0", "same.awb 5 True -",
            "new.awb 9 False 1"));
        Assert.Equal(["old.awb 2", "new.awb 9"], assets.CollectAssetBundle("UIResources/Prefabs/UI/Test/TestPanel.prefab")
            .Select(static bundle => $"{bundle.Name} {bundle.Crc32}"));
    }

    /// <summary>Such as an effect in a window that has closed.</summary>
    [Fact]
    public void What_was_destroyed_is_no_longer_on_loan()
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

    /// <summary>The package's panel is outdated; the server has a newer one, or fails.</summary>
    [Theory]
    [InlineData("length", "BackPack", true)]
    [InlineData("no length", "BackPack", true)]
    [InlineData("not there", "", false)]
    [InlineData("closed meanwhile", "", false)]
    public async Task A_panel_opens_when_its_bundle_has_come(string answer, string open, bool isOpen)
    {
        var file = Zip([Template("TestPanel")]);
        var checksum = Crc32.HashToUInt32(file);
        UIAssetManifest.RemoteInstance.ParseMainConfig(List($"{Name} {(int)checksum} False -"));
        GameFolders.Expect(("UI/" + Name, file));
        Add(First);
        Manager.OpenUI(First);
        Assert.Equal(("", true), (Open, Manager.UIIsOpen(First)));
        if (answer == "closed meanwhile")
            Manager.CloseUIById(First);
        var request = await _server.GetContextAsync();
        Assert.Equal("/UI/" + Name, request.Request.Url!.AbsolutePath);
        if (answer == "not there")
            request.Response.StatusCode = 404;
        else if (answer == "no length")
            request.Response.SendChunked = true;
        else
            request.Response.ContentLength64 = file.Length;
        if (answer != "not there")
            request.Response.OutputStream.Write(file);
        request.Response.Close();
        for (var i = 0; i < 100 && !Waited(); i++)
        {
            await Task.Delay(10);
            Step();
        }
        Assert.Equal((open, isOpen), (Open, Manager.UIIsOpen(First)));

        bool Waited() => answer == "not there" ? !Manager.UIIsOpen(First) : DownloadedAssetManifest.Instance.VerifyFile(Name, checksum)
            && Open == open;
    }

    [Fact]
    public async Task A_damaged_download_is_fetched_again_when_the_panel_is_opened_the_next_time()
    {
        var file = Zip([Template("TestPanel")]);
        var checksum = Crc32.HashToUInt32(file);
        UIAssetManifest.RemoteInstance.ParseMainConfig(List($"{Name} {(int)checksum} False -"));
        File.Delete($"{Device.StreamingAssetsPath}/UI/{Name}");
        var copy = GameFolders.Download("UI/" + Name, file, file[..^5]);
        DownloadedAssetManifest.Instance.AddBundleObject([new(Name, checksum)]);
        DownloadedAssetManifest.Instance.WriteDownloadRecords();
        Add(First);
        Manager.OpenUI(First);
        Assert.Equal(("", false), (Open, File.Exists(copy)));

        Manager.OpenUI(First);
        var request = await _server.GetContextAsync().WaitAsync(TimeSpan.FromSeconds(5));
        request.Response.Close(file, willBlock: true);
        for (var i = 0; i < 100 && Open == ""; i++)
        {
            await Task.Delay(10);
            Step();
        }
        Assert.Equal("BackPack", Open);
    }
}
