namespace ZaVidaRideva.GameEngine.Data;

/// <summary>What the leader does at the end of a route.</summary>
public enum ExtActionTypes
{
    EXTACTION_NONE,
    EXTACTION_NPCDLG,
    EXTACTION_KILLMONSTER,
    EXTACTION_GETGOODSPACK,
    EXTACTION_CAIJI,
    EXTACTION_ATTACKENEMY,
    EXTACTION_PACKUPGOODS,
    EXTACTION_AUTOFIGHTPACKUP,
    EXTACTION_XUNBAO,
    EXACTION_TARGETUI,
    EXACTION_FOLLOW,
    EXACTION_YeWaiCaiKuang,
    EXACTION_Event,
    EXACTION_MapAutoFight,
    EXTACTION_CAIJIMonster,
}

/// <summary>State of the search with a treasure map.</summary>
public enum CangBaoTuState
{
    None,

    /// <summary>On the way.</summary>
    XunBaoZhong,

    /// <summary>Arrived.</summary>
    DaoDa,
}

public enum YeWaiCaiKuangState
{
    None,

    /// <summary>Mining.</summary>
    CaiKuangZhong,
}

/// <summary>Whether the player has a stall, and whether he is online meanwhile.</summary>
public enum StallStateType
{
    StallNull,
    StallOnline,
    StallOutline,
}
