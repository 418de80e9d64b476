using System.Collections;

namespace Dawnmere.Game;

// Each start begins here: is there a newer version, and where does it lie?
public partial class UpdateGame
{
    private const string VersionName = "version.xml", ReviewName = "iosshenhe.xml";

    private const string Damaged = "[5A260B]游戏文件已损坏,请重新安装游戏！";

    /// <summary>The developers' own channel. Its folder on the server is named like those of other countries.</summary>
    private const string TestChannel = "Ky";

    public static string UpdatePackageName = "ClientUpdate.apk";

    /// <summary>The server of files that this game asks, with a slash at its end; null for the one that its package names. Games that
    /// share a package may each have a realm of their own.</summary>
    public static string? OwnServer;

    /// <summary>Goes on with the start once nothing is left to compare.</summary>
    public static NextStepEventHandler? UpdateNextStep;

    /// <summary>Compares the versions and then the files, and opens the screen that comes next. Every way that leads no
    /// further ends in a message.</summary>
    public static IEnumerator InitConfigVersion()
    {
        DownloadedFiles.Enter(new FileIndex(), new FileIndex());
        Super.ShowCheckingUpdateGame(Global.MainStage);
        if (ReadVersion(PathUtils.SteamingAssetsBundlePath(VersionName)) is not { } packaged)
        {
            OBDebug.LogError("安装包中Version.xml错误");
            EndWith(Damaged);
            yield break;
        }
        Global.StreamingAssetsVersionXml = packaged;
        Global.IsMiniPackage = Global.ReadXmlConfigStr(packaged, "PackageType", "IsMiniPack") == "true";

        var home = ServerOf("versionurl");
        var backup = ServerOf("bakurl");
        // A realm on this machine needs no network, and a friend's world is waited for.
        if (!(Uri.TryCreate(home, UriKind.Absolute, out var server) && server.IsLoopback) && HostStatus.Now == HostStatus.State.Own)
        {
            if (Device.Reachability == Reachability.None)
            {
                EndWith("[5A260B]勇士,您的网络已断开连接,请检查您的网络是否正常！");
                yield break;
            }
            MainGame.StartCheckHasNetwork();
        }

        var version = new DocumentFetch("Resource");
        yield return Ask(version, Stamped(home + ChannelFolder() + VersionName), Stamped(backup + "/" + VersionName));
        if (version.Document == null)
        {
            // A friend's machine has answered already: whoever finds no world there has mistaken its port, and need not look at his network.
            EndWith(version.IsTimeOut ? "[5A260B]勇士,您的网络已断开连接(超时),请检查您的网络是否正常！"
                : HostStatus.Now != HostStatus.State.Own ? "[5A260B]这个地址没有晨曦之境的世界。请让你的朋友把那一行再发给你。"
                : "[5A260B]勇士,您的网络已断开连接(version),请检查您的网络是否正常！", $"\n{server?.Authority}");
            yield break;
        }
        Global.NetVersionXML = version.Document;
        var isInnerTest = Global.VersionCode > 0 && Global.ReadXmlConfigInt(packaged, "Info", "IsInner") == 1;
        if ((isInnerTest || ResourceCode(Global.NetVersionXML) < ResourceCode(packaged)) && Global.ReadXmlConfigStr(Global.NetVersionXML, "Test", "TestURL").Length > 0)
        {
            var test = new DocumentFetch("Resource");
            yield return test.Ask(Stamped(Base(Global.NetVersionXML, "Test", "TestURL") + "/" + VersionName));
            if (test.Document == null)
            {
                EndWith("[5A260B]勇士,您的网络已断开连接(TestURL Version),请检查CDN资源或index是否正常！");
                yield break;
            }
            Global.NetVersionXML = test.Document;
        }
        string? noList = null;
        yield return ReadList(error => noList = error);
        if (noList != null)
        {
            EndWith(noList.Length == 0 ? Damaged : "[5A260B]勇士,您的网络已断开连接(index.xml),请检查CDN资源或index是否正常！");
            yield break;
        }
        if (Global.VersionCode > 0 && DownloadedFiles.Find(ReviewName) is { } file && ReadVersion(file) is { } review)
            Global.NetVersionXML = review;

        var remote = Global.NetVersionXML;
        Context.ResVersion = ResourceCode(remote);
        Global.AreaId = Global.ReadXmlConfigStr(remote, "Area", "AreaId");
        Global.PtId = Global.ReadXmlConfigStr(remote, "Platform", "PtId");
        Global.AppLevelUpVerCode = Global.ReadXmlConfigStr(remote, "AppLevelUpVerCode", "AppLevelUpVerCode");
        DownloadManager.HOST = Global.ReadXmlConfigStr(remote, "", "URL");
        if (ContentPolicy.IsOwn && DownloadedFiles.World.Find(ContentPolicy.Panels) != null)
            yield return UIAssetManifest.RemoteInstance.LoadRemoteAssetsConfig(static () => OBDebug.Log("LoadRemoteAssetsConfig Init Complete"));

        if (!FitsTogether(packaged, remote))
            yield break;
        var isZip = Global.ReadXmlConfigInt(remote, "Info", "isZip");
        if (LocalStorage.ExistKey(PacksDone))
            Global.IsMiniPackZipUpdated = LocalStorage.GetString(PacksDone).Equals("true", StringComparison.OrdinalIgnoreCase);
        var next = Global.VersionCode <= 0 ? CheckFileIndexEX()
            : isZip == 1 && Global.IsMiniPackage && !Global.IsMiniPackZipUpdated ? CheckZipIndex() : CheckFileIndex();
        OBDebug.Log("update by ", next.GetType().Name);
        yield return next;
    }

    /// <summary>For who is in the world while its server is exchanged: lands, quests and texts of this game are still those of its start.</summary>
    /// <param name="found">Follows when the server has others by now. They come with the next start.</param>
    public static IEnumerator LookForNewer(Action found)
    {
        if (Global.NetVersionXML == null)
            yield break;
        var version = new DocumentFetch("Resource");
        yield return version.Ask(Stamped(ServerOf("versionurl") + ChannelFolder() + VersionName));
        if (Global.ReadXmlConfigStr(version.Document, "Resource", "Index") is { Length: > 0 } list && list != Global.ReadXmlConfigStr(Global.NetVersionXML, "Resource", "Index"))
            found();
    }

    /// <summary>Null when it is not there or cannot be read.</summary>
    private static XElement? ReadVersion(string path)
    {
        try
        {
            return File.Exists(path) && XElement.Parse(Program.Unwrap(File.ReadAllBytes(path))) is { } version &&
                version.ElementEx("Resource") != null ? version : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.LogException(error);
            return null;
        }
    }

    /// <summary>An address that others are joined to: a web address without a slash at its end.</summary>
    private static string Base(XElement? version, string element, string attribute)
    {
        var address = Global.ReadXmlConfigStr(version, element, attribute).Trim().Trim('/', ' ');
        return Global.IsWebAddress(address) ? address : "http://" + address;
    }

    private static string ServerOf(string attribute) => OwnServer?.TrimEnd('/') ?? Base(Global.StreamingAssetsVersionXml, "Info", attribute);

    /// <summary>No cache on the way may answer with yesterday's file.</summary>
    internal static string Stamped(string address) => $"{address}?v={Global.GetTimeStamp()}";

    private static string ChannelFolder() =>
        PlatSDKMgr.PlatName == TestChannel || Global.VersionCode > 0 ? $"/{PlatSDKMgr.PlatName}Login/" : $"/SV{PlatSDKMgr.GetServiceId()}Login/";

    private static int ResourceCode(XElement? version) => Global.ReadXmlConfigInt(version, "Resource", "VerCode");

    private static int ProgramCode(XElement? version) => Global.ReadXmlConfigInt(version, "Application", "VerCode");

    /// <summary>Whether program and server can play together. If not, the player is told which of them is to be renewed.</summary>
    private static bool FitsTogether(XElement packaged, XElement? remote)
    {
        var here = Global.ReadXmlConfigInt(packaged, "AppLevelUp", "VerCode");
        var there = Global.ReadXmlConfigInt(remote, "AppLevelUp", "VerCode");
        if (here == -1 || there == -1 || here == there || here < there && Global.ReadXmlConfigInt(remote, "AppLevelUp", "isOpen") != 1)
            return true;
        if (ContentPolicy.IsOwn && here > there)
            return true;
        // A guest is shown no page from which a stranger has him fetch a program.
        if (ContentPolicy.IsOwn && HostStatus.Now == HostStatus.State.Own)
            OfferNewProgram(remote);
        else
            EndWith(here < there ? "[5A260B]你朋友的游戏比你的新,两个版本不能一起玩。请更新你的游戏,然后重新启动！" : "[5A260B]你朋友的游戏比你的旧,两个版本不能一起玩。请让他更新游戏,然后重新启动！");
        return false;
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

    /// <summary>Tells why the game cannot start. The answer ends it.</summary>
    private static void EndWith(string text, string? reason = null) =>
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang(text) + reason, static (_, _) => Device.Quit());
}
