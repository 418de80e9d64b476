namespace Dawnmere.Game;

/// <summary>Maps that automatic play treats as dungeons besides those of the dungeon table.</summary>
public static class ConfigDungeons
{
    public static readonly Dictionary<int, Data> m_Datas = [];

    public static Data? GetData(int id)
    {
        if (m_Datas.Count == 0)
            PreLoad();
        return m_Datas.GetValueOrDefault(id);
    }

    public static void PreLoad() => XmlTable.Load("Config/Dungeons.xml", Consts.GAME_RES_NAME, ParseXML);

    public static void ParseXML(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<Data>(textContent, "Data", xmlName, resName, static row => m_Datas.TryAdd(row.ID, row));

    public sealed class Data : XmlRow
    {
        [Column] public int ID; // map code
    }
}
