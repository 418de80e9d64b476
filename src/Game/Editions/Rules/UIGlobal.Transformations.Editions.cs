namespace Dawnmere.Game;

public static partial class UIGlobal
{
    public static List<XElement> GetShenQiXElement(int id, int occupation) => Global.GetXElementList(
        Global.GetXElement(Global.GetGameResXml(Global.GAME_CONFIG_SHENQI_FILE + occupation + ".xml"), "Config"), "ShenQi", "ID",
            id.ToString()) ?? [];
}
