using System.Numerics;
using Dawnmere.Realms;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The screen of the world, for players who come there from the login, with a realm of their own.</summary>
public abstract class HomeScreen : IDisposable
{
    protected readonly List<string> _said = [];
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _settings = DeviceStore.FilePath;

    protected Realm _realm;

    protected HomeScreen(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        // What a player has chosen in an earlier run is not his any more.
        DeviceStore.FilePath = Path.Combine(_folder, "settings.json");
        PlayedLife.StartGame();
        _realm = StartRealm(0);
        Global.RootParams["serverip"] = "127.0.0.1";
        Global.RootParams["loginport"] = Global.RootParams["gameport"] = $"{_realm.Address.Port}";
        EngineLog.Written += Listen;
        Super.ShowUserLogin();
    }

    public void Dispose()
    {
        EngineLog.Written -= Listen;
        Super.BackToLogin();
        GameHost.End();
        _realm.Dispose();
        DeviceStore.FilePath = _settings;
        Directory.Delete(_folder, recursive: true);
    }

    protected static bool IsLit => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag)!.IsActive;

    protected Realm StartRealm(int port) =>
        Realm.Start(new RealmOptions { Port = port, RolesFile = Path.Combine(_folder, "roles"), WorldFile = PathUtils.SteamingAssetsBundlePath("realm.awb"), Masters = ["bert"] });

    /// <summary>Makes a warrior: his sword has a life of its own.</summary>
    protected static void LogIn(string name)
    {
        var login = Wait<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (name, "secret");
        login.LoginBtn.Press();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        var creator = Wait<RoleCreator>();
        // The first to come to the front is a warrior.
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled);
        creator.CreateRoleBtn.Press();
        Until(static () => Global.Data.PlayGame && UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) == null
            && BodyOf(Global.Data.GameScene!.Leader!) != null);
        Step(65); // what opens by itself takes no key at first
    }

    protected static RoleSelector GoBackToHeroes(string name)
    {
        Super.BackToLogin();
        var login = Wait<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (name, "secret");
        login.LoginBtn.Press();
        var roles = Wait<RoleSelector>();
        Until(() => roles.EnterGameBtn.IsActiveAndEnabled);
        return roles;
    }

    /// <summary>It comes from another thread.</summary>
    protected static Animator? BodyOf(GSprite hero) => hero.The3DGameObject?.GetComponentInChildren<Animator>();

    protected static T Wait<T>() where T : class
    {
        T? panel = null;
        Until(() => UIManager.Instance.TryGetUI(out panel));
        Step(2);
        return panel!;
    }

    /// <summary>The realm answers in real time. On a busy machine the game must not run ahead of it until it gives up; without a realm it may.</summary>
    protected static void Until(Func<bool> isThere, int pause = 16)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            Assert.True(tries < 5000, $"it does not come; open are {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}");
            Thread.Sleep(tries < 200 ? 1 : pause);
            Step();
        }
    }

    /// <summary>Bert may order things.</summary>
    protected static void Order(string what) => GameInstance.Game.SpriteSendChat(1, "", "", "-" + what, "", 0, 0);

    protected static Vector2 PixelOf(Component thing) => Global.UICamera!.WorldToScreen(thing.Transform.Position) is var at ? new(at.X, at.Y) : default;

    protected static void Press(Key key)
    {
        Input.FeedKey(key, true);
        Step();
        Input.FeedKey(key, false);
        Step(2);
    }

    protected static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }

    private void Listen(string message, string stack, LogLevel level)
    {
        if (level != LogLevel.Log) _said.Add(message);
    }
}
