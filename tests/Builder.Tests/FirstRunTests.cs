/*
 * Plays the game client inside the test process, with button presses and frames driven from code
 * instead of a window loop. The client keeps its state in statics, so the tests begin by emptying
 * the world and setting the window size, and what they change must be put back afterwards. xUnit
 * creates one instance per test: the field initializers record the global values before the test
 * body, and Dispose restores them after it. Between actions, Step runs a fixed number of frames
 * and Until runs frames up to a condition.
 */
using Dawnmere.Engine;
using Dawnmere.Play;
using Dawnmere.Realms;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The first minutes of a new player with simulated keys and clicks, as in `./play --tour FOLDER`.</summary>
public sealed class FirstRunTests(GamePackage package) : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _savedDataPath = Device.PersistentDataPath,
        _savedSettingsPath = SettingsStore.FilePath;
    private readonly Func<long> _savedClock = MyDateTime.TickCount;
    private readonly TextWriter _savedErrorOutput = Console.Error;
    private readonly Dictionary<string, string> _savedParameters = Global.RootParams;

    public void Dispose()
    {
        // Comes first, because the tour test has already disposed its StringWriter, which would
        // throw if a later step here wrote an error.
        Console.SetError(_savedErrorOutput);
        Super.BackToLogin();
        GameHost.End();
        // The client has stored the addresses of its servers and the login data.
        Global.RootParams = _savedParameters;
        Global.NetVersionXML = null;
        MyDateTime.TickCount = _savedClock;
        (Device.PersistentDataPath, SettingsStore.FilePath) = (_savedDataPath, _savedSettingsPath);
        // Follows the change of PersistentDataPath, so that no entry for the temporary folder is
        // left for the next test.
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void New_player_enters_the_world_and_finds_his_character_again()
    {
        Assert.Empty(package.Report.Errors);
        using var errors = new StringWriter();
        Console.SetError(errors);
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        // The error text is an argument evaluated after Run, so a failure shows what the tour has
        // written.
        using (var game = new ServerStartup(Options.Parse(["--tour", _folder]), Task.FromResult(true)))
            Assert.True(game.Run(null) == 0, errors.ToString());
        // Checked after the game is disposed, so errors during shutdown count too, even if Run
        // returned 0.
        Assert.Equal("", errors.ToString());
    }

    [Fact]
    public void Character_creation_works_before_its_scenery_is_loaded()
    {
        Assert.Empty(package.Report.Errors);
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        // Opened before ShowLoginMap, so the creator has to work while there is no scene yet.
        UIManager.Instance.OpenUI(UIDefine.eRoleCreator, 1, 0);
        Step(10);
        Assert.True(UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
        Super.ShowLoginMap();
        Until(static () => RoleSceneMgr.Instance.SceneObj.Exists());
        var frames = 0;
        Until(() =>
        {
            // Presses at the first check and then at every 100th one until the choice takes
            // effect. The counter stands still once mCurOcc is 1.
            if (creator.mCurOcc != 1 && frames++ % 100 == 0) creator.mOccButtons[1].Button.Press();
            return creator.mCurOcc == 1 && creator.CreateRoleBtn.IsActiveAndEnabled;
        });
    }

    /// <summary>The player starts the game twice and then closes the first one.</summary>
    [Fact]
    public void Second_game_joins_the_server_of_the_first_and_can_replace_it()
    {
        Assert.Empty(package.Report.Errors);
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(_folder, "files"), Path.Combine(_folder, "settings.json"));
        PathUtils.PersistentPathDict.Clear();
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        using var first = Realm.Start(new RealmOptions
        {
            DatabaseFile = Path.Combine(_folder, "realm", "world.db"),
            PackageFolder = Device.StreamingAssetsPath
        });
        using var second = new ServerStartup(Options.Parse(["--lang", "en"]), Task.FromResult(true));
        second.Run(null, static () =>
        {
            Step(30);
            Assert.True(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box) && box.HintText_Label.Text.Contains("open already"));
            box.OkBtn.Press();
            Until(static () => UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
            return false;
        });
        // An equal port shows that the second game uses the server of the first.
        Assert.Equal($"{first.Address.Port}", Global.GetXapParamByName("loginport", ""));
        var address = first.Address;
        first.Stop();
        LoginFlow.Fail("the server does not answer");
        Until(static () => HostStatus.CanOpen && UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        // Other errors caused by the missing server wait for it too, and open no question of their own.
        Global.RootParams["uid"] = "anna";
        Assert.True(UIManager.Instance.TryGetUI<PlatformUserLogin>(out var gate));
        gate.RequestRecommendAndLastSeverData();
        // Also met when there is no request at all, since null does not match the pattern.
        Until(() => gate.m_RequestRecommendAndLastSeverData is not { IsDone: false });
        // Gives a second message box time to appear, which would replace the expected text.
        Step(30);
        Assert.True(UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var message)
            && message.HintText_Label.Text.StartsWith("The host of this world has left"), message?.HintText_Label.Text);
        LoginFlow.Fail("the server does not answer, either");
        Until(() => gate.m_RequestRecommendAndLastSeverData is not { IsDone: false });
        var failed = gate.m_RequestRecommendAndLastSeverData;
        HostStatus.Open();
        Until(static () => HostStatus.Now == HostStatus.State.Own);
        // A different request object shows that the gate has asked again by itself after Open.
        Until(() => gate.m_RequestRecommendAndLastSeverData != failed);
        using var connection = new System.Net.Sockets.TcpClient();
        // Connect throws if nothing listens. The first server has stopped, so its replacement must
        // use the same address.
        connection.Connect(address);
    }

    /// <summary>Runs frames until the condition is met. Files and servers are loaded by other threads, which may take long on a busy
    /// machine.</summary>
    private static void Until(Func<bool> condition)
    {
        for (var tries = 0; !condition(); tries++)
        {
            // From try 201 on, a try takes at least 17 ms, so the limit is reached after 80
            // seconds or more.
            Assert.True(tries < 5000, "timeout");
            if (tries > 200) Thread.Sleep(16);
            Step(1);
        }
    }

    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            Thread.Sleep(1);
            // Game time advances by 1/60 s however long the frame took, so 30 frames are half a
            // second.
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }
}
