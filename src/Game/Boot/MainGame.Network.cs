namespace Dawnmere.Game;

// Ends the game if there is no network during the update check. Otherwise the check would wait forever.
public partial class MainGame
{
    private const int MaxOfflineChecks = 5;

    /// <summary>In seconds.</summary>
    [NotSerialized] public float CheckNetworkRate = 0.2f;

    /// <summary>How many checks in a row have found no network.</summary>
    public float CheckValue { get; private set; }

    /// <summary>Starts to check whether there is a network.</summary>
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
        OBDebug.Log("the network connection of the device was lost");
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Global.GetLang("[5a260b]勇士,您的网络已断开连接,请检查您的网络是否正常！"),
            static (_, _) => Device.Quit());
    }
}
