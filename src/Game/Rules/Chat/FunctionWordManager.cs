using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Writes system messages, with their clickable words and items.</summary>
public static partial class FunctionWordManager
{
    private const int DefaultWordTextId = 5017013;
    private const int DungeonMessageId = 7;

    /// <summary>Returns the clickable word of a table row.</summary>
    /// <param name="teamID">The team, guild or club that the link leads to.</param>
    public static string GetTextLink(int id, long teamID, long fubenTabID)
    {
        if (ConfigFunctionWord.GetFunWordVO(id) is not { } row)
        {
            OBDebug.LogError("公告配置表错误" + id);
            return "";
        }
        return row.Type switch
        {
            1 => Link($"OpenUI_{row.LinkID}", $"OpenUI__{row.LinkID}"),
            2 => Link($"TargetUI_{id}", $"TargetUI__{id}"),
            3 => Link($"JoinTeam_{teamID}_{fubenTabID}", $"JoinTeam__{teamID}"),
            4 => Link($"JoinBH_{teamID}", $"JoinBH__{teamID}"),
            5 => Link($"EscortClub_{teamID}", $"EscortClub__{teamID}"),
            _ => "",
        };

        string Link(string href, string name) =>
            Anchor(href, name, row.Word.Length > 0 ? Global.GetLang(row.Word) : LangVO.GetContent(DefaultWordTextId));
    }

    /// <summary>Returns an item as text for a chat message. The reader's client turns it into a link.</summary>
    public static string GetTextGoodsLink(GoodsData? goods)
    {
        if (goods == null || ConfigGoods.GetGoodsXmlNodeByID(goods.GoodsID) is not { } row)
            return "";
        var details = "";
        if (goods.Using != 0 && Global.GetEquipPositionMySelf(goods) is not -1 and var place && Global.Data.roleData is { } leader)
        {
            var slot = leader.GetRoleEquipPartDataDic(place);
            details = $"_{slot.byForge_lv}_{slot.byZhuling_lv}_{slot.nCategory}_0";
            foreach (var (property, value) in slot.enchant_props)
                details += string.Create(CultureInfo.InvariantCulture, $"0{property},{value}|");
        }
        return ChatFormat.Link(goods,
            $"{{{GetItemColour(row)}}}【{Global.GetStarLevel(goods)}{Global.GetGoodsNameByID(goods.GoodsID, false)}】{{-}}", details);
    }

    /// <summary>Returns a whole system message with its link, an item, and further values.</summary>
    public static string ParseHTMLText(int id, GoodsData? gd, long teamID, long fubenTabID, string[] arr)
    {
        if (ConfigFunctionWord.GetFunWordVO(id) is not { } row)
            return "";
        if (id == DungeonMessageId)
        {
            if (arr is not [_, var dungeon, ..] || FindDungeonName(Global.SafeConvertToInt32(dungeon)) is not { } name)
                return "";
            arr = [arr[0], name, .. arr[2..]];
        }
        return TextSanitizer.FillPlaceholders(Global.GetLang(row.Text),
            [GetTextLink(id, teamID, fubenTabID), GetTextGoodsLink(gd), .. arr.Select(TextSanitizer.ForMarkup)]);
    }

    internal static string GetItemColour(GoodVO row) =>
        Global.IsEquip(row.ID) || MiBaoUtils_Main.Instance.IsMiBaoEquip(row.ID)
            ? Colors.tipsColorArr[Math.Clamp(row.GoodsQuality, 0, Colors.tipsColorArr.Length - 1)] : row.GoodsColor;

    private static string Anchor(string href, string name, string label) =>
        $"<a href='{href}' id='{name}'><font  color=#7FDB78>{label}\u00A0</font></a>";

    private static string? FindDungeonName(int id) =>
        ConfigFuBen.GetFuBenVOByID(id) is { } dungeon
            && ConfigFuBen.GetFuBenVOLstByTabID(dungeon.TabID).FindIndex(row => row.ID == id) is >= 0 and var place
            && ConfigFuBenTab.GetFuBenTabVO(dungeon.TabID)?.FuBenName?.ElementAtOrDefault(place) is { } grade
                ? $"{Global.GetLang(dungeon.CopyName)}-{Global.GetLang(grade)}" : null;
}
