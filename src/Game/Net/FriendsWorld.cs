using System.Net.Sockets;

namespace Dawnmere.Game;

/// <summary>The world that another window of this machine has opened, and in which this one is a guest. It ends with that window; then the guest
/// waits until it is back, or opens it himself.</summary>
public static class FriendsWorld
{
    public const string EndText = "你朋友的世界结束了，你的一切都已保存。它一回来你就能继续，你也可以自己开一个。", OpenText = "自己开一个";

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.2);

    private static Uri? _address;
    private static Action? _open;

    /// <summary>Nobody has opened it again yet. Never so for who is no guest.</summary>
    public static bool IsOver
    {
        get
        {
            if (_address == null)
                return false;
            using var client = new TcpClient();
            try
            {
                return !client.ConnectAsync(_address.Host, _address.Port).Wait(Patience);
            }
            catch (AggregateException)
            {
                return true;
            }
        }
    }

    /// <param name="address">Where it serves its files.</param>
    /// <param name="open">Opens the same world from this window. Fails with words for the player.</param>
    public static void Enter(string address, Action open) => (_address, _open) = (new Uri(address), open);

    /// <summary>Nothing happens when somebody else was faster: then the world is there as well.</summary>
    public static void Open()
    {
        if (!IsOver)
            return;
        try
        {
            _open!();
            _address = null;
        }
        catch (IOException problem)
        {
            if (IsOver) UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5A260B]本机的服务器无法启动:") + problem.Message, null);
        }
    }

    /// <summary>Why nothing answers before the hero is in the world. False when that has another reason.</summary>
    /// <param name="goOn">What was tried is tried again.</param>
    public static bool TellEnd(Action goOn)
    {
        if (!IsOver)
            return false;
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("提示"), Global.GetLang(EndText), (answer, _) =>
        {
            if (answer == MyMessageBoxPart.Ok) Open();
            goOn();
        }, "", Global.GetLang("再试一次"), Global.GetLang(OpenText));
        return true;
    }
}
