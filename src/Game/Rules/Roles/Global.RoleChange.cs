namespace ZaVidaRideva.GameEngine.Logic;

// Nothing of one role may show on the next.
public static partial class Global
{
    /// <summary>Forgets what belonged to the role that was played. The servers' list of roles has come, and none is chosen yet.</summary>
    public static void ClearStaticData()
    {
        GongnengYugaoMgr.ClearDicData();
        UIGlobal.ChengHaoData.Clear();
        Data.WingUpAlert = true;
        Data.ExpFuBenInfo = null;
        Data.keyHolyData = null;
        Data.adendaData = null;
        Data.HealedRoleID = 0;
        // The next one's first values would be told as a loss or a gain.
        Data.CurrentRolePropFields = null;
        UIGlobal.YiBoYunTianData = null;
        UIGlobal.EmailTiShi = true;
        UIGlobal.FamilyBoss = false;
        UIGlobal.shouCiChongState = -1;
        ConfigSystemOpen.ResetSystemOpenVOs();
        TunnelManager.Instance.UseSingle(Tunnels.Forget);
        Data.CurrentCopyTeamData = null;
        CommonFacade.UIEventCenterLogic_ClearListener?.Invoke();
        if (MainGame._current.Exists())
            MainGame._current.firstEnterGame = true;
        HotfixManager.Instance.ClearStaticData();
    }
}
