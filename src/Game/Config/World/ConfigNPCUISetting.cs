using System.Numerics;

namespace Dawnmere.Game;

/// <summary>How a villager is framed in a half-length portrait.</summary>
public sealed class NPCUISetting : XmlRow
{
    [Column("TargetID")] public int npcID;
    [Column("Type")] public int type;
    [Column("ViewPortScale")] public float scale;
    [Column("CenterOffsetX")] public float centerOffsetX;
    [Column("CenterOffsetScale")] public float centerOffsetScale;
    [Column("GuangXiao")] public int hideState;
    public Vector3 viewEulerAngles;
    public string[]? effectPaths;

    protected override void Complete(XElement element)
    {
        var angles = element.GetAttributeIntArray("ViewEulerAngle", ',');
        if (angles is not { Length: 3 })
            throw new FormatException($"BanShenXiang {npcID}: ViewEulerAngle takes three numbers");
        viewEulerAngles = new Vector3(angles[0], angles[1], angles[2]);
        if (hideState == 0)
            effectPaths = element.GetAttributeStr("GuangXiaoPath").Split('|');
    }
}

/// <summary>The portraits by villager.</summary>
public static class ConfigNPCUISetting
{
    public const string GAME_COFIG_BANSHENXIANG = "Config/BanShenXiang.xml";

    public static readonly Dictionary<int, NPCUISetting> npcUISettings = [];

    public static void InitConfigs()
    {
        foreach (var row in (XmlManager.GetGameResXml(GAME_COFIG_BANSHENXIANG)?.ElementsList("BanShenXiang") ?? []).Select(XmlRow.From<NPCUISetting>))
            npcUISettings[row.npcID] = row;
    }

    public static NPCUISetting? GetSetting(int npcID) => npcUISettings.GetValueOrDefault(npcID);
}
