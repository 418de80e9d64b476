using System.Globalization;
using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Portals and boss barriers from the files of a map.
public static partial class Global
{
    /// <summary>Creates a portal from its entry in the map's file. Null if its effect is missing or unknown.</summary>
    /// <param name="codeID">Code of the effect; 0 for the portal's own.</param>
    public static GTeleport? GetTeleport(XElement teleXml, int codeID)
    {
        var code = teleXml.GetAttributeInt("Code", -1);
        if (code == -1)
        {
            OBDebug.LogError("传送点配置有问题:" + teleXml);
            return null;
        }
        if (ConfigDecoration.GetDecorationVOByCode(codeID != 0 ? codeID : code) is not { } decoration)
            return null;
        var key = teleXml.GetAttributeInt("Key", -1);
        return new GTeleport(decoration.ResName)
        {
            Name = "Teleport" + key,
            Key = (byte)key,
            To = teleXml.GetAttributeInt("To", -1),
            ToX = XmlManager.GetXElementAttributeDouble(teleXml, "ToX"),
            ToY = XmlManager.GetXElementAttributeDouble(teleXml, "ToY"),
            ToDirection = XmlManager.GetXElementAttributeDouble(teleXml, "ToDirection"),
            cx = (int)XmlManager.GetXElementAttributeDouble(teleXml, "X"),
            cy = (int)XmlManager.GetXElementAttributeDouble(teleXml, "Y"),
            Radius = XmlManager.GetXElementAttributeDouble(teleXml, "Radius"),
            Tip = XmlManager.GetXElementAttributeStr(teleXml, "Tip"),
            TeleportType = teleXml.GetAttributeInt("TeleportType", -1),
        };
    }

    public static GGuangMuData GetGuangMu(XElement item)
    {
        var width = Math.Max(CurrentMapData?.MapWidth ?? 0, 1f);
        var height = Math.Max(CurrentMapData?.MapHeight ?? 0, 1f);
        var cell = CurrentMapData?.GridSizeX ?? 100;
        var place = ConvertExt.String2IntArray(XmlManager.GetXElementAttributeStr(item, "Pos"), ',');
        return new GGuangMuData
        {
            ID = item.GetAttributeInt("ID", -1),
            Show = item.GetAttributeInt("Show", -1),
            Path = XmlManager.GetXElementAttributeStr(item, "Path"),
            Description = XmlManager.GetXElementAttributeStr(item, "Description"),
            Pos = place is [var x, var y, var z] ? new Vector3(x / width, y / height, z / 100f) : Vector3.Zero,
            ZuDangs = [.. (ConvertExt.StrToPointArray2(XmlManager.GetXElementAttributeStr(item, "ZuDang")) ?? [])
                .Select(corner => new Point(corner.X / cell, corner.Y / cell))],
        };
    }
}
