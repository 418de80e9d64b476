namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Nothing of one role may show on the next: the record begins anew, and with it whatever is kept <see cref="PerRole{T}"/>.
    /// The servers' list of roles has come, and none is chosen yet.</summary>
    public static void ClearStaticData()
    {
        // The server that was chosen and the player's machine stay as they are.
        Data = new GData { ServerData = Data.ServerData, IsTtsEnabled = Data.IsTtsEnabled };
        Super.GData = new SuperData { FirstEnterGameServer = false };
        // Scripts may know more of it.
        GongnengYugaoMgr.ClearDicData();
        ConfigSystemOpen.ResetSystemOpenVOs();
        TunnelManager.Instance.UseSingle(Tunnels.RoleDataCleared);
        CommonFacade.UIEventCenterLogic_ClearListener?.Invoke();
        HotfixManager.Instance.ClearStaticData();
    }
}
