namespace ZaVidaRideva.GameEngine.Data;

/// <summary>What the player has set in the system window. A new record stands as the table of switches has it.</summary>
public class SystemSettingData
{
    public const string ConstCloseBGMusic = "CloseBGMusic";

    internal const int UsualFrames = 40;

    /// <summary>The music of the login screen is off; it belongs to the device, not to a role.</summary>
    public static bool CloseLoginBGMusic;

    public bool HideOtherPetes = Switch(51);
    public bool HideOtherRoles = Switch(4);
    public bool HideOtherHero = Switch(43);
    public bool TongYiMoXing = Switch(5); // others share one model
    public bool HideOtherRolesBloodBar;
    public bool HideChatPopupWin;
    public bool AddHaoYou = Switch(15); // friends
    public bool HideGameEffect = Switch(5);
    public bool ChkAutoPackUpRight = Switch(40);
    public bool ChkAutoQiMa = Switch(42); // mounts by itself
    public bool HideTeamMembersFace;
    public bool RefuseTeamRequest = Switch(12);
    public bool RefuseKF5V5Request;
    public bool RefusePrivateChat = Switch(14);
    public bool RefuseExchangeRequest = Switch(16);
    public bool CloseGameMusic = Switch(6);
    public bool mCloseGameAudio = Switch(7);
    public bool AutoAcceptTeamApply = true;
    public bool AutoAcceptTeamInvite = true;
    public bool TeamPartAutoPickUp = true;
    public bool ShowMonsterName;
    public bool HidePaiHangHeaderPics;
    public bool ShowGoodsPackName;
    public bool SiLiaoYuYin = Switch(11); // voice in private chat, the world, the team and the guild
    public bool WorldYuYin = Switch(8);
    public bool DuiWuYuYin = Switch(9);
    public bool BangHuiYuYin = Switch(10);
    public bool BangHuiJoin = Switch(13);
    public bool ChatDiYu = Switch(49);
    public bool AutoSellTuJian = Switch(39);
    public int ShortcutGoodsID = -1;
    public int ShortcutGoodsID2 = -1;
    public bool MainShowShortcut = Switch(37);
    public int JewelUpdateLimitLevel = 100;
    public bool JewelUpdateBind;
    public bool IsUseBossTip = Switch(41);
    public int FPS_Num = UsualFrames;

    /// <summary>The sounds of the game are off; setting it takes effect at once.</summary>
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

    private static bool Switch(int id) => ConfigSheZhiOpen.Instance.GetMoRenByID(id);
}
