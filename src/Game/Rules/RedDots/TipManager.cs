namespace Dawnmere.Game;

/// <summary>Notifications of the server at the icons on top of the screen: an open activity, or a waiting reward.</summary>
public sealed class TipManager
{
    private static TipManager? _instance;

    /// <summary>Last state of each type, by icon.</summary>
    private readonly Dictionary<int, Dictionary<int, int>> _statesByIcon = [];

    public static TipManager Instance => _instance ??= new();

    public void RecvNotify(SocketConnectEventArgs e)
    {
        if (e.bytesData is not { } body || DataHelper.BytesToObject<List<TopIconNotifyData>>(body, 0, body.Length) is not { } news)
            return;
        foreach (var item in news) Change(item.ID, item.Type, item.Status);
    }

    /// <summary>Removes the last state, and shows the new one if the table has it.</summary>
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
            if (ConfigTiShiXiaoXi.Instance.GetData(id, type, state) is { TipID: > 0 } row)
                ActivityTipManager_Main.SetActivityTipItemActive(row.TipID, isShown);
        }
    }
}
