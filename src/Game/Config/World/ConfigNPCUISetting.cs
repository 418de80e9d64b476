/*
 * Loads portrait rows keyed by NPC ID and finds them by that key. The columns marked IsReadByRow
 * are set in Complete, which parses them from the raw element.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Camera settings for an NPC's portrait.</summary>
[Table("BanShenXiang", "BanShenXiang", Key = "TargetID", MayBeEmpty = true)]
public sealed class NPCUISetting : XmlRow
{
    [Column("TargetID"), ForeignKey("npcs")] public int npcID;
    [Column("Type")] public int type;
    [Column("ViewPortScale")] public float scale;
    [Column("CenterOffsetX")] public float centerOffsetX;
    [Column("CenterOffsetScale")] public float centerOffsetScale;
    [Column("GuangXiao")] public int hideState;
    [Column("ViewEulerAngle", IsReadByRow = true)] public Vector3 viewEulerAngles;
    [Column("GuangXiaoPath", IsReadByRow = true)] public string[]? effectPaths;

    protected override void Complete(XElement element)
    {
        // Exactly three whole numbers are required, otherwise the exception rejects the row:
        // "10,180,0" becomes the vector (10, 180, 0), while "10,180" throws.
        var angles = element.GetAttributeIntArray("ViewEulerAngle", ',');
        if (angles is not { Length: 3 })
            throw new FormatException("ViewEulerAngle must contain three numbers");
        viewEulerAngles = new Vector3(angles[0], angles[1], angles[2]);
        // With another hideState effectPaths stays null, so readers must check for it. "a|b" gives
        // two paths, and an empty cell gives one empty string, not an empty array.
        if (hideState == 0)
            effectPaths = element.GetAttributeStr("GuangXiaoPath").Split('|');
    }
}

/// <summary>Portrait settings by NPC.</summary>
public static class ConfigNPCUISetting
{
    private static readonly Table<NPCUISetting> Portraits = new();

    public static void InitConfigs() => Portraits.Load();

    public static NPCUISetting? GetSetting(int npcID) => Portraits.Find(npcID);
}
