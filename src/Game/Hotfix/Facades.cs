using System.Collections;

namespace Dawnmere.Game;

/// <summary>Functions that the scripts implement for the whole client. The client skips a function that is null.</summary>
public class CommonFacade
{
    /// <summary>Returns how often an object can still be gathered, by its id.</summary>
    public static Func<int, int>? GetCaiCount;

    /// <summary>Called each time the leader moves, with his new position in cm.</summary>
    public static Action<int, int>? SpriteChangeCoordinateProperty;

    public static Action? UIEventCenterLogic_InitListener;
    public static Action? UIEventCenterLogic_ClearListener;

    /// <summary>Called when the leader has walked long enough to mount.</summary>
    public static DispatcherTimerEventHandler? ChatBoxMini_RefreshHorseBtnActivehandler;

    /// <summary>Returns the effect for a monster, by its id and whether it is protected from the player.</summary>
    public static Func<int, bool, int>? GetEffectID;
}

/// <summary>Functions of the scripts' home screen.</summary>
public class HomeUIFacade
{
    /// <summary>Returns the skill that the auto-fight must use; -1 if it can choose.</summary>
    public static Func<int>? AutoLieHuoSkill;

    public static Action? CtrlBarChangeLockRoleBtn;

    /// <summary>Returns false if the leader must not mount now. If the function is null, he can.</summary>
    public static Func<bool>? ChatBoxMini_IsShowHorseBtnInThisMap;
}

/// <summary>Texts from the scripts.</summary>
public class SuperFacade
{
    public static Func<int, string>? GetWeekChineseNum;
}

/// <summary>Functions that the scripts implement for items, login errors and team dungeons.</summary>
public class GlobalFacade
{
    /// <summary>Uses an item. Returns whether that was possible.</summary>
    public static Func<int, bool>? UsingGoodsByID;

    /// <summary>Returns whether an item can be used. Arguments: the item, whether to show the reason if not, whether to check the
    /// occupation.</summary>
    public static Func<int, bool, bool, bool>? CanUseGoods;

    /// <summary>Shows why the login has failed. Arguments: text of the button, message, seconds, whether the player is banned.</summary>
    public static Action<string, string, int, bool>? ShowLoginYiChang;

    public static Action<DPSelectedItemEventHandler>? ZuDuiFuBenTeam;
    public static Func<IEnumerator>? LoadConfigAssetBundles;
    public static Func<int, string>? GetMoneyNameByType;
}

/// <summary>Combat power of equipment.</summary>
public class ZhanLiMgrFacade
{
    public static Func<GoodsData, RoleData?, int>? GetZhanLiByGoodsData;
}

/// <summary>Red dots that only the scripts can update.</summary>
public class CheckActivityTipStateManagerFacade
{
    public static Action? UpdateWorldBossAwardTiShiStatus;
    public static Action<bool>? CheckActivityTipStateForZhuanShengXiuWei;
    public static Action? CheckHangHuiJuanXianTipState;
}
