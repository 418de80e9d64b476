namespace ZaVidaRideva.GameEngine.Data;

/// <summary>What the role does at the end of a route.</summary>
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

/// <summary>How far the hunt for a treasure has come.</summary>
public enum CangBaoTuState
{
    None,

    /// <summary>On the way.</summary>
    XunBaoZhong,

    /// <summary>There.</summary>
    DaoDa,
}

public enum YeWaiCaiKuangState
{
    None,

    /// <summary>Mining.</summary>
    CaiKuangZhong,
}

/// <summary>Whether the player sells from a stall, at the screen or away from it.</summary>
public enum StallStateType
{
    StallNull,
    StallOnline,
    StallOutline,
}
