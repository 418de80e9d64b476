namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Drops all data of the last character, also what <see cref="PerRole{T}"/> keeps. Called when the server has sent the list of
    /// characters, before one is selected.</summary>
    public static void ClearStaticData()
    {
        // Keeps the selected server and what the player's machine can do.
        Data = new GData { ServerData = Data.ServerData, IsTtsEnabled = Data.IsTtsEnabled };
        Super.GData = new SuperData { FirstEnterGameServer = false };
        // The scripts may keep more data of the character.
        GongnengYugaoMgr.ClearDicData();
        ConfigSystemOpen.ResetSystemOpenVOs();
        TunnelManager.Instance.UseSingle(TunnelIds.RoleDataCleared);
        CommonFacade.UIEventCenterLogic_ClearListener?.Invoke();
        HotfixManager.Instance.ClearStaticData();
    }
}
