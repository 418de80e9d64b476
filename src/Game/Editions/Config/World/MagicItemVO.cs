namespace Dawnmere.Game;

/// <summary>An upgrade step of a skill.</summary>
public sealed class MagicItemVO : XmlRow
{
    [Column] public int Level;
    [Column] public int NeedZhuanSheng;
    [Column] public int NeedRoleLevel;
    [Column] public int ShuLianDu;
    [Column] public int NeedJinBi;
    [Column] public string NeedGoods = ""; // "goods,count"
    [Column] public int UseAdd;
    [Column] public string HotExtended = "";
    public int UpLvGoodID;
    public int UpLvGoodShuLianDu;

    protected override void Complete(XElement element)
    {
        var parts = Array.ConvertAll(NeedGoods.Split(','), ConvertExt.SafeConvertToInt32);
        UpLvGoodID = parts[0];
        UpLvGoodShuLianDu = parts.ElementAtOrDefault(1);
    }
}
