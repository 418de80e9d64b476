using System.Collections;

namespace Dawnmere.Game;

// Finds out what the world is made of, and which of its files have to be fetched.
public partial class UpdateGame
{
    /// <summary>The comparison of the editions for other countries.</summary>
    public static IEnumerator CheckFileIndex()
    {
        Context.IsAPPVerify = Global.ReadXmlConfigInt(Global.NetVersionXML, "Info", "IsAppVerify") == 1;
        yield return CompareFiles();
    }

    /// <summary>The comparison at home.</summary>
    public static IEnumerator CheckFileIndexEX()
    {
        LogicResDownload.Force([]);
        if (MissingFiles().Count > 0)
        {
            // Without this list, every file is fetched at once.
            using var request = WebRequest.GetDocument(Stamped(Base(Global.NetVersionXML, "", "URL") + "/ForceUpdateRes.xml"));
            yield return request;
            if (request.Error != null)
                OBDebug.Log(request.Error);
            else if (XElement.Parse(request.Bytes) is { } forced)
                LogicResDownload.Force(forced.ElementsList("File").Select(static file => FileList.NameOf(file)));
        }
        yield return CompareFiles();
    }

    /// <summary>What neither the package has nor an earlier visit has brought, here or elsewhere. Files that may wait come when somebody asks.</summary>
    public static List<XElement> MissingFiles()
    {
        var missing = new List<XElement>();
        foreach (var (name, entry) in FileList.ByPath(Global.NetIndexXML))
        {
            if (name.Contains("version.xml") || name.Contains("index.xml") || name.Contains("indexAll.xml") || DownloadedFiles.PlaceOf(name) is not { } place)
                continue;
            if (DownloadedFiles.Package.Find(name)?.IsSame(DownloadedFiles.World.Find(name)!.Value) != true && !File.Exists(place) &&
                (LogicResDownload.IsInForceUpdateList(name) || LogicResDownload.IsInPackage(name)))
                missing.Add(entry);
        }
        return missing;
    }

    /// <summary>Reads the list of this world's files. It comes once: the version file names its sum.</summary>
    /// <param name="failed">Hears why there is none.</param>
    private static IEnumerator ReadList(Action<string> failed)
    {
        var sum = Global.NetVersionXML?.ElementEx("Resource") is { } resource ? FileFingerprint.Of(resource).Sum : "";
        var (own, packaged) = ReadIndex(PathUtils.SteamingAssetsBundlePath(DownloadedFiles.IndexName));
        if (packaged == null)
        {
            OBDebug.LogError("安装包中index.xml错误");
            failed("");
            yield break;
        }
        var list = own == sum ? packaged : sum.Length > 0 && ReadIndex(DownloadedFiles.Place(sum)) is var (kept, known) && kept == sum ? known : null;
        if (list == null)
        {
            var index = new DocumentFetch("File");
            string[] homes = Global.VersionCode > 0 ? [Base(Global.NetVersionXML, "", "URL"), ServerOf("bakurl")] : [Base(Global.NetVersionXML, "", "URL")];
            yield return Ask(index, Array.ConvertAll(homes, static home => Stamped($"{home}/{DownloadedFiles.IndexName}")));
            if (index.Document == null)
            {
                failed(index.Error);
                yield break;
            }
            list = index.Document;
            if (FileFingerprint.SumOf(index.Bytes) == sum) DownloadedFiles.Keep(index.Bytes);
        }
        var package = new FileIndex(packaged);
        var world = list == packaged ? package : new FileIndex(list, ServerOf("versionurl"));
        if (world.IsTooLarge)
        {
            failed($"its files are larger than {FileIndex.LargestWorld >> 20} MB");
            yield break;
        }
        Global.NetIndexXML = list;
        DownloadedFiles.Enter(world, package);
    }

    /// <summary>The sum of a list on this disk, and the list.</summary>
    private static (string Sum, XElement? List) ReadIndex(string path)
    {
        try
        {
            return File.Exists(path) && File.ReadAllBytes(path) is var file ? (FileFingerprint.SumOf(file), XElement.Parse(file)) : ("", null);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            OBDebug.LogException(error);
            return ("", null);
        }
    }

    private static IEnumerator CompareFiles()
    {
        var packaged = Global.StreamingAssetsVersionXml;
        var remote = Global.NetVersionXML;
        OBDebug.Log($"assetsStreamingResCode={ResourceCode(packaged)}, assetsStreamingAppCode={ProgramCode(packaged)}, " +
            $"remoteResCode={ResourceCode(remote)}, remoteAppVerCode={ProgramCode(remote)}");
        if (Global.ReadXmlConfigStr(remote, "Info", "updateclientname") is { Length: > 0 } installer)
            UpdatePackageName = installer;
        (Context.MainExeVer, Context.ResSwfVer) = (ProgramCode(packaged).ToString(), ResourceCode(remote).ToString());
        var fetched = MissingFiles();
        if (fetched.Count > 0 && Global.IsMiniPackage && Global.EnableZipDownLoad())
            yield return LeaveForLater(fetched);
        Super.DestroyCheckingUpdateGame();
        Super.ShowUpdateGameForUpdate(Global.MainStage, ProgramCode(packaged), ProgramCode(remote), Global.ReadXmlConfigStr(remote, "", "URL"), fetched);
        if (Global.VersionCode <= 0)
            PlatSDKMgr.MiniApkUpdateEvent();
        UpdateNextStep?.Invoke(null, new NextStepEventArgs());
    }
}
