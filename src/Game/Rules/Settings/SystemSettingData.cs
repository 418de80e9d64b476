namespace ZaVidaRideva.GameEngine.Data;

/// <summary>What the player has set in the system settings. Most defaults come from a table.</summary>
public class SystemSettingData
{
    public const string ConstCloseBGMusic = "CloseBGMusic";

    internal const int DefaultFrameRate = 40;

    /// <summary>Whether the music of the login is off. This belongs to the device, not to a character.</summary>
    public static bool CloseLoginBGMusic;

    public bool HideOtherPetes = GetDefault(51);
    public bool HideOtherRoles = GetDefault(4);
    public bool HideOtherHero = GetDefault(43);
    public bool TongYiMoXing = GetDefault(5); // other players have the same model
    public bool HideOtherRolesBloodBar;
    public bool HideChatPopupWin;
    public bool AddHaoYou = GetDefault(15); // refuse friend requests
    public bool HideGameEffect = GetDefault(5);
    public bool ChkAutoPackUpRight = GetDefault(40);
    public bool ChkAutoQiMa = GetDefault(42); // mount automatically
    public bool HideTeamMembersFace;
    public bool RefuseTeamRequest = GetDefault(12);
    public bool RefuseKF5V5Request;
    public bool RefusePrivateChat = GetDefault(14);
    public bool RefuseExchangeRequest = GetDefault(16);
    public bool CloseGameMusic = GetDefault(6);
    public bool mCloseGameAudio = GetDefault(7);
    public bool AutoAcceptTeamApply = true;
    public bool AutoAcceptTeamInvite = true;
    public bool TeamPartAutoPickUp = true;
    public bool ShowMonsterName;
    public bool HidePaiHangHeaderPics;
    public bool ShowGoodsPackName;
    public bool SiLiaoYuYin = GetDefault(11); // play voice messages: private, world, team and guild
    public bool WorldYuYin = GetDefault(8);
    public bool DuiWuYuYin = GetDefault(9);
    public bool BangHuiYuYin = GetDefault(10);
    public bool BangHuiJoin = GetDefault(13);
    public bool ChatDiYu = GetDefault(49);
    public bool AutoSellTuJian = GetDefault(39);
    public int ShortcutGoodsID = -1;
    public int ShortcutGoodsID2 = -1;
    public bool MainShowShortcut = GetDefault(37);
    public int JewelUpdateLimitLevel = 100;
    public bool JewelUpdateBind;
    public bool IsUseBossTip = GetDefault(41);
    public int FPS_Num = DefaultFrameRate;

    /// <summary>Whether the sounds of the game are off. Takes effect at once.</summary>
    public bool CloseGameAudio
    {
        get => mCloseGameAudio;
        set
        {
            mCloseGameAudio = value;
            KyAudioManager.Instance.AudioMixer.BattleSoundMute = value;
            Global.getGameAudioState?.Invoke(value);
        }
    }

    private static bool GetDefault(int id) => ConfigSheZhiOpen.Instance.GetMoRenByID(id);
}
