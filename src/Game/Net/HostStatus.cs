using System.Collections;
using System.Net.Sockets;

namespace Dawnmere.Game;

/// <summary>How the world stands in which this window is a guest: another program has it open, here or on a friend's machine, and it ends with that one.
/// Then it is looked for, and whoever waits for it goes on by himself.</summary>
public static class HostStatus
{
    public enum State
    {
        /// <summary>This window has it open itself.</summary>
        Own,

        Available,

        /// <summary>Its machine is there, but nobody has it open.</summary>
        Closed,

        /// <summary>Its machine does not answer at all.</summary>
        Unreachable,

        /// <summary>This window opens it.</summary>
        Opening,
    }

    public const string HostLeftText = "打开这个世界的人离开了。世界一回来你就会继续。";

    private const string HostLeftMayOpenText = "打开这个世界的人离开了。世界一回来你就会继续。你也可以用同一个英雄自己开一个。";

    /// <summary>Seconds from one look to the next.</summary>
    private const double CheckInterval = 1;

    /// <summary>Windows needs two seconds to say that nobody listens there.</summary>
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(3);

    private static Uri _address = null!;
    private static Func<Task<bool>>? _open;
    private static bool _opensAutomatically, _isNoticeShown;

    /// <summary>When it was away last. What fails within the next seconds has failed for want of it.</summary>
    private static double _lastAwayTime = double.MinValue;

    /// <summary>What somebody does once the world is known to be there, and once it has come back.</summary>
    private static (Action There, Action Back)? _waiting;

    public static State Now { get; private set; }

    /// <summary>The player may open it from this window.</summary>
    public static bool CanOpen => Now == State.Closed && _open != null;

    /// <summary>A box says that the world is away. Whatever else waits for it needs none of its own.</summary>
    public static bool IsNoticeShown => _isNoticeShown;

    /// <summary>What the player sends friends who want to come, too; null where nobody can, and "" while his machine is in no network.</summary>
    public static Func<string?> GetInvitation { get; set; } = static () => null;

    /// <summary>Why nothing goes on, for whoever is in this world.</summary>
    public static string StatusText => Global.GetLang(Now == State.Opening ? "世界正在打开…" : CanOpen ? HostLeftMayOpenText : HostLeftText);

    private static bool ShouldCheck => _waiting != null || _opensAutomatically || GameInstance.Game.ConnectionMonitor.IsLost;

    /// <param name="address">Where it serves its files.</param>
    /// <param name="open">Opens the same world from this window: false when somebody else was faster. Fails with words for the player. Null where that cannot be.</param>
    /// <param name="opensItself">At once, without a question: others count on this window.</param>
    public static void Enter(string address, Func<Task<bool>>? open = null, bool opensItself = false)
    {
        Now = State.Available;
        _address = new Uri(address);
        _open = open;
        _opensAutomatically = opensItself;
        _waiting = null;
        MainGame._current!.StartTask(WatchHost());
    }

    /// <summary>Tells the player what to send his friends, and copies it for him.</summary>
    /// <param name="onConfirmed">Follows when the game begins with it.</param>
    public static void ShowInvitation(Action? onConfirmed = null)
    {
        if (GetInvitation() is not { Length: > 0 } line)
        {
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("你的世界打开了，但这台电脑没有连上网络，朋友还进不来。连上以后，队伍窗口会告诉你发给他们什么。"), (_, _) => onConfirmed?.Invoke());
            return;
        }
        var text = $"{Global.GetLang("你的世界打开了。把这一行发给朋友：")}\n\n{line}" + (onConfirmed == null ? "" : $"\n\n{Global.GetLang("它也在队伍窗口里。")}");
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), text, (answer, _) =>
        {
            if (answer == MyMessageBoxPart.Ok) Clipboard.Text = line;
            onConfirmed?.Invoke();
        }, "", Global.GetLang(onConfirmed == null ? "关闭" : "开始"), Global.GetLang(onConfirmed == null ? "复制" : "复制并开始"));
    }

    /// <summary>Something needs the world, or has failed for want of it. Several may wait, and each goes on.</summary>
    /// <param name="onAvailable">Follows when it is there, or this window's own.</param>
    /// <param name="onReturned">Follows when it was away just now.</param>
    public static void RunWhenAvailable(Action onAvailable, Action onReturned)
    {
        if (Now == State.Own) onAvailable();
        else _waiting = (_waiting?.There + onAvailable, _waiting?.Back + onReturned);
    }

    public static void Open()
    {
        if (!CanOpen)
            return;
        Now = State.Opening;
        MainGame._current!.StartTask(OpenWorld());
    }

    private static IEnumerator WatchHost()
    {
        for (var next = 0.0; Now != State.Own;)
        {
            var mustTell = _waiting != null && !_isNoticeShown;
            if (Now == State.Opening || !ShouldCheck || GameTime.RealTime < next && !mustTell)
            {
                yield return null;
                continue;
            }
            var look = Task.Run(CheckHost);
            while (!look.IsCompleted) yield return null;
            next = GameTime.RealTime + CheckInterval;
            if (Now is not (State.Opening or State.Own)) ApplyState(look.Result);
        }
    }

    private static IEnumerator OpenWorld()
    {
        var opening = _open!();
        while (!opening.IsCompleted) yield return null;
        if (opening is { IsCompletedSuccessfully: true, Result: true })
        {
            ApplyState(State.Own);
            yield break;
        }
        Now = State.Closed;
        if (opening.Exception?.InnerException is not { } problem)
            yield break;
        _opensAutomatically = false;
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5A260B]本机的服务器无法启动:") + problem.Message, static (_, _) => _isNoticeShown = false);
    }

    private static void ApplyState(State found)
    {
        var wasAway = Now != State.Available;
        if (Now == State.Opening || found is not (State.Available or State.Own)) _lastAwayTime = GameTime.RealTime;
        Now = found;
        if (found is not (State.Available or State.Own))
        {
            if (_opensAutomatically) Open();
            else if (_waiting != null && !_isNoticeShown) ShowNotice();
            return;
        }
        if (wasAway && GameInstance.Game.ConnectionMonitor.IsLost) GameInstance.Game.ConnectionMonitor.StartReconnecting();
        if (_waiting is not var (onAvailable, onReturned))
            return;
        (var wasTold, _waiting, _isNoticeShown) = (_isNoticeShown, null, false);
        if (wasTold) UIManager.Close(UIDefine.eMessageBox);
        (wasTold || GameTime.RealTime < _lastAwayTime + ConnectTimeout.TotalSeconds ? onReturned : onAvailable)();
    }

    private static void ShowNotice()
    {
        _isNoticeShown = true;
        var text = CanOpen ? Global.GetLang(HostLeftMayOpenText)
            : string.Format(Global.GetLang("{0}没有回应。你的朋友也许还没有打开他的世界：游戏会自己再试。也可能是地址变了：请他把新的那一行发给你。"), _address.Port == DefaultPorts.Files ? _address.Host : _address.Authority);
        UIMessageBoxMgr.ShowMessageBox(CanOpen ? 1 : 0, Global.GetLang("提示"), text, static (answer, _) =>
        {
            // It is back, and has put the box away.
            if (_waiting == null)
                return;
            if (answer == MyMessageBoxPart.Ok && CanOpen) Open();
            else UserLogin.AskToQuit(static () => _isNoticeShown = false);
        }, "", Global.GetLang("退出"), Global.GetLang(CanOpen ? "自己开一个" : "退出"));
    }

    private static State CheckHost()
    {
        using var client = new TcpClient();
        try
        {
            return client.ConnectAsync(_address.Host, _address.Port).Wait(ConnectTimeout) ? State.Available : State.Unreachable;
        }
        catch (AggregateException error)
        {
            return error.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionRefused } ? State.Closed : State.Unreachable;
        }
    }
}
