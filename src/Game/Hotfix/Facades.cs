using System.Collections;

namespace Dawnmere.Game;

/// <summary>Smaller questions and calls that go to the scripts from all over the game. An unset slot is skipped.</summary>
public class CommonFacade
{
    /// <summary>How often something can still be gathered from, by its row.</summary>
    public static Func<int, int>? GetCaiCount;

    /// <summary>The leader has come to another cell.</summary>
    public static Action<int, int>? SpriteChangeCoordinateProperty;

    public static Action? UIEventCenterLogic_InitListener;
    public static Action? UIEventCenterLogic_ClearListener;

    /// <summary>The leader has walked long enough to mount.</summary>
    public static DispatcherTimerEventHandler? ChatBoxMini_RefreshHorseBtnActivehandler;

    /// <summary>An effect for a monster, by its row; asked for two kinds.</summary>
    public static Func<int, bool, int>? GetEffectID;
}

/// <summary>What the scripts' main screen knows.</summary>
public class HomeUIFacade
{
    /// <summary>The skill that automatic play is to use, -1 to leave it the choice.</summary>
    public static Func<int>? AutoLieHuoSkill;

    public static Action? CtrlBarChangeLockRoleBtn;

    /// <summary>Whether this map allows mounts; without an answer it does.</summary>
    public static Func<bool>? ChatBoxMini_IsShowHorseBtnInThisMap;
}

/// <summary>Texts that only the scripts have.</summary>
public class SuperFacade
{
    public static Func<int, string>? GetWeekChineseNum;
}

/// <summary>Rules that the scripts decide.</summary>
public class GlobalFacade
{
    /// <summary>Uses an item of a kind; whether it did.</summary>
    public static Func<int, bool>? UsingGoodsByID;

    /// <summary>Whether an item can be used: its kind, whether to say why not, whether the occupation counts.</summary>
    public static Func<int, bool, bool, bool>? CanUseGoods;

    /// <summary>Tells why the login failed: the button's text, the message, seconds, whether it is a ban.</summary>
    public static Action<string, string, int, bool>? ShowLoginYiChang;

    public static Action<DPSelectedItemEventHandler>? ZuDuiFuBenTeam;
    public static Func<IEnumerator>? LoadConfigAssetBundles;
    public static Func<int, string>? GetMoneyNameByType;
}

/// <summary>The combat power of equipment.</summary>
public class ZhanLiMgrFacade
{
    public static Func<GoodsData, RoleData?, int>? GetZhanLiByGoodsData;
}

/// <summary>Red dots that only the scripts can work out.</summary>
public class CheckActivityTipStateManagerFacade
{
    public static Action? UpdateWorldBossAwardTiShiStatus;
    public static Action<bool>? CheckActivityTipStateForZhuanShengXiuWei;
    public static Action? CheckHangHuiJuanXianTipState;
}
