using System.Numerics;
using Dawnmere.Realms;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Base of tests in the game world, with their own server. Client and server share a simulated clock that runs as fast as
/// possible.</summary>
public abstract class TownTestBase : IDisposable
{
    private const double FrameTime = 1 / 60.0;

    /// <summary>Client frames per server step.</summary>
    private const int FramesPerServerStep = 6;

    /// <summary>The heroes of Anna, Bert and Cora, all warriors, because a sword has its own animation. They are created once, and each
    /// test works on a copy.</summary>
    private static readonly Lazy<(string File, Dictionary<string, StoryBot.Hero> Heroes)> SavedHeroes = new(CreateHeroes);

    private static StoryBot _bot = null!;

    protected readonly List<string> _problems = [];

    protected Realm _realm;

    protected TownTestBase(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _bot = new StoryBot(SavedHeroes.Value.File, "bert");
        _realm = _bot.Realm;
        EngineLog.Written += OnEngineLog;
    }

    public void Dispose()
    {
        EngineLog.Written -= OnEngineLog;
        _bot.Dispose();
    }

    protected static bool IsBagDotLit => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag)!.IsActive;

    protected static Realm StartRealm(int port) => _bot.StartRealm(port);

    /// <summary>Enters the world with the hero of this account.</summary>
    protected static void LogIn(string name)
    {
        _bot.Enter(SavedHeroes.Value.Heroes[name]);
        Until(static () => Global.Data.PlayGame && UIManager.Instance.GetIPanelByUIDefine(UIDefine.eLoadingMap) == null
            && BodyOf(Global.Data.GameScene!.Leader!) != null);
        Step(65); // Panels that open by themselves ignore keys at first.
    }

    protected static RoleSelector ReturnToCharacterList(string name)
    {
        Super.BackToLogin();
        var login = Wait<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (name, "secret");
        login.LoginBtn.Press();
        var selector = Wait<RoleSelector>();
        Until(() => selector.EnterGameBtn.IsActiveAndEnabled);
        return selector;
    }

    /// <summary>Logs out and enters the world again.</summary>
    protected static void LogOutAndIn(string name)
    {
        ReturnToCharacterList(name).EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
    }

    /// <summary>The model is loaded by another thread, so it may be missing at first.</summary>
    protected static Animator? BodyOf(GSprite hero) => hero.The3DGameObject?.GetComponentInChildren<Animator>();

    protected static T Wait<T>() where T : class
    {
        T? panel = null;
        Until(() => UIManager.Instance.TryGetUI(out panel));
        Step(2);
        return panel!;
    }

    /// <summary>Runs frames until the condition is met. Files and connections depend on other threads, which use real time, so the game
    /// must not run too far ahead on a busy machine.</summary>
    protected static void Until(Func<bool> condition, int pause = 16)
    {
        for (var tries = 0; !condition(); tries++)
        {
            Assert.True(tries < 5000,
                $"timeout; open panels: {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}");
            Thread.Sleep(tries < 200 || StoryBot.IsInWorld ? 1 : pause);
            Step();
        }
    }

    /// <summary>Sends a GM command. Only Bert has the permission.</summary>
    protected static void SendGmCommand(string command) => GameInstance.Game.SpriteSendChat(1, "", "", "-" + command, "", 0, 0);

    /// <summary>Advances the server's clock while the client stands still.</summary>
    protected static void AdvanceServerClock(double seconds) => _bot.AdvanceClock(seconds);

    protected static Vector2 ToPixel(Component component) =>
        Global.UICamera!.WorldToScreen(component.Transform.Position) is var pixel ? new(pixel.X, pixel.Y) : default;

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
            _bot.AdvanceClock(FrameTime);
            _bot.RunFrame(FrameTime, waitsForServer: GameTime.Frame % FramesPerServerStep == 0);
        }
    }

    private static (string, Dictionary<string, StoryBot.Hero>) CreateHeroes()
    {
        var file = Path.Combine(GamePackage.Folder, "heroes.db");
        using var realm = Realm.Start(new RealmOptions
        {
            DatabaseFile = file,
            MapFile = PathUtils.SteamingAssetsBundlePath("realm.awb"),
            Time = StoryBot.CreateClock()
        });
        return (file, new[] { ("anna", "Hazel"), ("bert", "Finch"), ("cora", "Linnet") }.ToDictionary(static account => account.Item1,
            account => StoryBot.MakeHero(realm.Address, account.Item1, 0, account.Item2)));
    }

    private void OnEngineLog(string message, string stack, LogLevel level)
    {
        if (level != LogLevel.Log) _problems.Add(message);
    }
}
