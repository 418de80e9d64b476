/*
 * Turns broadcast messages into display text. AddShengMoMsgInof sanitizes the raw text, has
 * GetShengMoBroadStrByTypeAndString parse it, and passes a non-empty result with its order to
 * AddMessage. AddNewMsgGongGaoInfo hands a table ID to BroadcastInfosManager instead.
 */
namespace Dawnmere.Game;

public sealed partial class ISystemBroadCast
{
    /// <summary>Shows a broadcast from the configuration table. Other types are ignored here.</summary>
    public void AddNewMsgGongGaoInfo(MsgWithGoodsType kind, string text)
    {
        if (kind == MsgWithGoodsType.BroadcastInfos) BroadcastInfosManager.AddSystemMsg(Global.SafeConvertToInt32(text));
    }

    public void AddShengMoMsgInof(MsgWithGoodsType kind, string text)
    {
        var message = GetShengMoBroadStrByTypeAndString(kind, TextSanitizer.ForLabel(text), out var order);
        if (message.Length > 0) AddMessage(message, order);
    }

    /// <summary>Returns the text of a battle broadcast. Kill streaks are reported at every fifth kill, up to 30.</summary>
    public string GetShengMoBroadStrByTypeAndString(MsgWithGoodsType kind, string text, out int order)
    {
        order = DefaultOrder;
        var fields = text.Split(':');
        switch (kind)
        {
            // The fields start with the name and the kill count. "Ann:15" gives the text for 15,
            // while "Ann:16", or a text without a colon, gives an empty string and so no message.
            case MsgWithGoodsType.BattleKilling or MsgWithGoodsType.BHBattleKilling:
                return fields.Length < 2 ? "" : Global.SafeConvertToInt32(fields[1]) switch
                {
                    5 => FormatText("【{0}】正在大杀特杀！", fields),
                    10 => FormatText("【{0}】已经暴走！", fields),
                    15 => FormatText("【{0}】已经无人能敌！", fields),
                    20 => FormatText("【{0}】已主宰了战场！", fields),
                    25 => FormatText("【{0}】已接近神了！", fields),
                    30 => FormatText("【{0}】已超越神了！", fields),
                    _ => "",
                };
            case MsgWithGoodsType.BroadcastInfos:
                if (ConfigBroadcastInfos.Instance.GetBroadcastInfosVODataById(Global.SafeConvertToInt32(text)) is not { } row)
                    return "";
                order = row.Sort;
                // Besides returning the row's text, this posts it to the system chat, so calling
                // the method twice posts it twice.
                UIEventCenter.Instance.Execute(EventType.ChatBox_SendGoodURL, null, ChatTypeIndexes.System, row.Text);
                return row.Text;
            default:
                // Needs at least four fields and uses the first and fourth: "Ann:1:2:Bob" says
                // that Ann ended Bob's streak.
                return fields.Length > 3 ? FormatText("【{0}】终结了【{1}】的连杀！", [fields[0], fields[3]]) : "";
        }
    }
}
