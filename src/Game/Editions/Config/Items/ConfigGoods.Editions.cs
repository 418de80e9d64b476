/*
 * Builds item rows in memory from plain arguments, spreading a property text over an array indexed
 * by property. GetDummyByGoodID serves a single category through ConfigBingFu and gives null for
 * the others.
 */
namespace Dawnmere.Game;

public static partial class ConfigGoods
{
    private const int BingFuCategory = 807;
    private const int PropertyCount = 201;

    /// <summary>Creates an item that is in no table, so that tooltips can show objects from other tables.</summary>
    public static GoodVO CreateDummy(
        int id, int categoriy, int quality, string title, string desc, string props, int toZhuanSheng, int toLevel, int suitID, int occ)
    {
        var row = new GoodVO
        {
            ID = id,
            Categoriy = categoriy,
            GoodsQuality = quality,
            Title = title,
            Description = desc,
            ToZhuanSheng = toZhuanSheng,
            ToLevel = toLevel,
            SuitID = suitID,
            ToOccupation = occ,
        };
        if (string.IsNullOrEmpty(props))
            return row;
        var values = new double[PropertyCount];
        foreach (var value in ExtPropIndexes.GetPropValues(props, occ)!)
        {
            Set(value.ID, value.Min);
            // A range fills two neighbouring cells: if property 10 is a range, its minimum goes to
            // 10 and its maximum to 11.
            if (ExtPropIndexes.IsRangeType(value.ID))
                Set(value.ID + 1, value.Max);
        }
        row.SetEquipProps(values);
        return row;

        void Set(int index, double value)
        {
            // The cast turns a negative index into a huge number, so one comparison guards both
            // ends. Values outside 0 to 200 are dropped.
            if ((uint)index < PropertyCount)
                values[index] = value;
        }
    }

    public static GoodVO? GetDummyByGoodID(int id, int categority) => categority == BingFuCategory ? ConfigBingFu.GetTipsGoodVo(id) : null;
}
