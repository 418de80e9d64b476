using System.Text;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Files that the package lacks are fetched in the background.</summary>
public sealed class BackgroundDownloadTests : IDisposable
{
    private const string Record = "NotInPackageAssetsDownLoadMsg.csv";

    private readonly GameFolders _folders = new();
    private readonly LocalSite _site = new();

    public void Dispose()
    {
        World.Clear(survivorsToo: true);
        _site.Dispose();
        Global.NetVersionXML = null;
        _folders.Dispose();
    }

    [Theory]
    [InlineData(1, "Map/b.awb")]
    [InlineData(2, "")]
    public void Only_missing_files_are_fetched(int isOn, string expected)
    {
        var bundle = BundleWriter.Write([("a.txt", new byte[4000])]);
        (_site.Answers["/Map/a.awb"], _site.Answers["/Map/b.awb"]) = (bundle, bundle);
        _folders.Write("package/StreamingAssets/NotInPackage.xml", Encoding.UTF8.GetBytes(
            $"""
            <Files>
              <Recorder Value="{isOn}"/>
              <File Name="Map/a.awb" Size="4"/><File Name="Map/b.awb" Size="4"/><File Name="Map/gone.awb" Size="1"/>
            </Files>
            """));
        _folders.Write("downloads/" + Record, "Map/a.awb,4,\r\n"u8.ToArray());
        GameFolders.Expect(("Map/a.awb", bundle), ("Map/b.awb", bundle));
        Global.NetVersionXML = XElement.Parse($"""<Version URL="{_site.Address}"/>""");
        DownLoadAssestManager.Instance.Init();
        var downloads = new SceneObject("downloads").AddComponent<BackStageDownloadManager>();
        downloads.StartTask(downloads.InitDownLoadInfo());
        for (var i = 0; i < 300 || (isOn == 1 && i < 10000 && !IsRecorded()); i++)
        {
            GameLoop.Step(0.01);
            Thread.Sleep(1);
        }
        Assert.Equal(expected, string.Join(' ', _site.Requests.Select(static request => request.Split(' ', '?')[1].TrimStart('/'))
            .Where(static file => file.EndsWith("b.awb") || file.EndsWith("a.awb"))));
        Assert.True(downloads.ExistsFileName("Map/a.awb"));
        Assert.Equal(isOn == 1, IsRecorded());

        bool IsRecorded() => File.ReadAllText($"{_folders.Downloads}/{Record}").Contains("Map/b.awb,");
    }
}
