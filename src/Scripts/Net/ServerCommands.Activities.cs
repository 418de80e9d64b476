using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Activities;

namespace Dawnmere.Scripts.Net;

// Prize wheel, medals and red envelopes.
internal static partial class ServerCommands
{
    private static void OnWheelResult(int error, int prizeIndex)
    {
        if (error != 0) ShowError(error);
        if (UIManager.Instance.TryGetUI<WheelPart>(out var wheel)) wheel.OnSpinResult(error, prizeIndex);
    }

    private static void ShowMedal(PrestigeMedalData medal, bool isUpgrade)
    {
        Global.Data.adendaData = medal;
        if (UIManager.Instance.TryGetUI<MedalPart>(out var panel)) panel.Redraw(isUpgrade);
    }

    private static void AnnounceRedEnvelope(ShowHongBaoData gift) =>
        ChatLog.AddSystemMessage(() =>
        {
            var message = TextSanitizer.ForMarkup(Global.ProcessFWord(TextSanitizer.Clean(Global.GetLang(gift.message))));
            var sender = TextSanitizer.ForMarkup(gift.sender);
            return string.Format(Global.GetLang("{0}发了{1}个红包：{2}"), sender, gift.SumHongBaoNum, message)
                + $" <a href='HongBao_{gift.hongBaoID}' id='HongBao'><font color=#{TextColour.Good}>[{Global.GetLang("打开")}]</font></a>";
        });

    private static void ShowRedEnvelopeResult(HongBaoDeatilsData gift) => Super.HintMainText(gift.hongBaoStatus switch
    {
        0 => string.Format(Global.GetLang("{0}的红包里有{1}颗钻石！"), TextSanitizer.ForLabel(gift.sender), $"{gift.diamondNum:N0}"),
        1 => Global.GetLang("你已经打开过这个红包了。"),
        _ => Global.GetLang("红包已经被抢光了。"),
    });

    /// <summary>Stores the notification of red envelopes from the server. No panel shows it.</summary>
    private static void AddSystemRedEnvelope(int type, int envelope, int count) =>
        Global.Data.mSystemHongBaoTipsDataDict.ListOf(type).Add(new HongBaoTipData { type = type, hongBaoID = envelope, num = count });
}
