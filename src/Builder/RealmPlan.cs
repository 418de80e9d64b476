using Dawnmere.Engine;

namespace Dawnmere.Builder;

/// <summary>Packs what the realm reads: the sources of maps and tables as they are. Players get no such file.</summary>
internal sealed class RealmPlan(SourceFolder content)
{
    public const string Target = "realm.awb";

    private static readonly string[] Tables = ["Settings", "SettingsSon", "Monsters", "npcs", "Language", "Magics", "MagicsLevel", "Goods", "LevelUp",
        "SystemTasks", "TaskZhangJie", "ShangCheng/NewMall", "FuBen", "FuBenMap", "FuBenPingFen", "GoodsMergeItems", "GoodsMergeItems2", "SystemParams",
        "ShengWangXunZhang", "ShengWangSpecialAttribute", "ChouJiang", "RedPacket", "SystemOpen", "Boss_YiLuo", "TaoZhuang", "Gifts/QianDaoGift",
        "Gifts/UpLevelGift", "JieRiGifts/JieRiDuoBei", "Gifts/ZhanLiGift", "Gifts/OBLoginNumGift", "Gifts/NewHuoDongLoginNumGift",
        "MoBaiChengZhu", "StarRand", "StarProperty", "ExcellencePorpID", "QiYuInFo/ChuanSongMen"];

    public IEnumerable<BuildItem> Items()
    {
        var files = content.Files("maps", "*.xml").Concat(Tables.Select(name => content.At($"tables/{name}.xml")).Where(File.Exists))
            .Concat(content.Files("models/land", "*.txt")).Concat(content.Files("tables", "filterwords.txt")).ToArray();
        if (files.Length > 0)
            yield return new BuildItem(Target, files, _ => BundleWriter.Write(files.Select(file =>
                (Path.GetFileName(Path.GetDirectoryName(file)) + "/" + Path.GetFileName(file), File.ReadAllBytes(file)))));
    }
}
