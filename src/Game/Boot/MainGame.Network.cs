namespace Dawnmere.Game;

// While the game looks for updates it would wait for ever without a network.
public partial class MainGame
{
    private const float CheckNetworkRate = 0.2f;
    private const int ToleratedMisses = 5;

    private int _misses;

    /// <summary>Watches from now on whether there is a network.</summary>
    public static void StartCheckHasNetwork()
    {
        CancelCheckHasNetwork();
        _current.OrNull()?.CallRepeating(_current!.CheckHasNetwork, CheckNetworkRate, CheckNetworkRate);
    }

    public static void CancelCheckHasNetwork()
    {
        if (!_current.Exists())
            return;
        _current._misses = 0;
        _current.CancelCall(_current.CheckHasNetwork);
    }

    private void CheckHasNetwork()
    {
        _misses = Device.Reachability == Reachability.None ? _misses + 1 : 0;
        if (_misses <= ToleratedMisses)
            return;
        CancelCheckHasNetwork();
        OBDebug.Log("there is no network any more");
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5a260b]勇士,您的网络已断开连接,请检查您的网络是否正常！"), static (_, _) => Device.Quit());
    }
}
