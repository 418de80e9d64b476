/*
 * Holds mining areas and finds them by ID or by map. Complete turns the centre text and the two
 * half sizes of a row into border values, and IsInArea compares a position with those borders
 * only, so Complete has to run first. The lookup by map uses groups that the table forms by
 * MapCode.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A mining area on a map.</summary>
[ProtoContract, Table("WaKuangQuYu", "Goods")]
public sealed class WaKuangQuYuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3), ForeignKey("Settings")] public int MapCode;
    [ProtoMember(4), Tuple("x,y")] public string XY = ""; // centre of the area, in cells
    [ProtoMember(5)] public int Chang; // half the width, in cells
    [ProtoMember(6)] public int Kuan; // half the height, in cells
    [ProtoMember(7)] public string ZiYuan = "";
    [ProtoMember(8)] public int CiJiCiShu;
    [ProtoMember(9)] public int Dir;
    [ProtoMember(10)] public int WaKuangTime;
    [ProtoMember(11)] public string WaKuangDongZuo = "";
    [ProtoMember(12)] public string WaKuangButton = "";
    [ProtoMember(13)] public int GoodsListID;
    [ProtoMember(14)] public string ShuaXinTime = "";
    [ProtoMember(15)] public string XianShiXY = ""; // position of the label above the ore
    [ProtoMember(16), ForeignKey("Goods")] public int GoodID;
    [ProtoMember(17)] public int OpenID;
    [ProtoMember(18)] public string HotExtended = "";

    /// <summary>
    /// This field and the two lines below are derived in Complete and carry no ProtoMember number.
    /// Changing XY, Chang or Kuan afterwards does not move the area until Complete runs again.
    /// </summary>
    public Point Center;
    public int HalfWidth, HalfHeight;
    public int BorderMinX, BorderMaxX, BorderMinY, BorderMaxY;

    /// <summary>Whether the position is inside the area or on its border.</summary>
    public bool IsInArea(int x, int y) => x >= BorderMinX && x <= BorderMaxX && y >= BorderMinY && y <= BorderMaxY;

    protected internal override void Complete()
    {
        // Text without exactly two parts leaves Center unchanged, and the borders are then laid
        // around that value.
        if (XY.Split(',') is [var x, var y])
            Center = new Point(LibExt.SafeToInt32(x, 0), LibExt.SafeToInt32(y, 0));
        HalfWidth = Chang;
        HalfHeight = Kuan;
        // With XY "50,40", Chang 5 and Kuan 3, the area spans X 45 to 55 and Y 37 to 43. Since
        // IsInArea includes both borders, that is 11 by 7 cells.
        BorderMinX = Center.X - HalfWidth;
        BorderMaxX = Center.X + HalfWidth;
        BorderMinY = Center.Y - HalfHeight;
        BorderMaxY = Center.Y + HalfHeight;
    }
}

public sealed class ListWaKuangQuYuVO : ProtBufList<WaKuangQuYuVO>;

/// <summary>Mining areas, also by map.</summary>
public sealed class ConfigWaKuangQuYu : ListTable<ConfigWaKuangQuYu, WaKuangQuYuVO>
{
    public List<WaKuangQuYuVO>? ListWaKuangQuYuVOCfg => Rows;

    public Dictionary<int, WaKuangQuYuVO> DictWaKuangQuYuVOCfg => RowsById;

    public WaKuangQuYuVO? GetWaKuangQuYuVODataById(int id) => Find(id);

    /// <summary>
    /// A map without areas logs an error and gives null, not an empty list, so callers must check
    /// the result before looping.
    /// </summary>
    public List<WaKuangQuYuVO>? GetWaKuangQuYuVODataByMapCode(int MapCode)
    {
        if (Table.GroupBy(static row => row.MapCode).TryGetValue(MapCode, out var places))
            return places;
        OBDebug.LogError("GetWaKuangQuYuVODataByMapCode() 有误! MapCode " + MapCode);
        return null;
    }
}
