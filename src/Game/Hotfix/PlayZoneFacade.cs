namespace Dawnmere.Game;

/// <summary>Functions that the scripts can implement for the world screen.</summary>
public class PlayZoneFacade
{
    public static Action? ClosSkipWindow;
    public static Action<GDecoration>? ShowSkipWindow;
    public static Action? EndMoveXunBao;
    public static Action<bool, GSprite?, CaijiTypes>? ShowCaiJiHanderBtn;
    public static Action<SpriteNotifyEventArgs>? ShowObjectRoleFace;
    public static Action? CloseFuhuo;
    public static Action? HideAllFace;
    public static Action? InitPlayGameNetwork;
    public static Action<bool>? ShowPickUpHanderBtn;
    public static Action<bool, int>? SetYeWaiKuangModelShow;
    public static Func<bool>? IsShowCaiJiHand;
    public static Action? CloseRoleLowLifeWindow;
    public static Action<int>? ShowSystemSettingWindow;
    public static Action? OpenLowPowerPart;
    public static Action<long, long>? ShowMingXiangAwardBar;
    public static Action? CloseFirstWorldPart;
    public static Action<bool>? ResetGRadarMapRecordBtn;
    public static Action<object?, EventArgs>? DisableInputEventProc;
    public static Action<bool>? StopCaiji;
    public static Func<int, int>? EscapeFunc;
    public static Action? LoadRadarMap;
    public static Action<object?, SpriteNotifyEventArgs>? LeftButtonClickOnSprite;
    public static Action<object?, SpriteNotifyEventArgs>? SpriteDeadNotify;
    public static Action<object?, object?>? AutoFightingNoDrugNotfiy;
    public static Action<bool>? SafeRegionNotfiy;
    public static Action<bool>? SafeRegionWithoutNPCNotify;
    public static Action<object?, StateNotifyEventArgs>? AutoFindRoadDecoNotify;
    public static Action<object?, object?>? AutoFightDecoNotify;
    public static Action? InitializeGameUIInterface;
    public static Action? CheckDownloadHint;
    public static Action? SVProcessLifeMagicCheckToYaoShui;
    public static Action? ProcessEquipStrongAndBagCheck;
    public static Action<long>? UpdateFaceUI;
    public static Action<int, int, bool>? NotifyRoleFace;
    public static Func<bool>? BaiTanState;
    public static Action<ReConnectType, GameTypes>? ReLoadGame;
    public static Action? CompleteMapConversion;
    public static Func<int, int, bool>? OnPreChangeMap;
    public static Action? RefreshRoleFace;
    public static Action? InitPlayGameGuide;
    public static Action? OpenReconnectionWindow;
    public static Action<SaverinUI, bool, int, ShowUIOpenType>? ShowUI;
    public static Action<int, List<string>>? TryRow;
}
