/*
 * Fills the ring section of a tooltip from an item and its list of extra attributes. RefreshUI
 * sets the icon, the title with its level and the base attribute in the first label, then gives
 * each further label one extra attribute or hides it.
 */
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>The bonus of a wedding ring in an equipment tooltip.</summary>
public class GEquipTips_AiXin : Behaviour
{
    public UISprite? JieJinIcn;
    public UILabel? lblLevel, lblName;

    /// <summary>Labels for the attributes. The first one shows the base value.</summary>
    public UILabel[]? lblAttr;

    public void RefreshUI(GoodsData? gd, List<ExAttrData>? excellenceList)
    {
        // Also binds the first label, which proves that the array is neither null nor empty.
        // Nothing is changed if a required part is missing.
        if (!JieJinIcn.Exists() || !lblLevel.Exists() || !lblName.Exists() || lblAttr is not [var first, ..] || gd == null)
            return;
        JieJinIcn.spriteName = $"{gd.GoodsID}";
        lblLevel.text = Colors.Bracket(SHColor.BNum, Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(gd.GoodsID)?.Title ?? ""))
            + (gd.Forge_level >= 1 ? Colors.Bracket(SHColor.BNum, $" {gd.Forge_level}{Global.GetLang("级")}") : "");
        lblName.Host.SetActive(false);
        var attributes = ConfigMarriage.GetLoveHeartBaseProp(gd);
        first.Host.SetActive(attributes != null);
        if (attributes is [var attribute, var amount]) first.text = Colors.Bracket(SHColor.ANum, $"{attribute}：+{amount}");
        for (var i = 1; i < lblAttr.Length; i++)
        {
            // Label 0 is taken by the base value, so label 1 shows entry 0. Past the end of the
            // list this yields null, and the label is hidden.
            var extra = excellenceList?.ElementAtOrDefault(i - 1);
            // The cast turns a negative ID into a huge number, so one comparison guards both ends
            // of the table lookups below.
            if (extra != null && (uint)extra.AttrID >= ExtPropIndexes.ExtPropIndexChineseNames.Length)
                continue;
            lblAttr[i].Host.SetActive(extra != null);
            if (extra == null)
                continue;
            var isShare = ExtPropIndexes.ExtPropIndexPercents[extra.AttrID] == 1;
            // Rounding first removes floating-point noise, which Ceiling would raise to a whole
            // percent: as a double, 0.07 * 100 is 7.000000000000001 and would show 8%. Real
            // fractions still go up, so 0.125 shows 13%.
            var gain = isShare ? $"{Math.Ceiling(Math.Round(extra.AttrValue * 100, 6))}%"
                : extra.AttrValue.ToString(CultureInfo.InvariantCulture);
            lblAttr[i].text = $"{SHColor.A}{ExtPropIndexes.ExtPropIndexChineseNames[extra.AttrID]}：+{gain}[-]";
        }
    }
}
