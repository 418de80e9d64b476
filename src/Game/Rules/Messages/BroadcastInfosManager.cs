namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Messages of the broadcast table as chat messages. Some lead to a panel or to a position on a map.</summary>
public static partial class BroadcastInfosManager
{
    private const int NoLink = 0, PanelLink = 1, MapLink = 2;
    private const int DefaultLabelTextId = 5017013;

    public static string GetTextLink(int id)
    {
        if (ConfigBroadcastInfos.Instance.GetBroadcastInfosVODataById(id) is not { } row)
        {
            OBDebug.LogError("BroadcastInfos配置表错误" + id);
            return "";
        }
        var label = row.ButtonText.Length > 0 ? Global.GetLang(row.ButtonText) : LangVO.GetContent(DefaultLabelTextId);
        var text = Global.GetLang(row.Text);
        switch (row.ButtonType)
        {
            case NoLink:
                return text;
            case PanelLink:
                var panel = Global.SafeConvertToInt32(row.LinkID);
                return $"{text}<a href='OpenUI_{panel}' id='OpenUI__{panel}'><font  color=#7FDB78>【{label}】\u00A0</font></a>";
            case MapLink when row.MapCode.Split(',') is [var code, var x, var y, ..]:
                var place = $"{Global.SafeConvertToInt32(code)}|{Global.SafeConvertToInt32(x)}|{Global.SafeConvertToInt32(y)}";
                return $"{text}< font color =#C5A688 ><a href='Map_{place}_End' id='Map_{place}_End'>"
                    + $"<font color=#7FDB78>\u00A0【{label}】</font></a></font>";
            case MapLink:
                return text;
            default:
                return "";
        }
    }
}
