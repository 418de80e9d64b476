namespace Dawnmere.Game;

/// <summary>Columns of an item row, for testing the item table. The lists are not read.</summary>
public sealed class TestGoodVO
{
    public int ID, Categoriy, HandType, ActionType, GuaJieDian, GridNum, PriceOne, PriceTwo, CDTime, PubCDTime, ShareGroupID, SuitID,
        EquipCode, ShouShiSuitID,
        QualityID, IconCode, FallProbability, ToZhuanSheng, ToLevel, ToOccupation, ToSex, ToType, ToTypeProperty, UsingMode, PiLiangUse,
            UsingNum, DayLimit, BaoguoID,
        Time, LieShaPrice, JinYuanPrice, JunGongPrice, JiFenPrice, ZhanHunPrice, ChangeJinYuan;
    public string Title = "", Description = "", ResName = "", GuaJieTeXiao = "", FallGoodsIcon = "", GoodsColor = "", FallGoodsColor = "",
        ExecScript = "",
        ExecMagic = "", GlUI = "", InfoClass = "", Sound = "", DropSound = "", GetSound = "";
    public List<int> ShaderID = [], EquipProps = [];

    public void CopyFromXML(XElement element)
    {
        foreach (var field in typeof(TestGoodVO).GetFields())
            if (field.FieldType == typeof(int)) field.SetValue(this, Global.GetXElementAttributeInt(element, field.Name));
            else if (field.FieldType == typeof(string)) field.SetValue(this, Global.GetXElementAttributeStr(element, field.Name));
    }
}
