using Dawnmere.Scripts;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Occasions;

namespace Hotfix.Net;

// The wheel of luck, medals, and diamonds from other players.
public static partial class PlayZone_Network
{
    private static void HearOfOccasions()
    {
        On(TCPGameServerCmds.CMD_SPR_XINGYUNCHOUJIANG, static e =>
        {
            if (e.SVFields is not [var reason, var place, ..])
                return;
            var (refused, stop) = (Global.SafeConvertToInt32(reason), Global.SafeConvertToInt32(place));
            if (refused != 0) Refuse(refused);
            if (UIManager.Instance.TryGetUI<WheelPart>(out var wheel)) wheel.Run(refused, stop);
        });
        On<PrestigeMedalData>(TCPGameServerCmds.CMD_SPR_PRESTIGE_MEDAL_INFO, static medal => ShowMedal(medal, isRaised: false));
        On<PrestigeMedalData>(TCPGameServerCmds.CMD_SPR_PRESTIGE_MEDAL_UP, static medal =>
        {
            if (medal.UpResultType != 0) Refuse(medal.UpResultType);
            ShowMedal(medal, medal.UpResultType == 0);
        });
        On<ShowHongBaoData>(TCPGameServerCmds.CMD_SPR_SHOWHONGBAO, static gift =>
        {
            var words = string.Format(Global.GetLang("{0}发了{1}个红包：{2}"), PlainText.ForMarkup(gift.sender), gift.SumHongBaoNum, PlainText.ForMarkup(gift.message));
            ChatLog.Tell($"{words} <a href='HongBao_{gift.hongBaoID}' id='HongBao'><font color=#{Tone.Good}>[{Global.GetLang("打开")}]</font></a>");
        });
        On<HongBaoDeatilsData>(TCPGameServerCmds.CMD_SPR_HONGBAODEATILS, static gift => Super.HintMainText(gift.hongBaoStatus switch
        {
            0 => string.Format(Global.GetLang("{0}的红包里有{1}颗钻石！"), PlainText.ForLabel(gift.sender), gift.diamondNum),
            1 => Global.GetLang("你已经打开过这个红包了。"),
            _ => Global.GetLang("红包已经被抢光了。"),
        }));
        On<Protocol_TrainRoom_SpeedUp>(TCPGameServerCmds.CMD_SPR_TRAINROOM_SPEEDUP, static speed =>
        {
            if (speed.Result < 0) Refuse(speed.Result);
            else Global.Data.roleData!.NeiGongTaskData.Multiple = speed.Multiple;
        });
        On(TCPGameServerCmds.CMD_SPR_DUOBAO_GETINFO, RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_GETINFO_Respond);
        On(TCPGameServerCmds.CMD_SPR_DUOBAO_ENTERMAP, RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_ENTERMAP_Respond);
        On(TCPGameServerCmds.CMD_SPR_DUOBAO_END_NOTIFY, RaidersLostVaultLogic.Instance.CMD_SPR_DUOBAO_END_NOTIFY_Respond);
    }

    private static void ShowMedal(PrestigeMedalData medal, bool isRaised)
    {
        Global.Data.adendaData = medal;
        if (UIManager.Instance.TryGetUI<MedalPart>(out var panel)) panel.Redraw(isRaised);
    }
}
