using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Plans the bundle with the maps and tables that the server reads. Clients do not get this file.</summary>
internal sealed class RealmPlan(SourceFolder content)
{
    public const string Target = "realm.awb";

    private static readonly string[] Tables =
    [
        "Settings", "SettingsSon", "Monsters", "npcs", "Language", "Magics", "MagicsLevel", "Goods", "LevelUp",
        "SystemTasks", "TaskZhangJie", "ShangCheng/NewMall", "FuBen", "FuBenMap", "FuBenPingFen", "GoodsMergeItems", "GoodsMergeItems2",
        "SystemParams", "ShengWangXunZhang", "ShengWangSpecialAttribute", "ChouJiang", "RedPacket", "SystemOpen", "Boss_YiLuo", "TaoZhuang",
        "Gifts/QianDaoGift", "Gifts/UpLevelGift", "JieRiGifts/JieRiDuoBei", "Gifts/ZhanLiGift", "Gifts/OBLoginNumGift",
        "Gifts/NewHuoDongLoginNumGift", "MoBaiChengZhu", "StarRand", "StarProperty", "ExcellencePorpID", "QiYuInFo/ChuanSongMen",
    ];

    public IEnumerable<BuildItem> GetItems()
    {
        string[] files =
        [
            .. content.GetFiles("maps", "*.xml"),
            .. Tables.Select(name => content.GetPath($"tables/{name}.xml")).Where(File.Exists),
            .. content.GetFiles("models/land", "*.txt"),
            .. content.GetFiles("tables", "filterwords.txt"),
        ];
        if (files.Length > 0)
            yield return new BuildItem(Target, files,
                _ => BundleWriter.Write(files.Select(static file => (AssetName(file), File.ReadAllBytes(file)))));
    }

    /// <summary>Returns the file name with the name of its folder, such as "maps/1.xml".</summary>
    private static string AssetName(string file) => Path.GetFileName(Path.GetDirectoryName(file)) + "/" + Path.GetFileName(file);
}
