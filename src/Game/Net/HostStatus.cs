using System.Collections;
using System.Net.Sockets;

namespace Dawnmere.Game;

/// <summary>State of a world that another program hosts, on this machine or on a friend's. When that program ends, the world ends with it.
/// This class then checks until the world is back, and resumes the actions that have waited for it.</summary>
public static class HostStatus
{
    public enum State
    {
        /// <summary>This window hosts the world.</summary>
        Own,

        Available,

        /// <summary>The machine answers, but no program hosts the world.</summary>
        Closed,

        /// <summary>The machine does not answer.</summary>
        Unreachable,

        /// <summary>This window is about to host the world.</summary>
        Opening,
    }

    public const string HostLeftText = "打开这个世界的人离开了。等他用“./play --open”再打开，你就会继续。";

    private const string HostLeftMayOpenText = "打开这个世界的人离开了。世界一回来你就会继续。你也可以用同一个英雄自己开一个。";

    /// <summary>In seconds.</summary>
    private const double CheckInterval = 1;

    /// <summary>Longer than two seconds, because Windows needs that time to report that no program listens there.</summary>
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(3);

    private static Uri _address = null!;
    private static Func<Task<bool>>? _open;
    private static bool _opensAutomatically, _isNoticeShown;

    /// <summary>When a check last found the world unavailable. Requests that fail shortly afterwards have failed because of it.</summary>
    private static double _lastUnavailableTime = double.MinValue;

    /// <summary>Actions that wait until the world is available. The second runs instead of the first if the world was away
    /// meanwhile.</summary>
    private static (Action OnAvailable, Action OnReturned)? _waiting;

    public static State Now { get; internal set; }

    /// <summary>Whether the player can host the world from this window.</summary>
    public static bool CanOpen => Now == State.Closed && _open != null;

    /// <summary>Whether the world belongs to a friend, and not to this machine.</summary>
    public static bool IsFriendsWorld => Now != State.Own && _open == null;

    /// <summary>Whether a message already tells that the world is away. Then no other one is necessary.</summary>
    public static bool IsNoticeShown => _isNoticeShown;

    /// <summary>Returns what the player sends to friends who want to join. Null if they cannot; "" while this machine has no
    /// network.</summary>
    public static Func<string?> GetInvitation { get; set; } = static () => null;

    /// <summary>Tells the player why his game is interrupted: the host has left, or this window is about to host the world.</summary>
    public static string StatusText => Global.GetLang(Now == State.Opening ? "世界正在打开…" : CanOpen ? HostLeftMayOpenText : HostLeftText);

    private static bool ShouldCheck => _waiting != null || _opensAutomatically || GameInstance.Game.ConnectionMonitor.IsLost;

    /// <summary>Starts to check the world.</summary>
    /// <param name="address">Where the world serves its files.</param>
    /// <param name="open">Hosts the same world from this window. Returns false if another player was faster. Throws with a text for the
    /// player. Null if it is impossible.</param>
    /// <param name="opensItself">Whether to host it without a question, because other players rely on this window.</param>
    public static void Enter(string address, Func<Task<bool>>? open = null, bool opensItself = false)
    {
        Now = State.Available;
        _address = new Uri(address);
        _open = open;
        _opensAutomatically = opensItself;
        _waiting = null;
        MainGame._current!.StartTask(WatchHost());
    }

    /// <summary>Shows the player what to send to his friends, with a button to copy it.</summary>
    /// <param name="onConfirmed">Runs when the player has closed the message.</param>
    public static void ShowInvitation(Action? onConfirmed = null)
    {
        if (GetInvitation() is not { Length: > 0 } line)
        {
            UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("你的世界打开了，但这台电脑没有连上网络，朋友还进不来。连上以后，队伍窗口会告诉你发给他们什么。"),
                (_, _) => onConfirmed?.Invoke());
            return;
        }
        var text = $"{Global.GetLang("你的世界打开了。把这一行发给朋友：")}\n{line}\n\n{Global.GetLang("它只在同一个网络里有用。")}";
        if (onConfirmed != null) text += $"\n{Global.GetLang("它也在队伍窗口里。")}";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), text, (answer, _) =>
        {
            if (answer == MyMessageBoxPart.Ok) Clipboard.Text = line;
            onConfirmed?.Invoke();
        }, "", Global.GetLang(onConfirmed == null ? "关闭" : "开始"), Global.GetLang(onConfirmed == null ? "复制" : "复制并开始"));
    }

    /// <summary>Runs an action as soon as the world is available. Several actions can wait.</summary>
    /// <param name="onAvailable">Runs if the world was there all the time, or if this window already hosts it.</param>
    /// <param name="onReturned">Runs if the world was away a moment ago.</param>
    public static void RunWhenAvailable(Action onAvailable, Action onReturned)
    {
        if (Now == State.Own) onAvailable();
        else _waiting = (_waiting?.OnAvailable + onAvailable, _waiting?.OnReturned + onReturned);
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
            var needsNotice = _waiting != null && !_isNoticeShown;
            if (Now == State.Opening || !ShouldCheck || GameTime.RealTime < next && !needsNotice)
            {
                yield return null;
                continue;
            }
            var waiting = _waiting;
            var check = Task.Run(CheckHost);
            while (!check.IsCompleted) yield return null;
            // If an action began to wait meanwhile, the host may have left since the check began. Check again.
            if (check.Result == State.Available && _waiting != waiting)
                continue;
            next = GameTime.RealTime + CheckInterval;
            if (Now is not (State.Opening or State.Own)) ApplyState(check.Result);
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
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5A260B]本机的服务器无法启动:") + problem.Message,
            static (_, _) => _isNoticeShown = false);
    }

    private static void ApplyState(State found)
    {
        var wasAway = Now != State.Available;
        if (Now == State.Opening || found is not (State.Available or State.Own)) _lastUnavailableTime = GameTime.RealTime;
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
        var wasTold = _isNoticeShown;
        _waiting = null;
        _isNoticeShown = false;
        if (wasTold) UIManager.Close(UIDefine.eMessageBox);
        (wasTold || GameTime.RealTime < _lastUnavailableTime + ConnectTimeout.TotalSeconds ? onReturned : onAvailable)();
    }

    private static void ShowNotice()
    {
        _isNoticeShown = true;
        var mayOpen = CanOpen;
        var text = mayOpen ? Global.GetLang(HostLeftMayOpenText)
            : string.Format(Global.GetLang("{0}没有回应，游戏会自己再试。也许你的朋友还没有打开他的世界，也许地址变了，也许你们不在同一个网络里。"),
                _address.Port == DefaultPorts.Files ? _address.Host : _address.Authority);
        UIMessageBoxMgr.ShowMessageBox(mayOpen ? 1 : 0, Global.GetLang("提示"), text, (answer, _) =>
        {
            // The world is back, which has closed the box.
            if (_waiting == null)
                return;
            if (answer == MyMessageBoxPart.Ok && CanOpen) Open();
            // The only button quits. No question, because nothing can be lost before the login.
            else if (answer == MyMessageBoxPart.Ok && !mayOpen) Device.Quit();
            else UserLogin.AskToQuit(static () => _isNoticeShown = false);
        }, "", Global.GetLang("退出"), Global.GetLang(mayOpen ? "自己开一个" : "退出"));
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
            return error.InnerException is SocketException { SocketErrorCode: SocketError.ConnectionRefused }
                ? State.Closed : State.Unreachable;
        }
    }
}
