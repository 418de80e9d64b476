using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Activities;

namespace Dawnmere.Scripts.Net;

// The wheel of luck, medals, and diamonds from other players.
internal static partial class Commands
{
    private static void OnWheelResult(int refused, int stop)
    {
        if (refused != 0) ShowError(refused);
        if (UIManager.Instance.TryGetUI<WheelPart>(out var wheel)) wheel.OnSpinResult(refused, stop);
    }

    private static void ShowMedal(PrestigeMedalData medal, bool isRaised)
    {
        Global.Data.adendaData = medal;
        if (UIManager.Instance.TryGetUI<MedalPart>(out var panel)) panel.Redraw(isRaised);
    }

    private static void AnnounceRedEnvelope(ShowHongBaoData gift) =>
        ChatLog.AddSystemMessage(() => string.Format(Global.GetLang("{0}发了{1}个红包：{2}"), TextSanitizer.ForMarkup(gift.sender), gift.SumHongBaoNum,
                TextSanitizer.ForMarkup(Global.ProcessFWord(TextSanitizer.Clean(Global.GetLang(gift.message)))))
            + $" <a href='HongBao_{gift.hongBaoID}' id='HongBao'><font color=#{TextColour.Good}>[{Global.GetLang("打开")}]</font></a>");

    private static void ShowRedEnvelopeResult(HongBaoDeatilsData gift) => Super.HintMainText(gift.hongBaoStatus switch
    {
        0 => string.Format(Global.GetLang("{0}的红包里有{1}颗钻石！"), TextSanitizer.ForLabel(gift.sender), $"{gift.diamondNum:N0}"),
        1 => Global.GetLang("你已经打开过这个红包了。"),
        _ => Global.GetLang("红包已经被抢光了。"),
    });

    /// <summary>The realm itself gives envelopes, too. They wait until somebody asks for them.</summary>
    private static void AddSystemRedEnvelope(int type, int envelope, int count) =>
        Global.Data.mSystemHongBaoTipsDataDict.ListOf(type).Add(new HongBaoTipData { type = type, hongBaoID = envelope, num = count });
}
