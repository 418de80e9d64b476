namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Returns the formation maps by code, with their gates, or null if there are none.</summary>
    public static Dictionary<int, ConfigLinhaiFazhen>? GetLinhaiFazhenConfig()
    {
        if (XmlManager.GetGameResXml(GAME_CONFIG_LINHAIFAZHAN_FILE) is not { } root)
            return null;
        var maps = new Dictionary<int, ConfigLinhaiFazhen>();
        foreach (var row in root.ElementsList("FuBen"))
            maps.TryAdd(row.GetAttributeInt("MapID", -1), new ConfigLinhaiFazhen
            {
                ID = row.GetAttributeInt("ID", -1),
                MapID = row.GetAttributeInt("MapID", -1),
                ChuanSongMenID = row.GetAttributeStr("ChuanSongMenID"),
                MapToMen = row.GetAttributeStr("MuDidiID"),
                TeShuMapID = row.GetAttributeStr("TeShuMapID"),
            });
        return maps;
    }
}
