using System.IO.Hashing;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Records of downloaded panels, and the names of files.</summary>
public sealed class DownloadRecordTests : IDisposable
{
    private static readonly string LongName = new string('界', 50) + ".awb";

    private readonly GameFolders _folders = new();
    private readonly TimeSpan _timeout = FileFetch.SilenceTimeout;

    public void Dispose()
    {
        _folders.Dispose();
        FileFetch.SilenceTimeout = _timeout;
        GameInstance.Game.CurrentSession.roleData = null;
        ConfigSettings.GetSettingsMapVODict().Remove(77);
    }

    [Fact]
    public void Newest_record_of_a_bundle_counts()
    {
        GameFolders.Download("UI/a.awb", []);
        var copy = GameFolders.Download("UI/" + LongName, [1]);
        DownloadedAssetManifest.Instance.ClearAllDownloadFile();
        File.Delete(_folders.Downloads + "/downloaded.awb");
        var records = Load();
        records.AddBundleObject([new("a.awb", 1), new(LongName, uint.MaxValue)]);
        Assert.False(records.VerifyFile("a.awb", 1));
        records.WriteDownloadRecords();
        records.AddZipAssetBundle("a.awb", 2);
        records.WriteZipDownloadRecords();
        Assert.Equal((false, true, true), Known(records));
        Assert.Equal((false, true, true), Known(Load()));
        var file = _folders.Downloads + "/downloaded.awb";
        Assert.Equal("05612E617762020000", Convert.ToHexString(File.ReadAllBytes(file))[..18]);

        // The player has deleted the bundle, but its record is still there.
        File.Delete(copy);
        PathUtils.PersistentPathDict.Clear();
        Assert.Equal((false, true, false), Known(records));

        // A record file that is cut off is ignored, and replaced with the next record.
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^1]);
        records = Load();
        Assert.Equal((false, false, false), Known(records));
        records.AddZipAssetBundle("a.awb", 2);
        records.WriteZipDownloadRecords();
        Assert.Equal((false, true, false), Known(Load()));

        static (bool, bool, bool) Known(DownloadedAssetManifest from) =>
            (from.VerifyFile("a.awb", 1), from.VerifyFile("a.awb", 2), from.VerifyFile(LongName, uint.MaxValue));
    }

    [Fact]
    public void Two_games_with_one_folder_keep_the_records_of_both()
    {
        foreach (var (game, bundle) in new[] { Load(), Load() }.Zip(["a.awb", "b.awb"]))
        {
            GameFolders.Download("UI/" + bundle, []);
            game.AddBundleObject([new(bundle, 1)]);
            game.WriteDownloadRecords();
        }
        Assert.True(Load().VerifyFile("a.awb", 1) && Load().VerifyFile("b.awb", 1));
    }

    [Fact]
    public void Record_that_meets_a_full_disk_is_written_with_the_next_one()
    {
        GameFolders.Download("UI/a.awb", []);
        Directory.CreateDirectory(_folders.Downloads);
        File.CreateSymbolicLink(_folders.Downloads + "/downloaded.awb.new", "/dev/full");
        var records = Load();
        records.AddBundleObject([new("a.awb", 1)]);
        records.WriteDownloadRecords();
        Assert.True(records.VerifyFile("a.awb", 1));
        records.AddBundleObject([new("b.awb", 1)]);
        records.WriteDownloadRecords();
        Assert.True(Load().VerifyFile("a.awb", 1));
    }

    [Theory]
    [InlineData("panels/good.awb", true)]
    [InlineData("panels/altered.awb", false)]
    [InlineData("panels/missing.awb", false)]
    [InlineData("panels/silent.awb", false)]
    [InlineData("panels/unlisted.awb", false)]
    public void Bundle_of_a_panel_is_kept_only_if_it_is_the_listed_one(string name, bool expected)
    {
        using var site = new LocalSite();
        var content = "content"u8.ToArray();
        site.Answers["/UI/panels/good.awb"] = content;
        site.Answers["/UI/panels/altered.awb"] = "Content"u8.ToArray();
        site.Answers["/UI/panels/unlisted.awb"] = content;
        site.Answers["/UI/panels/silent.awb"] = content;
        site.FallSilent["/UI/panels/silent.awb"] = true;
        DownloadManager.HOST = site.Address;
        if (name != "panels/unlisted.awb") GameFolders.Expect(("UI/" + name, content));
        if (name.Contains("silent")) FileFetch.SilenceTimeout = TimeSpan.FromSeconds(0.1);
        DownloadedAssetManifest.Instance.LoadCrcRecords(_folders.Downloads, "downloaded");
        bool? isThere = null;
        DownloadManager.Instance.DoRequest(new BundleObject(name, Crc32.HashToUInt32(content)), answer => isThere = answer, 1);
        for (var i = 0; i < 1000 && isThere == null; i++)
        {
            GameLoop.Step(0.001);
            Thread.Sleep(2);
        }
        DownloadManager.HOST = "";
        DownloadedAssetManifest.Instance.ClearAllDownloadFile();
        Assert.Equal(expected, isThere);
        Assert.Equal(expected, DownloadedFiles.Find("UI/" + name) != null);
    }

    [Theory]
    [InlineData("Equip", "sword", "sword_Low")]
    [InlineData("Equip", "sword.awb", "sword_Low.awb")]
    [InlineData("Map", "town.awb", "town.awb")]
    [InlineData("Monster", "wolf", "wolf")]
    [InlineData("Equip", null, "")]
    public void Map_can_demand_simpler_models_of_equipment(string folder, string? name, string expected)
    {
        ConfigSettings.GetSettingsMapVODict()[77] = new SettingMapVO { Code = 77, RoleLow = 0, ResLow = 1 };
        GameInstance.Game.CurrentSession.roleData = new RoleData { MapCode = 77 };
        Assert.Equal(expected, DownLoadUtils.GetResName(folder, name));
    }

    private DownloadedAssetManifest Load()
    {
        var records = new DownloadedAssetManifest();
        records.LoadCrcRecords(_folders.Downloads, "downloaded");
        return records;
    }
}
