namespace Dawnmere.Game;

/// <summary>What the server has to say at the icons on top of the screen: an activity that is open, a reward that waits.</summary>
public sealed class TipManager
{
    private static TipManager? _instance;

    /// <summary>The last state of each kind, by icon.</summary>
    private readonly Dictionary<int, Dictionary<int, int>> _statesByIcon = [];

    public static TipManager Instance => _instance ??= new();

    public void RecvNotify(SocketConnectEventArgs e)
    {
        if (e.bytesData is not { } body || DataHelper.BytesToObject<List<TopIconNotifyData>>(body, 0, body.Length) is not { } news)
            return;
        foreach (var item in news) Change(item.ID, item.Type, item.Status);
    }

    /// <summary>Takes the last state back, and shows the new one if the table knows it.</summary>
    public void Change(int id, int type, int status)
    {
        if (!_statesByIcon.TryGetValue(id, out var kinds)) _statesByIcon[id] = kinds = [];
        if (kinds.Remove(type, out var old)) Show(false, old);
        if (ConfigTiShiXiaoXi.Instance.GetData(id, type, status) == null)
            return;
        kinds[type] = status;
        Show(true, status);

        void Show(bool isShown, int state)
        {
            UIEventCenter.Instance.Execute(EventType.TopIconNotifyItemRefresh, isShown, id, type, state);
            if (ConfigTiShiXiaoXi.Instance.GetData(id, type, state) is { TipID: > 0 } row) ActivityTipManager_Main.SetActivityTipItemActive(row.TipID, isShown);
        }
    }
}
