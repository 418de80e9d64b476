using System.Numerics;
using Dawnmere.Realms;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The screen of the world, for players who are at home there, with a realm of their own. Both have one clock, which goes as fast as the machine can.</summary>
public abstract class TownTestBase : IDisposable
{
    private const double FrameTime = 1 / 60.0;

    /// <summary>While the realm takes one.</summary>
    private const int FramesAStep = 6;

    /// <summary>Anna, Bert and Cora have a warrior each: his sword has a life of its own. They are made once, and each case has a copy.</summary>
    private static readonly Lazy<(string File, Dictionary<string, StoryBot.Hero> Heroes)> Ready = new(MakeHeroes);

    private static StoryBot _life = null!;

    protected readonly List<string> _said = [];

    protected Realm _realm;

    protected TownTestBase(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        _life = new StoryBot(Ready.Value.File, "bert");
        _realm = _life.Realm;
        EngineLog.Written += Listen;
    }

    public void Dispose()
    {
        EngineLog.Written -= Listen;
        _life.Dispose();
    }

    protected static bool IsLit => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.MainBag)!.IsActive;

    protected static Realm StartRealm(int port) => _life.StartRealm(port);

    /// <summary>Brings the hero into the world, past the pages before it.</summary>
    protected static void LogIn(string name)
    {
        _life.Enter(Ready.Value.Heroes[name]);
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

    /// <summary>Logs out and is back in the world.</summary>
    protected static void ComeBack(string name)
    {
        GoBackToHeroes(name).EnterGameBtn.Press();
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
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

    /// <summary>Files and connections come from other threads, which know no other clock than the real one. On a busy machine the game must not run ahead
    /// of them until it gives up.</summary>
    protected static void Until(Func<bool> isThere, int pause = 16)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            Assert.True(tries < 5000, $"it does not come; open are {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}");
            Thread.Sleep(tries < 200 || StoryBot.IsInWorld ? 1 : pause);
            Step();
        }
    }

    /// <summary>Bert may order things.</summary>
    protected static void Order(string what) => GameInstance.Game.SpriteSendChat(1, "", "", "-" + what, "", 0, 0);

    /// <summary>The realm's clock goes on, and the game stands still.</summary>
    protected static void Pass(double seconds) => _life.AdvanceClock(seconds);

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
            _life.AdvanceClock(FrameTime);
            _life.RunFrame(FrameTime, hears: GameTime.Frame % FramesAStep == 0);
        }
    }

    private static (string, Dictionary<string, StoryBot.Hero>) MakeHeroes()
    {
        var file = Path.Combine(GamePackage.Folder, "heroes.db");
        using var realm = Realm.Start(new RealmOptions { DatabaseFile = file, MapFile = PathUtils.SteamingAssetsBundlePath("realm.awb"), Time = StoryBot.CreateClock() });
        return (file, new[] { ("anna", "Hazel"), ("bert", "Finch"), ("cora", "Linnet") }.ToDictionary(static one => one.Item1,
            one => StoryBot.MakeHero(realm.Address, one.Item1, 0, one.Item2)));
    }

    private void Listen(string message, string stack, LogLevel level)
    {
        if (level != LogLevel.Log) _said.Add(message);
    }
}
