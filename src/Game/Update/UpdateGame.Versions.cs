using System.Collections;
using System.Text;

namespace Dawnmere.Game;

// The start: compares the release of the server with the installed one.
public partial class UpdateGame
{
    internal const string VersionName = "version.xml";

    private const string ReviewName = "iosshenhe.xml";

    private const string DamagedText = "[5A260B]游戏文件已损坏,请重新安装游戏！";

    private const string PartlyInstalledText = "[5A260B]更新只装了一部分。请关闭这个游戏的所有窗口,然后重新启动！";

    private const string FriendIsNewerText = "[5A260B]你朋友的游戏比你的新,两个版本不能一起玩。请更新你的游戏,然后重新启动！";

    /// <summary>The developers' own channel. Its folder on the server is named like those of other countries.</summary>
    private const string TestChannel = "Ky";

    /// <summary>How often version file and list are fetched if they belong to two releases, because the server is just getting a new
    /// one.</summary>
    private const int MaxAttempts = 3;

    /// <summary>The version file of the server's release. It is stored once everything of this release is installed.</summary>
    public static byte[]? remoteVersionBytesLocal;

    public static string UpdatePackageName = "ClientUpdate.apk";

    /// <summary>The address of the server that has files and version, with a slash at its end; null for the one that the package
    /// names.</summary>
    public static string? OwnServer;

    /// <summary>Number of the downloaded release, also if some of its files are lost. -1 if there is none.</summary>
    private static int _downloadedCode;

    /// <summary>Continues the start when the comparison is over.</summary>
    public static NextStepEventHandler? UpdateNextStep;

    /// <summary>Compares the versions and then the files, and opens the next screen. If the game cannot go on, a message says
    /// why.</summary>
    public static IEnumerator InitConfigVersion()
    {
        Global.NetIndexXML = null;
        Super.ShowCheckingUpdateGame(Global.MainStage);
        if (OpenInstalled() is { } fault)
        {
            ShowMessageAndQuit(fault);
            yield break;
        }
        // A server on this machine needs no network, and HostStatus waits for a friend's.
        var isLocal = Uri.TryCreate(ServerOf("versionurl"), UriKind.Absolute, out var server) && server.IsLoopback;
        if (!isLocal && HostStatus.Now == HostStatus.State.Own)
        {
            if (Device.Reachability == Reachability.None)
            {
                ShowMessageAndQuit("[5A260B]勇士,您的网络已断开连接,请检查您的网络是否正常！");
                yield break;
            }
            MainGame.StartCheckHasNetwork();
        }

        DocumentFetch? list = null;
        var isInstalled = false;
        for (var attempt = 0; attempt == 0 || attempt < MaxAttempts && list?.IsOfOtherRelease == true; attempt++)
        {
            if (attempt > 0)
                yield return new WaitForSeconds(1);
            yield return FetchVersion(server?.Authority);
            if (Global.NetVersionXML == null)
                yield break;
            list = null;
            isInstalled = UseInstalled(IsServersRelease);
            if (isInstalled || !IsNewerThanInstalled())
                break;
            list = new DocumentFetch(DownloadedFiles.IndexName);
            string[] homes = Global.VersionCode > 0
                ? [BaseAddressOf(Global.NetVersionXML, "", "URL"), ServerOf("bakurl")] : [BaseAddressOf(Global.NetVersionXML, "", "URL")];
            yield return Download(list, Array.ConvertAll(homes, static home => AddTimestamp($"{home}/{DownloadedFiles.IndexName}")));
        }
        Global.NetIndexXML = list?.Document;
        if (Global.NetIndexXML != null)
        {
            DownloadedFiles.SetListedFiles(Global.NetIndexXML);
            remoteVersionBytesLocal = MakeInstalledVersion(Global.NetIndexXML);
        }
        else if (!isInstalled)
        {
            var hasWorld = PlayWithOwnFiles();
            if (list is { IsUnsigned: false })
                yield return ShowMessage("[5A260B]勇士,您的网络已断开连接(index.xml),请检查CDN资源或index是否正常！");
            else if (!hasWorld)
                yield return ShowMessage(DescribeWorldMismatch());
            if (!hasWorld)
            {
                Device.Quit();
                yield break;
            }
        }
        if (Global.VersionCode > 0 && DownloadedFiles.Find(ReviewName) is { } file && ReadVersion(file) is { } review)
            Global.NetVersionXML = review;

        var remote = Global.NetVersionXML;
        Context.ResVersion = ResourceCode(remote);
        Global.AreaId = Global.ReadXmlConfigStr(remote, "Area", "AreaId");
        Global.PtId = Global.ReadXmlConfigStr(remote, "Platform", "PtId");
        Global.AppLevelUpVerCode = Global.ReadXmlConfigStr(remote, "AppLevelUpVerCode", "AppLevelUpVerCode");
        DownloadManager.HOST = Global.ReadXmlConfigStr(remote, "", "URL");
        if (Global.NetIndexXML == null)
            yield return LoadPanelList();

        if (NeedsNewProgram(remote))
        {
            // A guest gets no link to a program: it could come from anybody.
            if (HostStatus.Now == HostStatus.State.Own) OfferNewProgram(remote);
            else ShowMessageAndQuit(FriendIsNewerText);
            yield break;
        }
        if (LocalStorage.ExistKey(PacksDone))
            Global.IsMiniPackZipUpdated = LocalStorage.GetString(PacksDone).Equals("true", StringComparison.OrdinalIgnoreCase);
        var hasPacks = Global.ReadXmlConfigInt(remote, "Info", "isZip") == 1 && Global.IsMiniPackage && !Global.IsMiniPackZipUpdated;
        var next = Global.VersionCode <= 0 ? CheckFileIndexEX()
            : hasPacks && Global.NetIndexXML != null ? CheckZipIndex()
            : CheckFileIndex();
        OBDebug.Log("update by ", next.GetType().Name);
        yield return next;
    }

    /// <summary>Checks whether the server's world has changed since this game was started, because the game still uses the old maps, quests
    /// and texts.</summary>
    /// <param name="found">Called if it has.</param>
    public static IEnumerator LookForNewer(Action found) => LookForChange("World", found);

    /// <summary>Checks whether the server's release has changed since this game was started.</summary>
    /// <param name="attribute">The attribute of the release that is compared.</param>
    private static IEnumerator LookForChange(string attribute, Action found)
    {
        if (Global.NetVersionXML == null)
            yield break;
        var version = new DocumentFetch(VersionName);
        yield return version.Download(AddTimestamp(ServerOf("versionurl") + ChannelFolder() + VersionName));
        if (version.Document != null && !HasSame(attribute, version.Document))
            found();
    }

    /// <summary>Reads the server's list of panels, by which missing panels are downloaded. Call it when the server's release is installed.
    /// Before that, the panels of the installed release would be replaced by newer ones.</summary>
    private static IEnumerator LoadPanelList()
    {
        if (DownloadManager.HOST.Length > 0 && DownloadedFiles.FingerprintOf(UIAssetManifest.FileName) != null)
            yield return UIAssetManifest.RemoteInstance.LoadRemoteAssetsConfig(
                static () => OBDebug.Log("LoadRemoteAssetsConfig Init Complete"));
    }

    /// <summary>Reads versions and lists of the package and of the player's folder.</summary>
    /// <returns>Null, or a text that says why the game cannot start.</returns>
    private static string? OpenInstalled()
    {
        var isPartlyInstalled = false;
        Global.StreamingAssetsVersionXml = Global.StreamingAssetsIndexXML = Global.PersistentVersionXML = Global.PersistentIndexXML = null;
        _downloadedCode = -1;
        try
        {
            Global.StreamingAssetsVersionXml = ReadVersion(PathUtils.SteamingAssetsBundlePath(VersionName));
            Global.StreamingAssetsIndexXML = XElement.Load(PathUtils.SteamingAssetsBundlePath(DownloadedFiles.IndexName));
            // Another game may be installing an update. A folder that cannot be written is read without the lock.
            using var turn = DownloadedFiles.CanWrite() ? FileList.Lock(DownloadedFiles.IndexName) : null;
            isPartlyInstalled = IsPartlyInstalled();
            CancelOldUpdate();
            MoveNewFiles();
            isPartlyInstalled = false;
            var downloaded = ReadVersion(PathUtils.GetPersistentPath(VersionName));
            _downloadedCode = ResourceCode(downloaded);
            Global.PersistentIndexXML = FileList.Open(DownloadedFiles.IndexName);
            // If a file is lost, the downloads are no complete release any more.
            if (HasDownloads(static entry => entry.Attribute(FileList.Later) == null))
                Global.PersistentVersionXML = downloaded;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            OBDebug.LogException(error);
        }
        if (Global.StreamingAssetsVersionXml == null) OBDebug.LogError("安装包中Version.xml错误");
        if (Global.StreamingAssetsIndexXML == null) OBDebug.LogError("安装包中index.xml错误");
        Global.IsMiniPackage = Global.ReadXmlConfigStr(Global.StreamingAssetsVersionXml, "PackageType", "IsMiniPack") == "true";
        if (Global.StreamingAssetsVersionXml == null || Global.StreamingAssetsIndexXML == null)
            return DamagedText;
        // The screens of an update are those of the installed release.
        if (!UseInstalled(static _ => true))
            DownloadedFiles.Use(Global.StreamingAssetsIndexXML, Global.PersistentIndexXML);
        // On Windows another program may keep a file open. Going on would download the whole game again.
        return isPartlyInstalled ? PartlyInstalledText : null;
    }

    private static bool HasDownloads(Func<XElement, bool> isNeeded) =>
        FileList.ByPath(Global.PersistentIndexXML).All(file => !isNeeded(file.Value) || File.Exists(PathUtils.GetPersistentPath(file.Key)));

    /// <summary>Fetches the server's version file. If there is none, a message says why.</summary>
    private static IEnumerator FetchVersion(string? server)
    {
        Global.NetVersionXML = null;
        var version = new DocumentFetch(VersionName);
        yield return Download(version, AddTimestamp(ServerOf("versionurl") + ChannelFolder() + VersionName),
            AddTimestamp(ServerOf("bakurl") + "/" + VersionName));
        if (version.Document == null)
        {
            // HostStatus has reached the friend's machine before: the port must be wrong.
            ShowMessageAndQuit(version.IsTimeOut ? "[5A260B]勇士,您的网络已断开连接(超时),请检查您的网络是否正常！"
                : HostStatus.Now != HostStatus.State.Own ? "[5A260B]这个地址没有晨曦之境的世界。请让你的朋友把那一行再发给你。"
                : "[5A260B]勇士,您的网络已断开连接(version),请检查您的网络是否正常！", $"\n{server}");
            yield break;
        }
        var isInnerTest = Global.VersionCode > 0 && Global.ReadXmlConfigInt(Global.PersistentVersionXML, "Info", "IsInner") == 1;
        var isOlder = ResourceCode(version.Document) < ResourceCode(Global.StreamingAssetsVersionXml);
        if ((isInnerTest || isOlder) && Global.ReadXmlConfigStr(version.Document, "Test", "TestURL").Length > 0)
        {
            var address = BaseAddressOf(version.Document, "Test", "TestURL");
            version = new DocumentFetch(VersionName);
            yield return version.Download(AddTimestamp(address + "/" + VersionName));
            if (version.Document == null)
            {
                ShowMessageAndQuit("[5A260B]勇士,您的网络已断开连接(TestURL Version),请检查CDN资源或index是否正常！");
                yield break;
            }
        }
        remoteVersionBytesLocal = version.Bytes;
        Global.NetVersionXML = version.Document;
    }

    /// <summary>Whether the server's release is newer than the downloads, and not older than the package. It may be the downloaded one if
    /// files of that are lost.</summary>
    private static bool IsNewerThanInstalled() =>
        IsNeedShowUpdateGameForRes(ResourceCode(Global.PersistentVersionXML), ResourceCode(Global.NetVersionXML)) &&
        ResourceCode(Global.NetVersionXML) >= Math.Max(_downloadedCode, ResourceCode(Global.StreamingAssetsVersionXml));

    /// <summary>Uses an installed release if it is the wanted one: the package with all downloads, or else the package alone.</summary>
    private static bool UseInstalled(Func<XElement, bool> isWanted, bool needsAllFiles = false)
    {
        // Downloads that are older than the package would replace its newer files.
        var hasDownloads = Global.PersistentVersionXML is { } downloaded
            && ResourceCode(downloaded) >= ResourceCode(Global.StreamingAssetsVersionXml) &&
            isWanted(downloaded) && (!needsAllFiles || HasDownloads(static _ => true));
        if (!hasDownloads && (Global.IsMiniPackage || !isWanted(Global.StreamingAssetsVersionXml!)))
            return false;
        DownloadedFiles.Use(Global.StreamingAssetsIndexXML, Global.PersistentIndexXML, isPackageAlone: !hasDownloads);
        return true;
    }

    /// <summary>Returns a version file with the signed release and two numbers. The server's own file is not signed, so it must not stay on
    /// the disk.</summary>
    private static byte[] MakeInstalledVersion(XElement signedList)
    {
        var version = new XElement("Version");
        var release = new XElement("Resource");
        foreach (var attribute in signedList.Attributes())
            release.SetAttribute(attribute.Name, attribute.Value);
        version.Add(release);
        foreach (var (section, name) in new[] { ("Application", "VerCode"), ("Info", "IsInner") })
        {
            var element = new XElement(section);
            element.SetAttribute(name, Global.ReadXmlConfigInt(Global.NetVersionXML, section, name).ToString());
            version.Add(element);
        }
        return Encoding.UTF8.GetBytes(version.ToString());
    }

    /// <summary>Forbids downloads: the server has no newer files that the makers of this game have signed.</summary>
    /// <returns>Whether the player has the server's world on his own disk.</returns>
    private static bool PlayWithOwnFiles()
    {
        // All downloads take their address from here.
        Global.NetVersionXML!.SetAttribute("URL", "");
        remoteVersionBytesLocal = null;
        return UseInstalled(HasServersWorld, needsAllFiles: true);
    }

    /// <summary>Returns a text that says why the player cannot play in the server's world.</summary>
    private static string DescribeWorldMismatch()
    {
        var installed = Global.PersistentVersionXML is { } downloaded
            && ResourceCode(downloaded) > ResourceCode(Global.StreamingAssetsVersionXml)
            ? downloaded : Global.StreamingAssetsVersionXml!;
        return HasServersWorld(installed) ? "[5A260B]你的游戏还没有下载完。请先不连接朋友,自己启动一次！"
            : WorldTime(installed) < WorldTime(Global.NetVersionXML!) ? FriendIsNewerText : "[5A260B]你朋友的游戏比你的旧,两个版本不能一起玩。请让他更新游戏,然后重新启动！";

        static long WorldTime(XElement version) => version.ElementEx("Resource")!.GetAttributeLong("WorldTime", 0);
    }

    /// <summary>Compares a release with the server's.</summary>
    private static bool HasSame(string attribute, XElement version) =>
        Global.ReadXmlConfigStr(version, "Resource", attribute) == Global.ReadXmlConfigStr(Global.NetVersionXML, "Resource", attribute);

    private static bool HasServersWorld(XElement version) => HasSame("World", version);

    private static bool IsServersRelease(XElement version) => HasSame("VerCode", version) && HasSame("World", version);

    /// <summary>Reads a version file. Null if it is missing or damaged.</summary>
    private static XElement? ReadVersion(string path) =>
        File.Exists(path) && XElement.Parse(Program.Unwrap(File.ReadAllBytes(path))) is { } version
            && version.ElementEx("Resource") != null ? version : null;

    /// <summary>Returns a web address without a slash at its end.</summary>
    private static string BaseAddressOf(XElement? version, string element, string attribute)
    {
        var address = Global.ReadXmlConfigStr(version, element, attribute).Trim().Trim('/', ' ');
        return Global.IsWebAddress(address) ? address : "http://" + address;
    }

    private static string ServerOf(string attribute) =>
        OwnServer?.TrimEnd('/') ?? BaseAddressOf(Global.StreamingAssetsVersionXml, "Info", attribute);

    /// <summary>Adds the time to an address, so that no cache answers with an old file.</summary>
    internal static string AddTimestamp(string address) => $"{address}?v={Global.GetTimeStamp()}";

    private static string ChannelFolder() =>
        PlatSDKMgr.PlatName == TestChannel || Global.VersionCode > 0
            ? $"/{PlatSDKMgr.PlatName}Login/" : $"/SV{PlatSDKMgr.GetServiceId()}Login/";

    private static int ResourceCode(XElement? version) => Global.ReadXmlConfigInt(version, "Resource", "VerCode");

    private static int ProgramCode(XElement? version) => Global.ReadXmlConfigInt(version, "Application", "VerCode");

    /// <summary>Whether the release that would be fetched needs a newer program.</summary>
    private static bool NeedsNewProgram(XElement? remote)
    {
        var here = Global.ReadXmlConfigInt(Global.StreamingAssetsVersionXml, "AppLevelUp", "VerCode");
        var there = Global.ReadXmlConfigInt(remote, "AppLevelUp", "VerCode");
        return Global.NetIndexXML != null && here != -1 && here < there && Global.ReadXmlConfigInt(remote, "AppLevelUp", "isOpen") == 1;
    }

    private static void OfferNewProgram(XElement? remote) => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("公告"),
        Colors.Bracket("3A1D12", Global.ReadXmlConfigStr(remote, "AppLevelUp", "msg")), (button, _) =>
        {
            var page = Global.ReadXmlConfigStr(remote, "AppLevelUp", "linkurl");
            if (button == MyMessageBoxPart.Ok && page.Length > 0)
            {
                OBDebug.Log("强更地址：", page);
                Device.OpenLink(page);
            }
            Device.Quit();
        }, "", Global.GetLang("取消"), Global.GetLang("前往下载"));

    /// <summary>Shows a message until the player has read it.</summary>
    private static IEnumerator ShowMessage(string text)
    {
        var isRead = false;
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang(text), (_, _) => isRead = true);
        yield return new WaitUntil(() => isRead);
    }

    /// <summary>Says why the game cannot start, and ends it.</summary>
    private static void ShowMessageAndQuit(string text, string? reason = null) =>
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang(text) + reason, static (_, _) => Device.Quit());
}
