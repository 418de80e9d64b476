namespace Dawnmere.Game;

/// <summary>Turns server broadcasts into texts for the message list and the chat.</summary>
public sealed partial class ISystemBroadCast
{
    private const int DefaultOrder = 10000;

    public static ISystemBroadCast instance { get; } = new();

    public void AddMsgInof(MsgWithGoodsType type, string text)
    {
        AddMessage(GetBroadStrByTypeAndString(type, TextSanitizer.ForLabel(text)), DefaultOrder);
        UIEventCenter.Instance.Execute(EventType.Chat_AddSystemChatMessage, ChatTypeIndexes.System,
            GetBroadStrByTypeAndString(type, TextSanitizer.ForMarkup(text)));
    }

    public string GetBroadStrByTypeAndString(MsgWithGoodsType type, string text)
    {
        var fields = text.Split(':');
        return type switch
        {
            MsgWithGoodsType.BattleKilling or MsgWithGoodsType.BHBattleKilling => FormatText("【{0}】正在大杀特杀", fields),
            MsgWithGoodsType.OverBattleKilling or MsgWithGoodsType.OverBHBattleKilling => FormatText("【{0}】终结了【{1}】的连杀", fields),
            MsgWithGoodsType.JingJiChangConWin => FormatText("【{0}】在演武场获得了{1}连胜，无人能敌！", fields),
            MsgWithGoodsType.JingJiChangOverWin => FormatText("【{0}】终结了【{1}】的{2}连胜，勇冠三军！", fields),
            MsgWithGoodsType.JingJiChangTenChange => FormatText("恭喜玩家【{0}】在演武场中击败了【{1}】名次升至第{2}名", fields),
            MsgWithGoodsType.ZhanShenTaTenChange => FormatText("【{0}】超越了【{1}】霸占了通天阁排行榜第{2}名！", fields),
            MsgWithGoodsType.SkillUpByGoods =>
                FormatText("【{0}】提升{1}级{2}技能,实力大幅度提升！！",
                    [fields[0], fields.ElementAtOrDefault(2) ?? "", GetSkillName(fields.ElementAtOrDefault(1))]),
            _ => "",
        };
    }

    private static void AddMessage(string message, int order) =>
        GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Error, ShowGameInfoTypes.SysHintAndChatBox, message, sort: order);

    private static string FormatText(string format, string[] fields) => TextSanitizer.FillPlaceholders(Global.GetLang(format), fields);

    private static string GetSkillName(string? code) =>
        Global.GetLang(ConfigMagicInfos.GetMaigcInfoVOByCode(Global.SafeConvertToInt32(code))?.Name);
}
