namespace Dawnmere.Game;

// While the game looks for updates it would wait for ever without a network.
public partial class MainGame
{
    private const int MaxOfflineChecks = 5;

    /// <summary>Seconds from one look to the next.</summary>
    [NotSerialized] public float CheckNetworkRate = 0.2f;

    /// <summary>How many looks in a row found no network.</summary>
    public float CheckValue { get; private set; }

    /// <summary>Watches from now on whether there is a network.</summary>
    public static void StartCheckHasNetwork()
    {
        CancelCheckHasNetwork();
        if (_current.Exists()) _current.CallRepeating(_current.CheckHasNetwork, _current.CheckNetworkRate, _current.CheckNetworkRate);
    }

    public static void CancelCheckHasNetwork()
    {
        if (!_current.Exists())
            return;
        _current.CheckValue = 0;
        _current.CancelCall(_current.CheckHasNetwork);
    }

    public void CheckHasNetwork()
    {
        CheckValue = Device.Reachability == Reachability.None ? CheckValue + 1 : 0;
        if (CheckValue <= MaxOfflineChecks)
            return;
        CancelCheckHasNetwork();
        OBDebug.Log("there is no network any more");
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5a260b]勇士,您的网络已断开连接,请检查您的网络是否正常！"), static (_, _) => Device.Quit());
    }
}
