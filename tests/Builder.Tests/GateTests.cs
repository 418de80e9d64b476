using Dawnmere.Engine;
using Dawnmere.Realms;
using Dawnmere.Realms.Trial;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Before the gate something goes wrong: the player hears of it and can go on.</summary>
public sealed class GateTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _files = Device.PersistentDataPath, _settings = DeviceStore.FilePath;
    private readonly Dictionary<string, string> _parameters = Global.RootParams;
    private readonly Realm _realm;

    public GateTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        (Device.PersistentDataPath, DeviceStore.FilePath) = (Path.Combine(_folder, "files"), Path.Combine(_folder, "settings.json"));
        PathUtils.PersistentPathDict.Clear();
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        // With room for one.
        _realm = Realm.Start(new RealmOptions { PackageFolder = Device.StreamingAssetsPath, WorldFile = PathUtils.SteamingAssetsBundlePath("realm.awb"), Places = 1 });
        VersionFile.NameServer(Device.StreamingAssetsPath, _realm.FilesAddress!);
        Global.Data.ServerData = new XuanFuServerData();
        MainGame._current!.StartGame();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
    }

    public void Dispose()
    {
        Super.BackToLogin();
        GameHost.End();
        _realm.Dispose();
        (Global.RootParams, Global.NetVersionXML) = (_parameters, null);
        (Device.PersistentDataPath, DeviceStore.FilePath) = (_files, _settings);
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Whoever_would_rather_not_wait_finds_the_other_server_chosen()
    {
        using var guest = new TrialPlayer(_realm.Address);
        guest.LogIn("guest", "secret");
        guest.LogOn();
        guest.ListRoles();
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<WaitingQueue>(out var queue) && queue.ServerData.Count > 1);
        Panel<WaitingQueue>().RecommandBtn.Press();
        Until(static () => Panel<PlatformUserLogin>().m_RequestRecommendAndLastSeverData is { IsDone: true });
        Assert.Equal(2, Panel<PlatformUserLogin>().CurServerInfoVO!.nServerID);
    }

    [Fact]
    public void Whose_new_hero_may_not_enter_has_his_buttons_again()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
        var creator = Panel<RoleCreator>();
        PlatSDKMgr._lastCreateRole = "";
        creator.CreateRoleBtn.Press();
        Until(static () => PlatSDKMgr._lastCreateRole.Length > 0);
        // The hero is made, but the server takes him for another player's.
        GameInstance.Game.CurrentSession.UserID = "somebody else";
        Until(static () => IsTold("could not enter"));
        Assert.True(creator.GoBackBtn.IsActiveAndEnabled);
    }

    [Fact]
    public void An_account_that_cannot_be_checked_or_is_refused_is_told_so()
    {
        Global.VerifyAccountServerURL = "http://127.0.0.1:1/";
        LogIn();
        Until(static () => IsTold("cannot be reached"));
        UIManager.Instance.CloseUIById(UIDefine.eMessageBox);
        PlatSDKMgr.PlatVerifyResult("-3:600");
        Until(static () => IsTold("in 13m"));
    }

    private static T Panel<T>() where T : class => UIManager.Instance.TryGetUI<T>(out var panel) ? panel : throw new InvalidOperationException($"there is no {typeof(T).Name}");

    private static bool IsTold(string words) => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box) && box.HintText_Label.Text.Contains(words);

    private static void LogIn()
    {
        var page = Panel<UserLogin>();
        (page.UserName.Text, page.UserPassword.Text) = ("newcomer", "secret");
        page.LoginBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
    }

    private static void EnterGate()
    {
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
    }

    private static void Until(Func<bool> isThere)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            Assert.True(tries < 30000, "in vain it waits");
            Thread.Sleep(1);
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }
}
